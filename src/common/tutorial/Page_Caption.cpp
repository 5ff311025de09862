/*
 * Plays a movie, starts each subtitle when the movie reaches its time, and sends the request for
 * the first fight at the end. A countdown brings the skip button, which jumps to the end of a
 * playing movie, so that both ways lead through the finished event to OnFight. The button returns
 * there after a delay and then sends the request again, as the movie no longer plays.
 */
#include "common/tutorial/Page_Caption.h"

#include "battle/record/BattleCaches.h"
#include "missions/model/MissionDispatchers.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "tables/system/Tutorial.h"

namespace game {
namespace {

constexpr int kOpeningTeam = 1, kOpeningMission = 10010001, kNoAssist = -1;
constexpr float kSecondsUntilRetry = 5;

} // namespace

ENGINE_COMPONENT(Page_Caption);

void CaptionShow::Start(Ref<Text> caption, const CaptionCSVDataInfo& row) {
    Stop();
    const Ref<Graphic> text = caption;
    caption->SetText(row.Content);
    text->SetAlpha(0);
    // EnterTime serves both fades: with 0.5 and a DuringTime of 2 the subtitle takes 3 in all.
    shown_.Own(Sequence()
                   .Append(FadeTo(text, 1, row.EnterTime).Ease(Ease::Linear))
                   .Interval(row.DuringTime)
                   .Append(FadeTo(text, 0, row.EnterTime).Ease(Ease::Linear)));
    shown_.AtEnd([caption] {
        if (caption) caption->SetText("");
    });
}

void Page_Caption::Play(std::string_view file) {
    skipped_ = false;
    next_ = 0;
    videoPlayer->Play(file);
    // A table value of 6 counts from 5 down to 1 and then shows the button. With 1 or less it is
    // there at once.
    ShowCountdown(*DiscreteCSVData::Instance().CAPTION_SKIP_TIME - 1);
}

void Page_Caption::OnFrame() {
    const auto& rows = CaptionCSVData::Instance().mDataInfoList();
    const auto player = videoPlayer->MediaPlayer();
    if (skipped_ || !player->Playing() || next_ >= rows.size()) return;
    // The player counts in milliseconds, so a Time of 2.5 waits for 2500. Only the next row is
    // looked at, so the rows must be in order of time.
    if (static_cast<float>(player->CurrentTime()) >= rows[next_].Time * 1000) subtitle_.Start(caption, rows[next_++]);
}

void Page_Caption::OnCreate() {
    WhileAlive().Listen(videoPlayer->MediaPlayer()->finished, [this] { OnFight(); });
    Tap(skip, [this] { OnClickSkip(); });
}

void Page_Caption::OnCloseUI() {
    UIBase::OnCloseUI();
    countdown_.End();
    subtitle_.Stop();
    videoPlayer->MediaPlayer()->Stop();
}

void Page_Caption::ShowCountdown(int secondsLeft) {
    // Ends the timer before, so that only one countdown runs.
    countdown_.End();
    time->Owner().SetActive(secondsLeft > 0);
    skip->SetActive(secondsLeft <= 0);
    if (secondsLeft <= 0) return;
    time->SetText(fmt::format("({}S {})", secondsLeft, LocalizationManager::GetLocalString("TALKROOT_PASSS")));
    countdown_.After(1, [this, secondsLeft] { ShowCountdown(secondsLeft - 1); });
}

void Page_Caption::OnClickSkip() {
    skipped_ = true;
    const auto player = videoPlayer->MediaPlayer();
    player->Playing() ? player->Seek(player->Duration()) : OnFight();
}

void Page_Caption::OnFight() {
    subtitle_.Stop();
    countdown_.End();
    time->Owner().SetActive(false);
    skip->SetActive(false);
    // When the request is lost or refused, the button comes back and asks again.
    countdown_.After(kSecondsUntilRetry, [this] { skip->SetActive(true); });
    // The result page reads here what was fought. The team page, which notes it for all other fights, isn't shown.
    auto& fight = BattleGlobalCacheManager::Instance();
    fight.DungeonType = pb::DUNGEON_SANDTABLE;
    fight.MissionId = kOpeningMission;
    SandTableDataDispatcher::Instance().SendEnterFightSandTable(kOpeningTeam, kOpeningMission, kNoAssist, kNoAssist);
}

} // namespace game
