#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/rewards/Resource.h"
#include "ui/kit/Strip.h"
#include "ui/lists/LoopList.h"

namespace game {

struct RewardLook {
    /// The side of the icon.
    float size = 128;
    bool count = true;
    /// The player has had it already.
    bool received = false;
};

/// The least that shows one thing of a reward: its picture in the frame of its quality, and its count. An icon that
/// shows more derives from it and answers makeRewardIcon.
class Com_RewardIcon : public LoopListItem {
public:
    /// What no table describes has an empty frame.
    virtual void Show(const ResourceItem& item, const RewardLook& look = {});

private:
    /// In smaller digits when it is wider than the icon.
    void ShowCount(std::int64_t count);

    View<Image> Img_Q{this, "Img_Q"}, Img_Item{this, "Img_Item"};
    View<Text> Txt_Num{this, "Txt_Num"};
    View<Node> Tran_Recive{this, "Tran_Recive"};
    /// The size of the digits in the layout.
    std::optional<float> countSize_;
};

/// Makes the icon that all strips use in place of the least one. The icon of items answers.
inline Port<Ref<Com_RewardIcon>(Ref<Node> parent)> makeRewardIcon;
/// Opens the page that explains a thing, which answers.
inline Port<void(const ResourceItem& item)> showItemTip;

/// The icons of a reward or a cost. A tap on one explains it. Where the strip scrolls in a row of a list, each of the
/// two gets the drags that go its way.
///
///     RewardStrip rewards_{this, "Tran_ItemList", {.size = 96}};
///
///     rewards_.Show(task.Award(), task.IsClaimed());
class RewardStrip final : private Strip<Com_RewardIcon> {
public:
    RewardStrip(UIBase* page, const char* name, RewardLook look = {});

    void Show(const ResourceItems& items, bool received = false);
    /// In the order of Resource::ToItem. No reward has no icons.
    void Show(const std::optional<Resource>& reward, bool received = false);

    using Strip::At, Strip::Clear, Strip::Count, Strip::Parent;

private:
    static Ref<Com_RewardIcon> MakeIcon(Ref<Node> parent);

    RewardLook look_;
};

} // namespace game
