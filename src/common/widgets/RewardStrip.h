#pragma once
#include "common/widgets/Com_Item.h"
#include "tables/rewards/Resource.h"
#include "ui/kit/Strip.h"

namespace game {

/// The icons of a reward or a cost. A tap on one explains it. Where the strip scrolls in a row of a list, each of the
/// two gets the drags that go its way.
///
///     RewardStrip rewards_{this, "Tran_ItemList", {.size = 96}};
///
///     rewards_.Show(task.Award(), task.IsClaimed());
class RewardStrip final : private Strip<Com_Item> {
public:
    RewardStrip(UIBase* page, const char* name, ItemLook look = {});

    void Show(ResourceItems items, bool received = false);
    /// Shows the parts of a reward, in the order of Resource::ToItem. Without a reward there are no icons.
    void Show(const std::optional<Resource>& reward, bool received = false);
    /// How the icons look from the next Show on, but for the stamp "received".
    ItemLook& Look() { return look_; }

    using Strip::At, Strip::Clear, Strip::Count, Strip::Parent;

private:
    ItemLook look_;
};

} // namespace game
