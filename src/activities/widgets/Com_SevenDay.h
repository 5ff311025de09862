#pragma once
#include "common/widgets/Com_Item.h"

namespace game {

/// One day of a series of daily rewards.
struct DayReward {
    int day{};
    std::optional<ResourceItem> item;
    /// The reward can be taken now; it was taken; this is the last day of its series.
    bool waiting{}, received{}, last{};
    /// The picture of the day and the ground of its cell. Both may be left out.
    std::string iconBundle{}, icon{}, groundBundle{}, ground{};
};

/// The cell of a day in the sign-in, in a seven-day activity and on a weekly card. It binds no tap itself.
class Com_SevenDay final : public UIBase {
public:
    void Refresh(const DayReward& day);

private:
    View<Text> Txt_Day{this, "Txt_Day"}, Txt_Name{this, "Txt_Name"};
    View<Image> Img_Back{this, "Img_Back"}, Img_Day{this, "Img_Day"};
    View<Node> Img_Last{this, "Img_Last"}, Img_Select{this, "Img_Select"}, Img_Mask{this, "Img_Mask"};
    View<Com_Item> icon_{this, "Icon"};
};

} // namespace game
