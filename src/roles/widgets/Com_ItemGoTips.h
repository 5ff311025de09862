#pragma once
#include <optional>

#include "engine/ui/Text.h"
#include "tables/Descriptions.h"
#include "ui/pages/UIBase.h"

namespace game {

struct SourceCSVDataInfo;

/// One place where an item can be found, as a row of the item's tip. A tap jumps there, and two buttons sweep the
/// mission behind it.
class Com_ItemGoTips final : public UIBase {
public:
    /// `item` is the one whose sources are listed. With `sweepView` the row offers sweeps, until the player has the
    /// amount of `target`.
    void FreshItem(const SourceCSVDataInfo& source, ResourceItem item, bool sweepView, ResourceItem target);

private:
    void OnCreate() override;
    void OnJump();
    void SweepOnce();
    void SweepBatch();
    /// The mission behind the source if it can be swept now. If not, a toast says why.
    std::optional<ImssionConf> MissionToSweep() const;

    View<Text> Txt_ItemGoFromName{this, "Txt_ItemGoFromName"};
    View<Node> GO_SWEEP{this, "GO_SWEEP"}, GO_SweepOne{this, "GO_SweepOne"}, GO_SweepBatch{this, "GO_SweepBatch"},
        GO_Lock{this, "GO_Lock"}, GO_Open{this, "GO_Open"};

    const SourceCSVDataInfo* source_ = nullptr;
    ResourceItem item_, target_;
    bool placeIsOpen_ = false;
};

} // namespace game
