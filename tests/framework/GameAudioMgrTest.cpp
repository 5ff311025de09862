/*
 * Plays tones through GameAudioMgr and checks which channel sounds, how loud it is and when its
 * completion is called. The fixture puts the clips into the cache of AssetLoadManager and
 * bundleOfSound leads from a name to their bundle. Settings arrive in two ways, as events sent by
 * Post and as stored values of the current player. Time moves with player_, so fades and
 * completions depend on how long a test waits.
 */
#include "GameTest.h"
#include "engine/sound/Tone.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/util/PlayerPreferences.h"

namespace game {
namespace {

class GameAudioMgrTest : public GameTest {
protected:
    /// The table also knows "lost", which the bundle lacks.
    GameAudioMgrTest() {
        // The lengths matter for the waits below: 0.5 seconds for "short", 1 for "long". The two
        // pieces of music last just 0.1, so they can sound longer only by repeating.
        const std::pair<const char*, float> sounds[] = {
            {"short", 0.5f}, {"long", 1}, {"ui_sound_music_login_bg", 0.1f}, {"ui_sound_music_main_bg", 0.1f}};
        for (const auto& [name, seconds] : sounds) {
            const auto clip = std::make_shared<AudioClip>(Tone(seconds));
            clip->SetName(name);
            AssetLoadManager::CacheAsset("sounds.bundle", name, clip);
        }
        // This makes two ways to fail: "unknown" has no bundle, while "lost" has one but no clip
        // in it.
        bundleOfSound.Set([](std::string_view name) { return name == "unknown" ? "" : "sounds.bundle"; });
    }

    // The odd volume of 0.123 turns up in none of the expected values, which shows that the
    // settings decide and not the caller.
    Ref<AudioSource> Play(std::string_view name, soundType type) { return audio_.Play(name, 0.123f, false, type); }
    // Each completion adds its name to ended_, so that one text shows which lines ended, in what
    // order and how often.
    Ref<AudioSource> Speak(std::string name, soundType type = soundType::Cv) {
        return audio_.Play(name, 1, false, type, [this, name] { ended_ += name + " "; }, true);
    }
    static void Post(std::string_view event, AudioValueWithType change) {
        EventManagerEx::Instance().PostNotification(event, change);
    }
    Ref<AudioSource> OnlyChannel() const { return audio_.Owner().Get<AudioSource>(); }

    GameAudioMgr& audio_ = GameAudioMgr::Instance();
    std::string ended_;
};

TEST_F(GameAudioMgrTest, EachChannelFollowsItsSetting) {
    std::vector<Ref<AudioSource>> channels;
    // 4 is left out because it stands for no channel; a later test uses it as a type that can't be
    // played.
    for (const int type : {1, 2, 3, 5, 6}) channels.push_back(Play("long", soundType{type}));
    // Gives -1 for a channel that doesn't play, to tell it from one that plays muted at 0.
    const auto volumes = [&] {
        std::vector<float> all;
        for (const auto& channel : channels) all.push_back(channel->Playing() ? channel->Volume() : -1);
        return all;
    };
    EXPECT_EQ(volumes(), (std::vector<float>{0.15f, 1, 0.6f, 0.8f, 0.8f}));
    Post("GAME_SOUND_CHANGE", {SoundSettingType::CV, 0.7f, true});
    Post("GAME_SOUND_CHANGE", {SoundSettingType::SOUND, 0.3333f, false});
    // 0.6 * 0.3333 is 0.19998 and must come out as exactly 0.2f, so volumes are rounded. The voice
    // setting is muted and silences the two battle channels as well.
    EXPECT_EQ(volumes(), (std::vector<float>{0.15f, 0, 0.2f, 0, 0}));
    Post("GAME_SOUND_CHANGE_SILEBCE", {SoundSettingType::CV, 0.1f, false});
    Post("GAME_SOUND_CHANGE_SILEBCE", {SoundSettingType::GAME, 1, true});
    // This event changes just the muting: the voice returns with the 0.7 from before, not with the
    // 0.1 sent along. The battle channels follow with 0.8 * 0.7 = 0.56.
    EXPECT_EQ(volumes(), (std::vector<float>{0, 0.7f, 0.2f, 0.56f, 0.56f}));

    audio_.AllAudioSourcePause(true);
    EXPECT_EQ(volumes(), std::vector<float>(5, -1));
    audio_.AllAudioSourcePause(false);
    audio_.ClearBattleAudioSource();
    // Clearing destroys the battle sources, so the references to them turn empty.
    EXPECT_FALSE(channels[3] || channels[4]);
    channels = {channels[1], Play("long", soundType::BattleCvAudio)};
    EXPECT_EQ(volumes(), (std::vector<float>{0.7f, 0.56f}));
    audio_.StopAll();
    EXPECT_EQ(volumes(), std::vector<float>(2, -1));
}

TEST_F(GameAudioMgrTest, TheMusicOfASceneReadsWhatThePlayerHasStored) {
    audio_.GameCvValue = 0.25f;
    MiscUtil::SetFloat("SETTING_GAME_MUSIC", 0.5f);
    audio_.PlaySceneMusic(eGameSceneType::Login);
    const auto music = OnlyChannel();
    // The base volume of 0.15 times the stored 0.5.
    EXPECT_EQ(music->Volume(), 0.075f);
    EXPECT_EQ(audio_.GameCvValue, 0.25f);

    audio_.PlaySceneMusic(eGameSceneType::MainCity);
    // This music starts silent and rises for two seconds on the same channel: half of 0.075 after
    // one second, all of it after 2.1.
    EXPECT_EQ(music->Volume(), 0);
    player_.Wait(1);
    EXPECT_NEAR(music->Volume(), 0.0375, 0.002);
    player_.Wait(1.1);
    EXPECT_EQ(music->Volume(), 0.075f);
    EXPECT_TRUE(music->Playing());

    MiscUtil::SetInt("SETTING_GAME_MUSIC_SILEBCE", 1);
    audio_.PlayAssetMusic("sounds.bundle", "long", 1, true);
    EXPECT_EQ(music->Clip()->Name(), "long");
    EXPECT_EQ(music->Volume(), 0);
}

TEST_F(GameAudioMgrTest, WhatAPlayerHasNeverSetIsNotThatOfTheLastOne) {
    Post("GAME_SOUND_CHANGE", {SoundSettingType::GAME, 0, true});
    audio_.PlaySceneMusic(eGameSceneType::Login);
    EXPECT_EQ(OnlyChannel()->Volume(), 0);
    // Player 8 has stored nothing, so the default of 0.15 must return instead of the muting left
    // behind by the player before.
    currentPlayerId.Set([] { return 8; });
    audio_.PlayAssetMusic("sounds.bundle", "long", 1, true);
    EXPECT_EQ(OnlyChannel()->Volume(), 0.15f);
}

TEST_F(GameAudioMgrTest, MusicThatIsMutedWhileItFadesInStaysSilent) {
    audio_.PlaySceneMusic(eGameSceneType::MainCity);
    player_.Wait(0.5);
    // The mute comes a quarter of the way into the fade. The wait runs past its end, where a fade
    // that ignores the setting would have raised the volume again.
    Post("GAME_SOUND_CHANGE_SILEBCE", {SoundSettingType::GAME, 1, true});
    player_.Wait(2);
    EXPECT_EQ(OnlyChannel()->Volume(), 0);
}

TEST_F(GameAudioMgrTest, ALineCompletesAfterItsOwnTimeOnWhateverChannel) {
    for (const auto type : {soundType::Other, soundType::Cv}) {
        Speak("short", type);
        player_.Wait(0.25);
        Speak("long", type);
        // Stopping the sound does not stop the clock of the line: "long" still completes one
        // second after its start, between 0.9 and 1.1. The completion of "short", whose place it
        // took, never comes.
        audio_.StopAll();
        player_.Wait(0.9);
        EXPECT_EQ(ended_, "");
        player_.Wait(0.2);
        EXPECT_EQ(std::exchange(ended_, {}), "long ");
    }
}

TEST_F(GameAudioMgrTest, AnotherSoundCutsALineOffAndCompletesItOnce) {
    const auto voice = Speak("long");
    // A sound on another channel ends the voice and completes it at once. The wait then passes the
    // regular end of the line to show that no second call follows.
    EXPECT_TRUE(Play("short", soundType::Other)->Playing());
    EXPECT_FALSE(voice->Playing());
    EXPECT_EQ(ended_, "long ");
    player_.Wait(1.1);
    EXPECT_EQ(ended_, "long ");
}

TEST_F(GameAudioMgrTest, ACompletionMayStartTheNextLine) {
    // The completion starts a line while the manager is still dealing with the old one, and the
    // new one must not be cleared along with it. Both end after 0.5 + 1 seconds, before the 1.6
    // waited for.
    audio_.Play("short", 1, false, soundType::Cv, [this] { Speak("long"); }, true);
    player_.Wait(1.6);
    EXPECT_EQ(ended_, "long ");
}

TEST_F(GameAudioMgrTest, WhatCannotBePlayedChangesNothingAndCompletesInTheNextFrame) {
    const auto voice = Play("short", soundType::Cv);
    // Lets the short clip run out, so that a channel playing later on could only have been started
    // by one of the failed calls.
    player_.Wait(0.6);
    EXPECT_FALSE(Speak("unknown"));
    EXPECT_FALSE(Speak("lost"));
    EXPECT_FALSE(Speak("long", soundType{4}));
    EXPECT_FALSE(voice->Playing());
    EXPECT_EQ(audio_.GetAudio("lost", 1, true, soundType::Cv), voice);
    // Completions of failed lines are not called from within Play, so a caller has its result
    // before its callback runs. They follow in the next frame, in the order of the calls.
    EXPECT_EQ(ended_, "");
    player_.Frames();
    EXPECT_EQ(ended_, "unknown lost long ");
}

} // namespace
} // namespace game
