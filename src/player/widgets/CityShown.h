#pragma once

namespace game {

/// The payload of "MsgMainCityShow" on the bus of the application: the city has been entered, or begins to slide.
struct CityShown {
    enum class View { Entered, ToTheLeft, ToTheRight };
    bool atRest;
    View view;
};

} // namespace game
