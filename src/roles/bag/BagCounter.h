#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A count beside the size of the bag, "12/200". A tap on it leads to the mall, where the bag can be enlarged.
class BagCounter final : public UIBase {
public:
    void Show(std::size_t count);

private:
    void OnCreate() override;

    View<Text> Txt_CapVal{this, "Txt_CapVal"};
};

} // namespace game
