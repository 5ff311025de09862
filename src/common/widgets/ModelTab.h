#pragma once
#include "engine/ui/Text.h"
#include "tables/Protocol.h"
#include "ui/widgets/ToggleGroup.h"

namespace game {

/// A tab for a difficulty of the chapter map: the first of its group is the normal one, the second the hard one. It
/// can't be selected while its difficulty is locked.
class ModelTab final : public ToggleGroupItem {
public:
    /// The tab decides by itself, so the handler is not used.
    void Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) override;
    void OnStateChange(bool flag) override;
    void OnPageOpen() override;

    pb::MissionDifficultyType GetModleType() const;

private:
    bool IsUnlocked() const;
    void TrySelect();

    View<Node> selectView_{this, "Select"}, lock_{this, "LockNode"};
    View<Text> label_{this, "Label"}, labelOn_{this, "LabelOn"};
};

} // namespace game
