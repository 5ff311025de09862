/*
 * Connects the private letter messages with PrivateLetterManager. Regist binds each push and
 * answer to the method that takes it over, and gives each answer the texts for its refusals. The
 * Send methods fill in a request and change nothing locally; the manager changes when the server's
 * answer or push arrives. For reading, replying and filing under tags, the answer itself carries
 * no change to the manager, which comes by a push instead.
 */
#include "social/model/PrivateLetterDispatcher.h"

#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"

namespace game {
namespace {
const AtStart kJoinPrivateLetter([] { PrivateLetterDispatcher::Join(DispatcherOrder::PrivateLetter); });
} // namespace

// The result numbers count separately for each message, so a text can't be shared by number: 3 is
// error7 for a sent letter but error13 for a reward.
void PrivateLetterDispatcher::Regist() {
    using Letters = PrivateLetterManager;
    Push<pb::S2CNotifyPrivateLetterInit>(&Letters::RecivePrivateLetterInit);
    Push<pb::S2CNotifyAddPrivateLetterSeries>(&Letters::ReciveAddPrivateLetterSeries);
    Push<pb::S2CNotifyAddPrivateLetter>(&Letters::ReciveAddPrivateLetter);
    Push<pb::S2CNotifyPrivateLetterSeriesChange>(&Letters::RecivePrivateLetterSeriesChange);
    Push<pb::S2CNotifyPrivateLetterReadStatusChange>(&Letters::ReceivePrivateLetterReadStatusChange);
    Push<pb::S2CNotifyPrivateLetterSeriesFirstLetterChange>(&Letters::ReceivePrivateLetterSeriesFirstLetterChange);
    // Success has no handler, because the read mark changes through
    // S2CNotifyPrivateLetterReadStatusChange.
    Answer<pb::ResReadPrivateLetter>(ResultTexts{{1, "ui_private_letter_server_error7"}});
    // Success just posts the event. Letters enter the manager through S2CNotifyAddPrivateLetter,
    // so a listener can't count on the next letter being there yet.
    Answer<pb::ResSendPriavateLetter>(Posts(SharedEventMsg::PRIVATELETTER_REPLY_SELECT),
                                      {{1, "ui_private_letter_server_error11"},
                                       {2, "ui_private_letter_server_error12"},
                                       {3, "ui_private_letter_server_error7"},
                                       {4, "ui_private_letter_server_error17"},
                                       {5, "ui_private_letter_server_error18"}});
    Answer<pb::ResReceivePrivateLetterReward>(&Letters::ReceivePrivateLetterReward,
                                              {{1, "ui_private_letter_server_error11"},
                                               {2, "ui_private_letter_server_error12"},
                                               {3, "ui_private_letter_server_error13"},
                                               {4, "ui_private_letter_server_error14"},
                                               {5, "ui_private_letter_server_error15"}});
    Answer<pb::ResUpdatePrivateLetterSeriesHead>(&Letters::ReciveUpdateSeriesHeadId,
                                                 {{1, "ui_private_letter_server_error7"},
                                                  {2, "ui_private_letter_server_error8"},
                                                  {3, "ui_private_letter_server_error9"},
                                                  {4, "ui_private_letter_server_error10"}});
    Answer<pb::ResDeletePrivateLetterSeries>(&Letters::ReceiveDeleteSeries, {{1, "ui_private_letter_server_error11"}});

    Answer<pb::ResAddPrivateLetterTag>(&Letters::ReciveAddPrivateLetterTag, {{1, "ui_private_letter_server_error4"},
                                                                             {2, "ui_private_letter_server_error5"},
                                                                             {3, "ui_private_letter_server_error3"}});
    Answer<pb::ResEditTagName>(&Letters::ReciveEditorTagName,
                               {{1, "ui_private_letter_server_error4"}, {2, "ui_private_letter_server_error2"}});
    Answer<pb::ResDeletePrivateLetterTag>(&Letters::ReciveDeletePrivateLetterTag,
                                          {{1, "ui_private_letter_server_error2"}});
    // Carries texts alone. The new tags of the series come with the push registered below.
    Answer<pb::ResUpdatePrivateLetterTag>({{1, "ui_private_letter_server_error1"},
                                           {2, "ui_private_letter_server_error2"},
                                           {3, "ui_private_letter_server_error3"}});
    Push<pb::S2CNotifyPrivateLetterSeriesTagChange>(&Letters::RecivePrivateLetterChangeTag);
}

// A request that is held back isn't queued. The caller has to ask again after AddLetterData has
// released the letters.
void PrivateLetterDispatcher::SendReadPrivateLetter(int seriesId) {
    // The player has only seen his own reply. The series stays marked until he can see what has come for it.
    if (PrivateLetterManager::Instance().HoldsLetterBack(seriesId)) return;
    Send<pb::ReqReadPrivateLetter>([&](auto& m) { m.set_serial_id(seriesId); });
}

// The series isn't sent; the letter id is all that the request carries.
void PrivateLetterDispatcher::SendPrivateLetter(int letterId) {
    Send<pb::ReqSendPriavateLetter>([&](auto& m) { m.set_letter_id(letterId); });
}

void PrivateLetterDispatcher::SendGetPrivateLetterReward(int letterId) {
    Send<pb::ReqReceivePrivateLetterReward>([&](auto& m) { m.set_letter_id(letterId); });
}

void PrivateLetterDispatcher::SendUpdateSeriesHeadId(int seriesId, int unitId) {
    Send<pb::ReqUpdatePrivateLetterSeriesHead>([&](auto& m) {
        m.set_series_id(seriesId);
        m.set_unit_id(unitId);
    });
}

// One request takes several series. The answer names the deleted ones and the cleared ones
// separately, and ReceiveDeleteSeries treats them differently.
void PrivateLetterDispatcher::SendDeletePrivateSeries(const std::vector<int>& seriesIds) {
    Send<pb::ReqDeletePrivateLetterSeries>(
        [&](auto& m) { m.mutable_series_id()->Add(seriesIds.begin(), seriesIds.end()); });
}

void PrivateLetterDispatcher::SendAddPrivateLetterTag(const std::string& tagName, LetterType type) {
    Send<pb::ReqAddPrivateLetterTag>([&](auto& m) {
        m.set_tag_name(tagName);
        // The enumerator's number goes over the wire: AnonymousLetter is 1 and RealNameLetter is
        // 2. Reordering LetterType would change the kind that is asked for.
        m.set_tag_type(static_cast<int>(type));
    });
}

// The kind isn't part of the request, and ReciveEditorTagName takes over just the name.
void PrivateLetterDispatcher::SendEditorTageName(std::int64_t tagId, const std::string& tagName) {
    Send<pb::ReqEditTagName>([&](auto& m) {
        m.set_tag_id(tagId);
        m.set_tag_name(tagName);
    });
}

// Series filed under the tag need no request of their own, as TagOf shows NoTag once the tag is
// gone.
void PrivateLetterDispatcher::SendDeleteLetterTag(std::int64_t tagId) {
    Send<pb::ReqDeletePrivateLetterTag>([&](auto& m) { m.set_tag_id(tagId); });
}

// The entries are copied into one request, so the caller's vector may go away afterwards.
void PrivateLetterDispatcher::SendPrivateLetterChangeTag(const std::vector<pb::MsgUpdateSeriesTag>& changes) {
    Send<pb::ReqUpdatePrivateLetterTag>([&](auto& m) { m.mutable_tag()->Add(changes.begin(), changes.end()); });
}

} // namespace game
