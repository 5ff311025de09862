/*
 * Draws one row of the guild's chat and tells the list how high it must be. Com_GuildChatItem
 * picks the part that fits the record's type; a request for items goes to Com_GuildChatDonate.
 * That one keeps just the donation's id and looks the request up in GuildManager whenever it draws
 * or is tapped, so its button follows the current state. GetPreferredHeight and Fresh must agree
 * on what a record looks like.
 */
#include "guild/hall/Com_GuildChatItem.h"

#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "guild/donations/Page_GuildDonateItem.h"
#include "guild/donations/Page_GuildDonateItemMine.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildUtil.h"
#include "guild/widgets/GuildLooks.h"
#include "guild/widgets/GuildTexts.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

std::string GuildChatTime(const pb::MsgGuildChatRecord& record) {
    return MiscUtil::TimestampToString(record.time(), LocalizationManager::GetLocalString("UI_YMDHM_FORMAT"));
}

ChatMessage GuildChatMessage(const pb::MsgGuildChatRecord& record) {
    using namespace GuildUtil;
    // The name, head and badge come from the guild's data on the player, found by his id, and not
    // from the record.
    const auto* sender = GuildManager::Instance().GetGuildPlayer(record.player_id());
    return {.content = record.content(),
            .time = GuildChatTime(record),
            .sender = {.PlayerName = GetGuildPlayerName(sender),
                       .PlayerHeadId = GetGuildPlayerHeadPortraitId(sender),
                       .PlayerHeadbg = GetGuildPlayerHeadFrameId(sender)},
            .isOwn = record.player_id() == PlayerDataManager::Instance().PlayerId,
            .badgeBundle = kGuildAtlas,
            .badge = AccessTagOf(GetGuildPlayerAccess(sender))};
}

std::string_view KeyOfGuildNews(pb::GuildSystem news) {
    switch (news) {
        case pb::GUILD_SYSTEM_ADD:
            return "UI_GUILD_JOIN_TIP";
        case pb::GUILD_SYSTEM_LEAVE:
            return "UI_GUILD_EXIT_TIP";
        case pb::GUILD_SYSTEM_SECRETARY:
            return "UI_GUILD_SECRETARY_TIP";
        case pb::GUILD_SYSTEM_LEADER:
            return "UI_GUILD_LEADER_TIP";
        case pb::GUILD_SYSTEM_STAFF:
            return "UI_GUILD_STAFF_TIP";
    }
    // A kind of news that the switch doesn't list ends here with an empty key.
    return {};
}

/// Returns null when the request is closed or unknown.
const pb::MsgDonationInfo* OpenDonation(std::int64_t donationId) {
    const auto* donation = GuildManager::Instance().GetGuildDonation(donationId);
    return donation && !donation->close() ? donation : nullptr;
}

} // namespace

ENGINE_COMPONENT(Com_GuildChatDonate);
ENGINE_COMPONENT(Com_GuildChatItem);

void Com_GuildChatDonate::Show(const pb::MsgGuildChatRecord& record) {
    // Only the id is kept. The request can close while the row is on screen, so OnClickButton has
    // to look it up again.
    donationId_ = record.donation_id();
    ShowRequester(record);
    const auto* donation = OpenDonation(donationId_);
    // The requester stays visible for an ended request; just the lower part changes between the
    // end mark and the content.
    GO_DonateEnd->SetActive(!donation);
    GO_DonateContent->SetActive(donation != nullptr);
    if (donation) ShowRequest(*donation);
}

void Com_GuildChatDonate::OnCreate() {
    Tap(Img_Donate, [this] { OnClickButton(); });
}

void Com_GuildChatDonate::ShowRequester(const pb::MsgGuildChatRecord& record) {
    const auto message = GuildChatMessage(record);
    head_.Show(message.sender.PlayerHeadId, message.sender.PlayerHeadbg);
    ShowSprite(Img_PlayerTag, message.badgeBundle, message.badge);
    Txt_PlayerName->SetText(message.sender.PlayerName);
    Txt_Time->SetText(message.time);
    // As with messages, the player's own head is on the right.
    const Vec2 corner{message.isOwn ? 1.f : 0.f, 1}, place = Tran_Head->AnchoredPosition();
    Tran_Head->SetAnchors(corner, corner);
    // The offset must point inwards from the chosen corner: an x of 60 becomes -60 at the right
    // edge and stays 60 at the left. copysign ignores the sign that is already there, so a row can
    // be reused for either side.
    Tran_Head->SetAnchoredPosition({std::copysign(place.x, message.isOwn ? -1.f : 1.f), place.y});
}

void Com_GuildChatDonate::ShowRequest(const pb::MsgDonationInfo& donation) {
    using namespace LocalizationManager;
    // A request that has ended stays until the server closes it.
    const double left = std::max<std::int64_t>(MiscUtil::TimeUntil(donation.end_time()), 0);
    // Hours are rounded up: 90 minutes left give 1.5 and show as 2, and an ended request shows 0.
    // The remaining time is a double so that the division keeps its fraction.
    request_.Show(donation, GetFormatLocalString("UI_GUILD_TIME_END_TIP", std::ceil(left / MiscUtil::MILLIS_PER_HOUR)));

    using enum DonateState;
    const auto state = StateOf(donation);
    Txt_Donate->SetText(GetLocalString(state == SELF ? "UI_GUILD_CHAT_DONATE_1" : "UI_GUILD_CHAT_DONATE_2"));
    // A button that has met one of the limits only looks unused. It still takes taps, and
    // OnClickButton answers them with the reason.
    Com_DialogBtn::FreshButton(Img_Donate, Txt_Donate,
                               state == SELF   ? kPlainButton
                               : state == NONE ? kConfirmButton
                                               : kUnusedButton);
}

Com_GuildChatDonate::DonateState Com_GuildChatDonate::StateOf(const pb::MsgDonationInfo& donation) {
    const auto& guild = GuildManager::Instance();
    const auto& limits = DiscreteCSVData::Instance();
    // The player's own request comes first, so that he can open it even when he has used up his
    // donations. The total limit is tested before that of the single request: someone who has
    // reached both gets TOTAL_MAX.
    if (donation.player_id() == PlayerDataManager::Instance().PlayerId) return DonateState::SELF;
    if (guild.MineDonateCount() >= *limits.GUILD_DONATE_TOTAL_NUM) return DonateState::TOTAL_MAX;
    // With a limit of 3 for one request, a player who has given 2 still has room, and one who has
    // given 3 does not.
    const bool hasRoom = guild.GetDonationItemNum(donation.donation_id()) < *limits.GUILD_DONATE_ONE_ITEM_NUM;
    return hasRoom ? DonateState::NONE : DonateState::DONATE_MAX;
}

void Com_GuildChatDonate::OnClickButton() {
    const auto* donation = OpenDonation(donationId_);
    if (!donation) return;
    // The state is worked out anew at the tap, because the counts may have changed since the
    // button was drawn.
    switch (StateOf(*donation)) {
        case DonateState::NONE:
            return Page_GuildDonateItem::Open(*donation);
        case DonateState::SELF:
            return Page_GuildDonateItemMine::Open(donationId_);
        case DonateState::DONATE_MAX:
            return Toast("GUILD_YOU_DONATE_ITEM_NUM_USE_OVER");
        case DonateState::TOTAL_MAX:
            return Toast("GUILD_YOU_DONATE_NUM_USE_OVER");
    }
}

float Com_GuildChatItem::GetPreferredHeight(const pb::MsgGuildChatRecord& record) {
    if (record.type() == pb::GUILD_CHAT_DEFAULT) return message_->HeightFor(record.content());
    // The height depends on whether the request is open, so the list has to be measured again when
    // one closes. GuildChatPannel does so by reloading on GUILD_DONATION_CHANGE.
    if (record.type() == pb::GUILD_CHAT_DONATION) return OpenDonation(record.donation_id()) ? 180 : 120;
    // Notices and the line above the new records share this height, as does a type that is not
    // known here.
    return 50;
}

void Com_GuildChatItem::Fresh(const pb::MsgGuildChatRecord& record) {
    const auto type = record.type();
    // The four parts are switched on every call, since a row may have shown another type before.
    // An unknown type leaves them all off. The history line needs no more than this, as it has no
    // text to set.
    message_->Active(type == pb::GUILD_CHAT_DEFAULT);
    donation_->Active(type == pb::GUILD_CHAT_DONATION);
    Txt_System->Owner().SetActive(type == pb::GUILD_CHAT_SYSTEM);
    Tran_History->SetActive(type == pb::GUILD_HISTORY);
    if (type == pb::GUILD_CHAT_DEFAULT) message_->Show(GuildChatMessage(record));
    if (type == pb::GUILD_CHAT_DONATION) donation_->Show(record);
    if (type == pb::GUILD_CHAT_SYSTEM) Txt_System->SetText(TextAbout(KeyOfGuildNews(record.system()), record.name()));
}

} // namespace game
