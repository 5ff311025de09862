#pragma once
#include "net/Dispatcher.h"
#include "social/model/PrivateLetterManager.h"

namespace game {

/// The messages of private letters. A refusal is shown as a toast; a success shows in PrivateLetterManager and its
/// events.
class PrivateLetterDispatcher final : public Dispatcher<PrivateLetterDispatcher> {
public:
    void Regist() override;

    void SendReadPrivateLetter(int seriesId);
    /// Replies with the letter of the chosen option. A success posts PRIVATELETTER_REPLY_SELECT.
    void SendPrivateLetter(int letterId);
    void SendGetPrivateLetterReward(int letterId);
    void SendUpdateSeriesHeadId(int seriesId, int unitId);
    void SendDeletePrivateSeries(const std::vector<int>& seriesIds);

    void SendAddPrivateLetterTag(const std::string& tagName, LetterType type);
    void SendEditorTageName(std::int64_t tagId, const std::string& tagName);
    void SendDeleteLetterTag(std::int64_t tagId);
    /// Files series under tags.
    void SendPrivateLetterChangeTag(const std::vector<pb::MsgUpdateSeriesTag>& changes);
};

} // namespace game
