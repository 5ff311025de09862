#pragma once
#include <optional>
#include <vector>

#include "player/city/Com_AdertPoint.h"
#include "player/city/Com_Advert.h"
#include "ui/kit/Strip.h"

namespace game {

/// The adverts of the city page. They take turns every three seconds, and the player can swipe through them.
class AdvertCarousel {
public:
    explicit AdvertCarousel(UIBase* page);

    /// Takes the adverts that are live now and shows the first. They rotate until the page closes.
    void Restart();

private:
    Ref<Com_Advert> MakeView();
    void Rotate();
    /// Slides to the next advert, or with -1 to the one before. Does nothing during a slide.
    void Step(int direction);
    void Rest();
    void OnBeginDrag();
    void OnEndDrag(float way);

    UIBase& page_;
    View<Node> block_, strip_;
    Strip<Com_AdertPoint> points_;
    /// The second view is in sight only while it slides in.
    Ref<Com_Advert> shown_, incoming_;
    std::vector<const AdvertCSVDataInfo*> adverts_;
    int index_ = 0;
    bool dragged_ = false;
    Tween slide_;
    Timer rotation_;
};

} // namespace game
