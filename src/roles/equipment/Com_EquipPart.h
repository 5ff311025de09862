#pragma once
#include "roles/model/Role.h"
#include "roles/widgets/Com_Equip.h"

namespace game {

/// One place for a piece of equipment on a role.
class Com_EquipSlot final : public UIBase {
public:
    /// An empty slot has a plus, which is lit while the bag holds something for it.
    void Refresh(pb::EquipPart part, const Equip* worn);

private:
    View<Com_Equip> equip_{this, "Equip"};
    View<Image> Img_Part{this, "Img_Part"}, Img_Plus{this, "lock"};
    View<Text> Txt_Part{this, "Txt_Part"};
};

/// The ten slots of a role. It listens to nothing: its page refreshes it.
class Com_EquipPart final : public UIBase {
public:
    void Refresh(const Role& role);

private:
    void OnCreate() override;
    void ClickEquipPart(pb::EquipPart part) const;

    /// The slots in the order of pb::EquipPart, which begins with 1.
    std::vector<Ref<Com_EquipSlot>> slots_;
    std::int64_t roleUid_ = 0;
};

} // namespace game
