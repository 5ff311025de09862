/*
 * Runs the guild's first tab: the guild's name and signet, the menu of a tapped figure, and short
 * tips of new chat records. SelectUnit stops a figure and FreeUnit sets it going again, so
 * whatever ends a selection must pass through FreeUnit, as closing the tab and choosing a menu
 * entry do. The tips form a chain in which ShowChatTip schedules its own next call, and a switch
 * of the chat panel clears those in sight.
 */
#include "guild/hall/GuildHall.h"

#include "common/widgets/RedPointManger.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/StringUtil.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildUtil.h"
#include "guild/settings/Page_EditGuildInfo.h"
#include "player/model/PlayerDataManager.h"
#include "shop/Open.h"
#include "tables/system/Localization.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr size_t kMostChatTips = 5;
constexpr int kChatTipLetters = 10;
constexpr int kGuildStore = 5;

// Both sizes are taken before the line breaks are replaced, so they compare like with like. A text
// of 14 letters shows its first ten and the dots, while one of exactly ten equals its beginning
// and gets none.
std::string ChatTipText(const pb::MsgGuildChatRecord& record) {
    if (record.type() == pb::GUILD_CHAT_DONATION)
        return LocalizationManager::GetLocalString("UI_GUILD_CHAT_DONATE_TIP");
    const auto beginning = utf8::First(record.content(), kChatTipLetters);
    return Replaced(beginning, "\n", " ") + (beginning.size() < record.content().size() ? "......" : "");
}

} // namespace

ENGINE_COMPONENT(Com_ChatTip);
ENGINE_COMPONENT(GuildHall);

void Com_ChatTip::Fresh(const pb::MsgGuildChatRecord& record, Action faded) {
    using namespace GuildUtil;
    const auto* sender = GuildManager::Instance().GetGuildPlayer(record.player_id());
    head_.Show(GetGuildPlayerHeadPortraitId(sender), GetGuildPlayerHeadFrameId(sender));
    ShowAccessTag(Img_PlayerTag, GetGuildPlayerAccess(sender));
    Txt_PlayerName->SetText(GetGuildPlayerName(sender));
    Txt_Content->SetText(ChatTipText(record));
    // The tip rests for two seconds and fades for half a second, so it holds its place among the
    // five for about 2.5 seconds.
    WhileAlive().Own(FadeTo(Owner().Get<FadeGroup>(), 0, 0.5f)).Delay(2).OnComplete(std::move(faded));
}

void GuildHall::SelectUnit(GuildUnit& unit) {
    const bool isSelf = unit.PlayerId() == PlayerDataManager::Instance().PlayerId;
    // This stands before FreeUnit, so that a refused tap leaves an earlier selection as it is.
    if (!IsOpen() || (isSelf && OwnGuildAccess() == pb::GUILD_LEADER)) return;
    // The earlier figure must go on before selectUnit_ is overwritten, or nothing would start it
    // again. FreeUnit also closes the menu and hides GO_SelectTip, so both are set up after it.
    FreeUnit();
    selectUnit_ = &unit;
    selectedId_ = unit.PlayerId();
    unit.Stop();
    GO_SelectTip->SetActive(true);
    menu_->SelectUnit(selectedId_);
    PlaceMenu();
}

void GuildHall::PlaceMenu() {
    constexpr Vec2 kFromFeet{290, 150};
    constexpr float kTopBar = 128;
    const Vec3 feet = GO_SelectTip->PointFromWorld(selectUnit_->Owner().Position());
    const float room = (GO_SelectTip->Height() - menu_->Owner().Height()) / 2;
    // The menu lies towards the middle: feet at x 200 put it at -90, feet at -200 at 90. With a
    // height of 1000 and a menu of 400, room is 300, so y stays between -300 and 172.
    menu_->Owner().SetAnchoredPosition(
        {feet.x - std::copysign(kFromFeet.x, feet.x), std::max(-room, std::min(feet.y + kFromFeet.y, room - kTopBar))});
}

void GuildHall::OnCreate() {
    Tap(GO_Title, kPlain, [] { UIManagerEx::Instance().OpenUI<Page_EditGuildInfo>(); });
    Tap(GO_Shop, [] { OpenStore(kGuildStore); });
    Tap(GO_Chat, [this] { ShowChatPannel(true); });
    Tap(GO_SelectTip, kPlain, [this] { FreeUnit(); });
    menu_->onSelect = [this] { FreeUnit(); };
    chatPannel_->dismissed = [this] { ShowChatPannel(false); };
}

void GuildHall::OnOpen() {
    using namespace SharedEventMsg;
    FillAfter(
        {GUILD_UPDATE_GUILD_INFO, GUILD_ADD_PLAYER, GUILD_REAMOVE_PLAYER, GUILD_UPDATE_PLAYER, GUILD_PLAYER_FLUSH});
    // The chain of ShowChatTip stops when it finds no record, so a chat event has to start it
    // again.
    WhileOpen(GUILD_CHAT_NORMAL, [this] { ShowChatTip(); });
    WatchRedPoint(WhileOpen(), GO_ChatDonateRed, [] { return GuildManager::Instance().CanApplyDonate(); });
    ShowChatTip();
}

void GuildHall::OnClose() {
    FreeUnit();
    ShowChatPannel(false);
}

void GuildHall::Fill() {
    // The id is kept beside the figure, so a member who has left is noticed without asking the
    // figure, which the scene destroys.
    if (!GuildManager::Instance().GetGuildPlayer(selectedId_)) FreeUnit();
    if (selectUnit_) PlaceMenu();
    const auto* guild = GuildManager::Instance().GuildInfo();
    if (!guild) return;
    Txt_GuildName->SetText(guild->name());
    signet_.Show(guild->flag(), guild->mark());
    Txt_GuildId->SetText(fmt::format("ID:{}", guild->uid()));
    Txt_Count->SetText(MemberCountText(*guild));
    GO_Edit->SetActive(OwnGuildAccess() == pb::GUILD_LEADER);
    chatPannel_->Fill();
}

void GuildHall::FreeUnit() {
    // selectUnit_ is emptied first, so a further call finds no figure and starts no second wait.
    if (const auto unit = std::exchange(selectUnit_, {})) unit->DoAction();
    menu_->OnClose();
    GO_SelectTip->SetActive(false);
}

void GuildHall::ShowChatPannel(bool shown) {
    ClearChatTips();
    GO_Chat->SetActive(!shown);
    GO_Shop->SetActive(!shown);
    shown ? chatPannel_->Show() : chatPannel_->Hide();
}

void GuildHall::ShowChatTip() {
    // With five tips in sight no record is taken. The next tip to fade calls this again.
    if (chatTips_.size() >= kMostChatTips) return;
    const auto record = GuildManager::Instance().Chat().GetNewChatRecord();
    if (!record) return;
    // Records of other types are taken too, but show nothing.
    if (record->type() == pb::GUILD_CHAT_DEFAULT || record->type() == pb::GUILD_CHAT_DONATION) {
        const auto tip = chatTips_.emplace_back(UIManagerEx::Instance().OnCreatUI<Com_ChatTip>(Tran_ChatTip));
        tip->Fresh(*record, [this, tip] {
            // The tip leaves the list first, which makes room for the next one and keeps
            // ClearChatTips from destroying it again.
            std::erase(chatTips_, tip);
            ShowChatTip();
            Destroy(tip->Owner());
        });
    }
    WhileOpen().After(0.2f, [this] { ShowChatTip(); });
}

void GuildHall::ClearChatTips() {
    for (const auto& tip : std::exchange(chatTips_, {})) Destroy(tip->Owner());
}

} // namespace game
