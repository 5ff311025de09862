/*
 * Draws the building of one mission and reports taps on it. Refresh stores the mission before
 * anything else, because the lock test, the name board and both tap handlers read that copy. A tap
 * therefore delivers the mission of the latest Refresh.
 */
#include "missions/widgets/Com_SandMission.h"

#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "framework/util/MiscUtil.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_SandMission);

void Com_SandMission::Refresh(const MapMission& mission) {
    mission_ = mission;
    Owner().SetName(std::to_string(mission.id));
    Owner().SetLocalPosition({mission.position.x, mission.position.y, 0});
    // Bound here and not in OnCreate, because the sound comes with the mission.
    Tap(GO_Click, {.soundName = mission.nameSound}, [this] { OnEnterMission(); });

    Util::SetSprite(Img_build, mission.bundle, mission.picture, true);
    // Both branches are needed, or a building once shown as locked would stay grey after its
    // mission opens.
    IsLocked() ? UIGray::SetUIGray(Img_build) : UIGray::Recovery(Img_build);
    ShowGray(Tran_starbg, IsLocked());
    Img_Aura->SetActive(mission.prominent);
    Img_Locked->SetActive(IsLocked());
    Tran_MissionMark->SetActive(mission.status == pb::MISSION_STATUS_OPEN);
    ShowElement(Img_AtkEle, mission.element);
    ShowName();

    int number = 0;
    // The count starts at 1 for the first child, so 2 stars turn on the first two children and
    // turn off the others.
    for (const auto& star : Tran_stars->Children()) star->SetActive(++number <= mission.stars);
}

void Com_SandMission::OnCreate() {
    Tap(Img_build, {.soundName = kBuildingSound}, [this] { OnEnterMission(); });
    MoveAnchoredYTo(Tran_MissionMark, 16, 0.6f).Relative().Loops(kEndless, Loop::BackAndForth);
}

void Com_SandMission::ShowName() {
    struct Look {
        std::string_view color, board;
    };
    // The lock is tested first, so a hard mission that is still locked gets the disabled look.
    const Look look = IsLocked()      ? Look{"848484", "08_bg_mze_disabled"}
                      : mission_.hard ? Look{"CC6969", "08_bg_mze_difficulty"}
                                      : Look{"7D86FA", "08_bg_mze_simple"};
    Txt_Name->SetText(mission_.name);
    Txt_Name->SetColor(MiscUtil::ParseHexToColor(look.color));
    Util::SetSprite(Img_Board, "atlas/08_sandtable.bundle", look.board);
}

void Com_SandMission::OnEnterMission() const {
    if (IsLocked()) return Toast("UI_MISSION_NOT_OPEN");
    if (onEnter) onEnter(mission_);
}

} // namespace game
