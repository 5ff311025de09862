/*
 * Runs the guild's chat panel: the log, the notice above it, and the buttons for sending, asking
 * for items and jumping. The log holds only a count and fetches records from the manager by index,
 * so it must be reloaded or appended to whenever the number of records changes. Show starts the
 * listeners and Hide ends them and remembers the reading position. While the panel is hidden, Fill
 * does nothing, because Show refreshes everything anyway.
 */
#include "guild/hall/GuildChatPannel.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/donations/Page_GuildDonate.h"
#include "guild/donations/Page_GuildDonateItemMine.h"
#include "guild/hall/Com_GuildChatItem.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"
#include "guild/settings/Page_EditGuildNotice.h"
#include "guild/widgets/GuildTexts.h"
#include "social/model/ChatDispatcher.h"
#include "tables/system/Localization.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

/// A reconnect shortens the log without an event, so an index may have lost its record.
const pb::MsgGuildChatRecord& GuildChatRecordAt(int index) {
    const auto* record = GuildManager::Instance().Chat().GetGuildChatRecordByIndex(index);
    // The default record keeps the callbacks of the log working until the next reload brings its
    // count back in line.
    return record ? *record : pb::MsgGuildChatRecord::default_instance();
}

} // namespace

ENGINE_COMPONENT(GuildChatPannel);

void GuildChatPannel::Show() {
    using namespace SharedEventMsg;
    Active(true);
    auto& chat = GuildManager::Instance().Chat();
    chat.SetNewChatTag(false);
    GuildRequestDispatcher::Instance().ReqGuildHistoryChat();
    log_.Reload(chat.ChatCount());
    // The reload comes first, so that the remembered index refers to loaded rows. No index means
    // that the player was at the end, or that the panel has not been hidden before; both go to the
    // newest record.
    leftAt_ ? log_.ScrollTo(*leftAt_) : log_.ScrollToEnd();
    FreshAnnounce();
    FreshDonateButton();

    shown_.Listen(GUILD_CHAT_NORMAL, [this] { OnAddChat(); });
    shown_.Listen(GUILD_CHAT_HISTORY, [this] { FreshChat(); });
    shown_.Listen(GUILD_DONATION_CHANGE, [this] { FreshChat(); });
    shown_.Listen(GUILD_UPDATE_PLAYER, [this] { FreshAnnounce(); });
    shown_.Listen(GUILD_UPDATE_ANNOUNCE, [this] { FreshAnnounce(); });
}

void GuildChatPannel::Fill() {
    if (!Owner().ActiveSelf()) return;
    FreshChat();
    FreshAnnounce();
    FreshDonateButton();
}

void GuildChatPannel::Hide() {
    // A second Hide would read the position from a log that is already cleared and overwrite the
    // remembered one.
    if (!Owner().ActiveSelf()) return;
    shown_.End();
    // This must be read before Clear. At the end no index is stored, so the next Show goes to
    // records that have arrived since then.
    leftAt_ = log_.IsAtEnd() ? std::nullopt : std::optional(log_.FirstVisible());
    log_.Clear();
    GuildManager::Instance().Chat().SetNewChatTag(true);
    Active(false);
}

void GuildChatPannel::OnCreate() {
    // The first callback measures a record and the second draws it. Both go through
    // GuildChatRecordAt, so they see the same record for an index.
    log_.Bind<Com_GuildChatItem>(
        [](Com_GuildChatItem& ruler, int index) { return ruler.GetPreferredHeight(GuildChatRecordAt(index)); },
        [](Com_GuildChatItem& row, int index) { row.Fresh(GuildChatRecordAt(index)); });
    log_.moved = [this] { FreshJumps(); };
    // The panel doesn't hide itself here; it leaves that to whoever has set the callback.
    Tap(GO_Mask, kPlain, [this] { dismissed(); });
    Tap(GO_AnnounceTag, [] { UIManagerEx::Instance().OpenUI<Page_EditGuildNotice>(); });
    Tap(GO_Donate, [this] { OnClickDonate(); });
    Tap(GO_Send, [this] { OnClickSend(); });
    Tap(GO_JumpLast, [this] { log_.ScrollToEnd(); });
    Tap(GO_DonateTip,
        [this] { log_.ScrollTo(GuildManager::Instance().Chat().GetDonateionIndexToChatIndex(log_.FirstVisible())); });
}

void GuildChatPannel::FreshChat() {
    // Asked before the reload, which may change the answer. A player who is reading older records
    // is not pulled down to the newest.
    const bool follows = log_.IsAtEnd();
    log_.Reload(GuildManager::Instance().Chat().ChatCount());
    if (follows) log_.ScrollToEnd();
}

void GuildChatPannel::OnAddChat() {
    const int count = GuildManager::Instance().Chat().ChatCount();
    // Appending is right only if exactly one record was added: 40 rows and a count of 41. With a
    // count of 40 or 43 the rows no longer match the log, and it is reloaded.
    count == log_.Count() + 1 ? log_.Append(count) : FreshChat();
    FreshDonateButton();
}

void GuildChatPannel::FreshJumps() {
    GO_JumpLast->SetActive(!log_.IsAtEnd());
    // The count and the jump of GO_DonateTip both start from the first visible row, so they have
    // to be worked out again as the log moves.
    const int requests = GuildManager::Instance().Chat().GetDonateionCountToChatIndex(log_.FirstVisible());
    GO_DonateTip->SetActive(requests > 0);
    Txt_DonateNum->SetText(std::to_string(requests));
}

void GuildChatPannel::FreshAnnounce() {
    const auto* guild = GuildManager::Instance().GuildInfo();
    // Without guild data the default text is shown, just as for an empty notice.
    const bool hasNotice = guild && !guild->announce().empty();
    Txt_Announce->SetText("\u3000\u3000\u3000" + (hasNotice
                                                      ? guild->announce()
                                                      : LocalizationManager::GetLocalString("UI_GUILD_NONE_NOTICE")));
    GO_AnnounceTag->SetActive(OwnGuildAccess() != pb::GUILD_STAFF);
}

void GuildChatPannel::FreshDonateButton() {
    const bool hasAsked = GuildManager::Instance().HasSelfDonation();
    Txt_DonateText->SetText(
        LocalizationManager::GetLocalString(hasAsked ? "UI_GUILD_DONATE_DETAIL" : "UI_GUILD_DONATE_APPLY"));
}

void GuildChatPannel::OnClickSend() {
    const std::string text = Ipt_Chat->GetText();
    // The field is emptied only after both checks, so a rejected text stays there to be corrected.
    if (CheckIncorrect(text, false)) return;
    if (IsBlank(text)) return Toast("UI_PAGE_GUILD_SEARCH_INPUT_TIP");
    // The text was copied above, so clearing the field doesn't touch what is sent.
    Ipt_Chat->SetText("");
    ChatDispatcher::Instance().ReqSendChat(pb::CHANNEL_TYPE_GUILD, text, 0);
}

void GuildChatPannel::OnClickDonate() {
    const auto& guild = GuildManager::Instance();
    // SelfDonation() is dereferenced only after this check. The next line catches a player who has
    // a donation id but no request of his own at hand.
    if (guild.HasSelfDonation()) return Page_GuildDonateItemMine::Open(guild.SelfDonation()->donation_id());
    if (guild.MineDonationID() > 0) return Toast("UI_GUILD_HAD_DONATE_APPLY");
    // With nothing to ask for, the page for a new request isn't opened.
    if (guild.DonateItems().empty()) return Toast("UI_GUILD_HAD_DONATE_APPLY_1");
    UIManagerEx::Instance().OpenUI<Page_GuildDonate>();
}

} // namespace game
