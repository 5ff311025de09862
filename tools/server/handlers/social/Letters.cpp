/*
 * Runs the private letters: it unlocks them, takes the player's replies, pays their rewards and
 * files the series under the player's own tags. A series starts in DeliverFirstLetters, at log-in
 * or after certain deeds, once the condition of its first letter is met. From there DeliverLetters
 * follows the table from letter to letter until one asks for a reply, and ReplyToLetter resumes it
 * with the chosen answer. The list of unlocked letter ids is the lasting record: it shows how far
 * a series has come and keeps it from starting twice.
 */
#include "proto/letters.pb.h"
#include "server/Handler.h"
#include "tables/system/PrivateLetter.h"

namespace server {
namespace {

constexpr int kAnonymousLetters = 1, kSignedLetters = 2, kMostLetterTags = 10;

pb::S2CNotifyPrivateLetterInit& Letters(Player& player) { return player.Get<pb::S2CNotifyPrivateLetterInit>(); }

pb::MsgPrivateLetterSeries& NeedSeries(Player& player, int seriesId, int code) {
    return Need(Find(Letters(player).mutable_series(), &pb::MsgPrivateLetterSeries::series_id, seriesId), code);
}

pb::MsgCustomTag& NeedTag(Player& player, std::int64_t tagId, int code) {
    return Need(Find(Letters(player).mutable_tags(), &pb::MsgCustomTag::tag_id, tagId), code);
}

// The series doesn't hold its type, so it is read from the table row of its first letter.
int TypeOfSeries(const pb::MsgPrivateLetterSeries& series) {
    return Row<PrivateLetterCSVData>(series.first_letter_id()).Type;
}

// --- Writing ---------------------------------------------------------------------------------------------------------

/// Unlocks a letter and those that follow it without a choice. One that asks for a reply is dated back, so that the
/// player need not wait to write it.
void DeliverLetters(Player& player, pb::MsgPrivateLetterSeries& series, int letterId) {
    // The client wants to know the new state of the series before the letters.
    auto& change = player.Push<pb::S2CNotifyPrivateLetterSeriesChange>();
    // Stops at the end of the chain, at a letter that asks, or at one unlocked before, so a chain
    // that loops back in the table still ends. Each letter passed sets the status, and the last
    // one decides it.
    while (letterId != 0 && AddOnce(Letters(player).mutable_letter_id(), letterId)) {
        const auto& letter = Row<PrivateLetterCSVData>(letterId);
        const bool asks = !letter.replys().empty();
        player.Push<pb::S2CNotifyAddPrivateLetter>().set_letter_id(letterId);
        series.set_status(asks ? pb::PRIVATE_LETTER_STATUS_CAN_REPLY : pb::PRIVATE_LETTER_STATUS_COMPLETE);
        letterId = asks ? 0 : letter.WaitReplayId;
    }
    const bool asks = series.status() == pb::PRIVATE_LETTER_STATUS_CAN_REPLY;
    // The reply interval counts from this time. If the setting is 10 minutes, a letter that asks
    // is dated 11 minutes back, so the wait is already over.
    series.set_time(Now() - (asks ? (Setting("PRIVATE_LETTER_REPLY_INTER_MINUTE") + 1) * kMinute : 0));
    *change.mutable_series() = series;
}

void DeliverFirstLetters(Player& player) {
    for (const auto& row : Rows<PrivateLetterCSVData>()) {
        // Looks at the unlocked letters, not at the series, which the player may have deleted.
        if (!row.First || Holds(Letters(player).letter_id(), row.ID)) continue;
        if (!Condition(row.ConditionType, row.Params).Met(player)) continue;
        // Pushed first, so the client hears of the series before DeliverLetters sends its change
        // and its letters. The content is filled in at the end, when status and time are settled.
        auto& added = player.Push<pb::S2CNotifyAddPrivateLetterSeries>();
        auto& series = *Letters(player).add_series();
        series.set_series_id(row.SeriesId);
        series.set_unit_id(row.UnitId);
        series.set_first_letter_id(row.ID);
        DeliverLetters(player, series, row.ID);
        *added.mutable_series() = series;
    }
}

void ReplyToLetter(Player& player, const pb::ReqSendPriavateLetter& request, pb::ResSendPriavateLetter& response) {
    const auto& reply = Row<PrivateLetterCSVData>(request.letter_id(), response.PRIVATE_LETTER_CONF_NOT_EXSIT);
    auto& series = NeedSeries(player, reply.SeriesId, response.PRIVATE_LETTER_SERIERS_NOT_EXSIT);
    Require(series.status() == pb::PRIVATE_LETTER_STATUS_CAN_REPLY, response.PRIVATE_LETTER_STATUS_ERROR);

    const PrivateLetterCSVDataInfo* last = nullptr;
    // The ids stand in the order of unlocking, so the last match is the newest letter of the
    // series, the one whose options count.
    for (const int id : Letters(player).letter_id())
        if (const auto& letter = Row<PrivateLetterCSVData>(id); letter.SeriesId == reply.SeriesId) last = &letter;
    const auto& options = Need(last, response.PRIVATE_LETTER_NOT_EXSIT).replys();
    Require(std::ranges::count(options, reply.ID, &ReplyOption::opId) > 0, response.SEND_LETTER_IS_ERROR);
    // If a letter follows the reply, the series becomes unread again; if none does, there is
    // nothing new to read. It has to be set before DeliverLetters copies the series into its push.
    series.set_read(reply.WaitReplayId == 0);
    // A reply is a letter of the table itself. If letter 1 offers 2 and 3, choosing 2 unlocks 2
    // and then the letter that 2 leads to.
    DeliverLetters(player, series, reply.ID);
}

// --- The series ------------------------------------------------------------------------------------------------------

void ReadSeries(Player& player, const pb::ReqReadPrivateLetter& request, pb::ResReadPrivateLetter& response) {
    NeedSeries(player, request.serial_id(), response.PRIVATE_LETTER_SERIERS_NOT_EXSIT).set_read(true);
    auto& change = player.Push<pb::S2CNotifyPrivateLetterReadStatusChange>();
    change.set_serial_id(request.serial_id());
    change.set_read(true);
}

void ClaimLetterReward(Player& player, const pb::ReqReceivePrivateLetterReward& request,
                       pb::ResReceivePrivateLetterReward& response) {
    const auto& letter = Row<PrivateLetterCSVData>(request.letter_id(), response.PRIVATE_LETTER_CONF_NOT_EXSIT);
    // A reward can be claimed only while the series exists; deleting the series gives up what is
    // unclaimed.
    NeedSeries(player, letter.SeriesId, response.PRIVATE_LETTER_NOT_EXSIT);
    Require(Holds(Letters(player).letter_id(), letter.ID), response.PRIVATE_LETTER_NOT_EXSIT);
    Require(letter.Reward->has_value(), response.REWARD_NOT_EXSIT);
    // Tests and records in one step, and comes after the other checks so that a refused claim
    // leaves no mark.
    Require(AddOnce(Letters(player).mutable_rewarded(), letter.ID), response.REWARD_IS_RECIEVE);
    GrantAndShow(player, *letter.Reward);
    response.set_letter_id(letter.ID);
}

void ChangeSeriesHead(Player& player, const pb::ReqUpdatePrivateLetterSeriesHead& request,
                      pb::ResUpdatePrivateLetterSeriesHead& response) {
    auto& series = NeedSeries(player, request.series_id(), response.PRIVATE_LETTER_SERIERS_NOT_EXSIT);
    const int unitId = request.unit_id();
    Require(TypeOfSeries(series) == kAnonymousLetters, response.PRIVATE_NICK_NAME_CAN_UPDATE);
    // Zero takes the head away; otherwise the unit must be a card kind with a liking entry or a
    // role that the player has.
    Require(unitId == 0 || FindLiking(player, unitId) || FindRoleOfKind(player, unitId), response.UNIT_NOT_EXSIT);
    series.set_unit_id(unitId);
    response.set_series_id(series.series_id());
    response.set_unit_id(unitId);
}

/// The letters stay unlocked, so that the series doesn't begin again.
void DeleteSeries(Player& player, const pb::ReqDeletePrivateLetterSeries& request,
                  pb::ResDeletePrivateLetterSeries& response) {
    for (const int id : request.series_id()) {
        NeedSeries(player, id, response.PRIVATE_LETTER_NOT_EXSIT);
        Erase(Letters(player).mutable_series(), &pb::MsgPrivateLetterSeries::series_id, id);
        response.add_series_id(id);
    }
}

// --- Tags ------------------------------------------------------------------------------------------------------------

void AddLetterTag(Player& player, const pb::ReqAddPrivateLetterTag& request, pb::ResAddPrivateLetterTag& response) {
    const int type = request.tag_type();
    Require(type == kAnonymousLetters || type == kSignedLetters, response.TAG_TYPE_ERROR);
    Require(!request.tag_name().empty(), response.TAG_NAME_VALID);
    // The limit holds for each type by itself, so a player can have ten tags for anonymous letters
    // and ten for signed ones.
    Require(std::ranges::count(Letters(player).tags(), type, &pb::MsgCustomTag::tag_type) < kMostLetterTags,
            response.MAX_TAG_NUM);
    auto& tag = *Letters(player).add_tags();
    tag.set_tag_id(player.NewUid());
    tag.set_tag_name(request.tag_name());
    tag.set_tag_type(type);
    *response.mutable_tag() = tag;
}

void RenameLetterTag(Player& player, const pb::ReqEditTagName& request, pb::ResEditTagName& response) {
    auto& tag = NeedTag(player, request.tag_id(), response.TAG_NOT_EXSIT);
    Require(!request.tag_name().empty(), response.TAG_NAME_VALID);
    tag.set_tag_name(request.tag_name());
    *response.mutable_tag() = tag;
}

void DeleteLetterTag(Player& player, const pb::ReqDeletePrivateLetterTag& request,
                     pb::ResDeletePrivateLetterTag& response) {
    // Read before the tag is erased, since the client needs the type as well.
    response.set_type(NeedTag(player, request.tag_id(), response.TAG_NOT_EXSIT).tag_type());
    response.set_tag_id(request.tag_id());
    Erase(Letters(player).mutable_tags(), &pb::MsgCustomTag::tag_id, request.tag_id());
    // Series filed under the tag go back to having none, so that no series points to a tag that is
    // gone.
    for (auto& series : *Letters(player).mutable_series())
        if (series.tag_id() == request.tag_id()) series.set_tag_id(0);
}

void FileSeries(Player& player, const pb::ReqUpdatePrivateLetterTag& request, pb::ResUpdatePrivateLetterTag& response) {
    for (const auto& change : request.tag()) {
        auto& series = NeedSeries(player, change.series_id(), response.PRIVATE_LETTER_SERIERS_NOT_EXSIT);
        // Tag 0 takes a series out of its tag. No tag can tell the type then, so the request has
        // to, and it is held to the same check.
        const int type = change.tag_id() == 0 ? change.tag_type()
                                              : NeedTag(player, change.tag_id(), response.TAG_NOT_EXSIT).tag_type();
        Require(type == TypeOfSeries(series), response.TAG_TYPE_ERROR);
        series.set_tag_id(change.tag_id());
    }
    *player.Push<pb::S2CNotifyPrivateLetterSeriesTagChange>().mutable_tag() = request.tag();
}

const Feature kLetters([](Rules& rules) {
    rules.LogIn(DeliverFirstLetters);
    rules.Observe([](Player& player, const Deed& deed) {
        if (deed.type == pb::PLAYER_TO_LEVEL || deed.type == pb::PASS_MISSION) DeliverFirstLetters(player);
    });
    rules.Answer(ReplyToLetter);
    rules.Answer(ReadSeries);
    rules.Answer(ClaimLetterReward);
    rules.Answer(ChangeSeriesHead);
    rules.Answer(DeleteSeries);
    rules.Answer(AddLetterTag);
    rules.Answer(RenameLetterTag);
    rules.Answer(DeleteLetterTag);
    rules.Answer(FileSeries);
});

} // namespace
} // namespace server
