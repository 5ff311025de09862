/*
 * Shows the profile from the data of several managers and opens the pages that change them. Fill
 * draws everything anew and keeps nothing between calls, so it can run whenever the data change. A
 * change of sex has its own event and redraws just the two marks. Taps open a page, copy the id or
 * send a request; they don't change the shown values themselves.
 */
#include "player/profile/Page_User.h"

#include "cards/model/CardManager.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/device/Device.h"
#include "guild/model/GuildManager.h"
#include "missions/model/SandTableManager.h"
#include "player/Open.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "player/profile/Page_ActiveCode.h"
#include "player/profile/Page_EditPlayerName.h"
#include "player/profile/Page_EditSign.h"
#include "player/profile/Page_Setting.h"
#include "player/profile/Page_UserHead.h"
#include "roles/model/AssistFightManager.h"
#include "roles/model/RoleManager.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/missions/SandTable.h"
#include "tables/system/Player.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_User);

namespace {

void CopyPlayerId() {
    Device::Get().SetClipboard(std::to_string(PlayerDataManager::Instance().PlayerId));
    Toast("UI_USER_CORY_SUCCESS");
}

// Choosing the sex that is already set sends nothing. Otherwise this only asks the server, and the
// marks follow when MODOFY_SEX_SUCCESS arrives.
void ChooseSex(pb::SexType sex) {
    if (PlayerDataManager::Instance().Sex != sex) PlayerDataDispatcher::Instance().SendModifySex(sex);
}

/// The tile has a bar, and the numbers in that bar.
void ShowCollected(Ref<Node> tile, size_t owned, size_t all) {
    // The first slider below the tile and the first text below that slider are used, so their
    // order in the layout counts. With 3 owned of 12 the text reads 3/12.
    const auto bar = tile->GetBelow<Slider>().at(0);
    bar->SetValue(MiscUtil::Share(owned, all));
    bar->Owner().GetBelow<Text>().at(0)->SetText(fmt::format("{}/{}", owned, all));
}

// The same difficulty must go to the manager and to the table, or the count would be set against
// the wrong total.
void ShowThreeStarMissions(Ref<Node> tile, pb::MissionDifficultyType difficulty) {
    ShowCollected(tile, SandTableManager::Instance().GetThreeStarsCount(difficulty, 3),
                  SandTableMissionCSVData::Instance().GetMissionDataInfo(difficulty).size());
}

} // namespace

void Page_User::OnCreate() {
    Tap(Btn_EditName, kPlain, [] { UIManagerEx::Instance().OpenUI<Page_EditPlayerName>(); });
    Tap(Btn_EditSign, [] { UIManagerEx::Instance().OpenUI<Page_EditSign>(); });
    Tap(Btn_Head, [] { UIManagerEx::Instance().OpenUI<Page_UserHead>(); });
    Tap(Btn_Setting, [] { UIManagerEx::Instance().OpenUI<Page_Setting>(); });
    Tap(Btn_ActiveCode, kPlain, [] { UIManagerEx::Instance().OpenUI<Page_ActiveCode>(); });
    Tap(Btn_Replace, OpenReplaceAssistant);
    Tap(Btn_AssistFight, kPlain, OpenAssistCards);
    Tap(Btn_Copy, CopyPlayerId);
    Tap(Btn_Man, kPlain, [] { ChooseSex(pb::SEX_MAN); });
    Tap(Btn_Woman, kPlain, [] { ChooseSex(pb::SEX_FEMALE); });
}

void Page_User::OnOpenUI() {
    UIBase::OnOpenUI();
    // The red point asks for FreeRename through this function, so Fill doesn't have to set it.
    WatchRedPoint(WhileOpen(), Img_RenameRed, [] { return PlayerDataManager::Instance().FreeRename; });
    FillAfter({SharedEventMsg::MsgToUI_FreshPageUserUI});
    WhileOpen(SharedEventMsg::MODOFY_SEX_SUCCESS, [this] { ShowSex(); });
    ShowTopBar(*this, {.title = "UI_UserInfo_Page"});
}

void Page_User::Fill() {
    const auto& player = PlayerDataManager::Instance();
    const auto* guild = GuildManager::Instance().GuildInfo();
    ShowSex();
    ShowExperience();
    Txt_Id->SetText(std::to_string(player.PlayerId));
    Txt_Name->SetText(player.PlayerName);
    Txt_Sign->SetText(player.Sign);
    // The guild is a null pointer for a player without one, and the text for none is shown
    // instead.
    Txt_Guild->SetText(guild ? guild->name() : LocalizationManager::GetLocalString("UI_COMMON_NONE"));
    head_.Show(player.PortraitId, player.HeadFrame);
    Img_AssistRed->SetActive(AssistFightManager::Instance().IsNoneAssist());
    ShowCollection();
    assistant_.Show(player.AssistorId);
}

void Page_User::ShowSex() {
    const pb::SexType sex = PlayerDataManager::Instance().Sex;
    // Any other value leaves both marks as they are.
    if (sex != pb::SEX_MAN && sex != pb::SEX_FEMALE) return;
    Img_ManMark->SetActive(sex == pb::SEX_MAN);
    Img_WomanMark->SetActive(sex == pb::SEX_FEMALE);
}

// Exp in the table is a running total, while the page shows the progress within the level. If the
// current level starts at 100, the next at 250 and the player has 180, the text is 80/150. A
// missing row for the current level counts as a start of 0. With no row for the next level, the
// bar is full and the text is Max.
void Page_User::ShowExperience() {
    const auto& player = PlayerDataManager::Instance();
    const int exp = player.GetSpecail(pb::SPECIAL_EXP);
    const auto* current = PlayerLevelExpCSVData::Instance().Lookup(player.Level);
    const auto* next = PlayerLevelExpCSVData::Instance().Lookup(player.Level + 1);
    const int reached = current ? current->Exp : 0;
    Txt_Level->SetText(std::to_string(player.Level));
    Sli_Exp->SetValue(next ? PlayerDataManager::LevelProgress(player.Level, exp) : 1);
    // The start of the level is widened to 64 bits before its sign is changed, so the negation
    // can't overflow.
    Txt_Exp->SetText(next ? fmt::format("{}/{}", ClampedSum(exp, -std::int64_t{reached}), next->Exp - reached) : "Max");
}

void Page_User::ShowCollection() {
    ShowThreeStarMissions(Tran_NormalStars, pb::MISSION_DIFF_NORMAL);
    ShowThreeStarMissions(Tran_HardStars, pb::MISSION_DIFF_DIFFICULT);
    ShowCollected(Tran_Roles, RoleManager::Instance().AllRoles().size(), RoleCSVData::Instance().RowCount());
    // Both numbers come from this list: its rows are counted if the player has met them, so the
    // count can't exceed the total.
    const auto& kinds = CardCSVData::Instance().GetNomalCard();
    const auto& met = CardManager::Instance().CardLikings();
    // The player has also met cards that are only material.
    ShowCollected(Tran_Cards,
                  std::ranges::count_if(kinds, [&](const auto* kind) { return met.Contains(kind->TmplID); }),
                  kinds.size());
    ShowCollected(Tran_Experiences, DormitoryManager::Instance().GetExps().size(),
                  ExperienceCSVData::Instance().RowCount());
}

} // namespace game
