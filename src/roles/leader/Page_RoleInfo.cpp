/*
 * Runs the page of the leaders: a list picks roleId_, and everything else is drawn from that id.
 * Opening the page, tapping another head and the quest and equipment events bound in OnOpenUI go
 * through refreshRolePanel, which forgets the drawn figure before it refills. The events given to
 * FillAfter only fill again, so figure and speech stay as they are. Fill splits on Held(): a role
 * that the player has shows attributes, equipment and liking, any other its first values and its
 * quests. Spoken lines pass through Say, whose time stamp drives the idle line.
 */
#include "roles/leader/Page_RoleInfo.h"

#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "common/widgets/TopBar.h"
#include "dormitory/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/Engine.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/util/MiscUtil.h"
#include "roles/Open.h"
#include "roles/equipment/Page_Forge.h"
#include "roles/leader/RoleTips.h"
#include "roles/model/RoleManager.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/roles/RoleLiking.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/Page_Tips.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_RoleInfo);

namespace {

constexpr float kRoleMusicVolume = 0.15f;

// The text needs both names, so nothing is shown when either table lacks a row for the room.
void ToastWhereRoomOpens(int roomId) {
    const auto* level = DormitoryLevelExpCSVData::Instance().GetUnlock(roomId);
    const auto* room = DormitoryRoomCSVData::Instance().getInfoByID(roomId);
    if (level && room) Toast("UI_ROLE_GIFT_BUILD_UNLOCK_HINT", std::string(level->Name), std::string(room->Name));
}

} // namespace

void Page_RoleInfo::OnCreate() {
    // The selection is compared with roleId_ whenever a row is bound, so the Refill of the list in
    // Fill is enough to move the mark.
    heads_.Bind([this](Com_RoleLeft& row, const RoleCSVDataInfo* role) { row.Refresh(*role, role->ID == roleId_); });
    heads_.OnTap([this](const RoleCSVDataInfo* role) { OnSelectRole(*role); });
    const std::initializer_list<std::pair<Ref<Text>, const char*>> attributes{{Txt_HpName, "ui_role_hp"},
                                                                              {Txt_AtkName, "ui_role_atk"},
                                                                              {Txt_DefName, "ui_role_def"},
                                                                              {Txt_IriName, "ui_role_iri"}};
    for (const auto& [label, key] : attributes) label->SetText(LocalizationManager::GetLocalString(key) + ":");
    Tap(Tran_Touch, kSilent, [this] { Say(Line::Touch); });
    Tap(Img_large, [this] { OpenRoleArt(roleId_); });
    Tap(Tran_GiftOrDijie, [this] { onLiking(); });
    Tap(GO_Forge, [] { UIManagerEx::Instance().OpenUI<Page_Forge>(); });
    Tap(GO_Attribute, [this] {
        // The tip gets the uid and not the role, and looks the role up itself when it fills.
        if (const auto role = Held())
            UIManagerEx::Instance().OpenUI<Page_RoleAttributeTip>([uid = role->Uid](auto& tip) { tip.InitData(uid); });
    });
}

void Page_RoleInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Role_List_Page"});
    using namespace SharedEventMsg;
    FillAfter({RoleAddUI, ROLE_QUEST_INFO_CHANGE, UI_EQUIP_LOCK_STATE_UPDATE, RolePowerChangeUI, BackpackItemChangeUI});
    // These go the long way through refreshRolePanel, so the figure is set up again and an owned
    // role greets again.
    for (const auto event :
         {ROLE_CONCLUDE_SUCCESS, RELO_QUEST_UNLOCK_SUCCESS, ROLE_ENSURE_QUEST_SUCCESS, UNLOAD_ROLE_EQUIP_RETURN})
        WhileOpen(event, [this] { refreshRolePanel(); });
    WhileOpen().Every(1, [this] { onRoleCheck(); });

    std::vector<const RoleCSVDataInfo*> rows;
    for (const auto& row : RoleCSVData::Instance().mDataInfoList()) rows.push_back(&row);
    // 0 means that no role was chosen yet. An id from InitData or from an earlier visit is kept.
    if (roleId_ == 0 && !rows.empty()) roleId_ = rows.front()->ID;
    // The list must have its rows before refreshRolePanel, which searches them for the position to
    // scroll to.
    heads_.Show(rows);
    refreshRolePanel();
    GameAudioMgr::Instance().Play("ui_sound_music_partner_bg", kRoleMusicVolume, true, soundType::BG);
}

void Page_RoleInfo::Fill() {
    const auto* row = RoleCSVData::Instance().getInfoByID(roleId_);
    if (!row) return;
    const auto role = Held();
    heads_.Refill();
    Txt_Name->SetText(row->Name);
    skills_.Show(SkillsOfRole(*row, role.get()), &Com_RoleSkill::Refresh,
                 [](const RoleSkill& shown) { OpenRoleSkillTip(shown.skill.SkillId, shown.skill.Level); });
    Tran_Owned->SetActive(role != nullptr);
    GO_Attribute->SetActive(role != nullptr);
    Tran_Quest->SetActive(!role);
    if (role) {
        ShowAttributes(*role);
        part_->Refresh(*role);
        liking_->Refresh(*role);
        Img_LikingRed->SetActive(RoleManager::Instance().HasRoleLikingTaskComplete(roleId_));
    } else {
        ShowFirstAttributes();
        quests_->Refresh(roleId_);
    }
    const std::pair unit(roleId_, role != nullptr);
    // Compares and stores in one step, so the figure changes only with the role or its ownership.
    // If role 12 is owned and its power changes, (12, true) meets (12, true) and nothing is
    // spoken; when the player gains it, (12, false) becomes (12, true) and it greets him.
    if (std::exchange(shownUnit_, unit) != unit) ShowUnit(role != nullptr);
}

void Page_RoleInfo::OnCloseUI() {
    UIBase::OnCloseUI();
    UIManagerEx::Instance().closeUIInRoot<Page_Tips>();
    // Takes over from the background music that OnOpenUI started.
    PlayMusicOfPlace();
}

// A tap on the role already shown does nothing, so it does not greet again. A locked role only
// tells its conditions, and the selection stays.
void Page_RoleInfo::OnSelectRole(const RoleCSVDataInfo& row) {
    if (row.ID == roleId_) return;
    if (!IsRoleUnlocked(row)) return prompts::toast(RoleUnlockText(row));
    roleId_ = row.ID;
    refreshRolePanel();
}

void Page_RoleInfo::refreshRolePanel() {
    const auto& rows = heads_.Records();
    heads_.ScrollTo(static_cast<int>(std::ranges::find(rows, roleId_, &RoleCSVDataInfo::ID) - rows.begin()));
    // Resets the pair to (0, false), which differs from that of a real role, so the following Fill
    // calls ShowUnit.
    shownUnit_ = {};
    Refill();
}

void Page_RoleInfo::ShowUnit(bool owned) {
    (owned ? unit_ : stranger_).Show(roleId_);
    // Removes what the previous role said; a role that the player lacks then stays silent.
    speech_.Hide();
    if (owned) Say(Line::Opening);
}

void Page_RoleInfo::ShowAttributes(const Role& role) {
    const RoleProBox attributes = role.Pro();
    const auto grouped = [](int value) { return MiscUtil::NumFormat(std::to_string(value)); };
    Txt_Power->SetText(grouped(role.Power));
    Txt_Hp->SetText(grouped(Cut(attributes.Get(pb::MaxHP))));
    Txt_Atk->SetText(grouped(Cut(attributes.Get(pb::AP))));
    Txt_Def->SetText(grouped(Cut(attributes.Get(pb::DP))));
    Txt_Iri->SetText(MiscUtil::ToPercent(attributes.Get(pb::IncreaseRestraintInjury), 1));
}

// Without a Role object the values come from the table row of level 1, or are 0 if that row is
// missing. The last one is a constant of DiscreteCSVData, the same for each role.
void Page_RoleInfo::ShowFirstAttributes() {
    const auto* level = RoleLevelAttributeCSVData::Instance().Lookup(CompositeKey(roleId_, 1));
    Txt_Power->SetText(std::to_string(RoleManager::GetInitPower(roleId_)));
    Txt_Hp->SetText(std::to_string(level ? level->MaxHP : 0));
    Txt_Atk->SetText(std::to_string(level ? level->AP : 0));
    Txt_Def->SetText(std::to_string(level ? level->DP : 0));
    Txt_Iri->SetText(MiscUtil::ToPercent(*DiscreteCSVData::Instance().RDAC, 1));
}

// The time is stamped even if the table has no line, so the idle check waits a full interval
// before it tries again. The number of the occasion is the table key (Idle 0, Touch 1, Opening 2),
// so the order of the enum matters.
void Page_RoleInfo::Say(Line occasion) {
    spokeAt_ = Engine::Get().RealTime();
    if (const auto* line = RoleDialogueCSVData::Instance().GetRoleDialogue(roleId_, static_cast<int>(occasion)))
        speech_.Say(line->Dialogue, line->Voice);
}

void Page_RoleInfo::onRoleCheck() {
    const int patience = *Constant<int>(DiscreteCSVData::Instance(), "DEFAILT_NO_ROLE_CLICK_TIME");
    // Any line restarts the wait. With a patience of 30 and a last line at second 100, the first
    // check from second 130 on speaks and stamps the time anew.
    if (Held() && Engine::Get().RealTime() - spokeAt_ >= patience) Say(Line::Idle);
}

// Needs the dormitory module. A role with a room opens that room, on the gift tab if the liking
// module is open as well; for a role without one, a toast names the level and the room from its
// table row.
void Page_RoleInfo::onLiking() const {
    const auto& gate = ModelManager::Instance();
    if (!gate.Check(pb::DORMITORY_MODEL)) return;
    if (DormitoryManager::Instance().GetDormitoryRoomByUnitId(roleId_)) {
        const bool takesGifts = gate.Check(pb::ROLE_LIKING_MODEL, false);
        OpenDormitoryRoom(roleId_, takesGifts ? DormitoryRoleTabType::Gift : DormitoryRoleTabType::None);
    } else if (const auto* row = RoleCSVData::Instance().getInfoByID(roleId_)) {
        ToastWhereRoomOpens(row->RoomID);
    }
}

RolePtr Page_RoleInfo::Held() const { return RoleManager::Instance().GetRoleByDefId(roleId_); }

} // namespace game
