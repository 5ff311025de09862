/*
 * Builds the rows of the settings from two constant tables and shows one panel for each of the
 * first two tabs. The rows read and store the preferences themselves, so the page holds no values.
 * Clearing the cache therefore has to fill the rows again and make the volumes heard.
 */
#include "player/profile/Page_Setting.h"

#include "common/model/SystemRequestDispatcher.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"
#include "net/platform/QXBridge.h"
#include "player/model/SettingManager.h"

namespace game {

ENGINE_COMPONENT(Page_Setting);

namespace {

namespace keys = SharedGlobalConstants;

constexpr SoundSetting kSoundSettings[] = {
    {SoundSettingType::GAME, "UI_GAME_MUSIC", keys::SETTING_GAME_MUSIC, keys::SETTING_GAME_MUSIC_SILEBCE,
     keys::SETTING_GAME_MUSIC_OLD},
    {SoundSettingType::SOUND, "UI_GAME_SOUND", keys::SETTING_GAME_SOUND, keys::SETTING_GAME_SOUND_SILEBCE,
     keys::SETTING_GAME_SOUND_OLD},
    {SoundSettingType::CV, "UI_CV_SOUND", keys::SETTING_GAME_CV, keys::SETTING_GAME_CV_SILEBCE,
     keys::SETTING_GAME_CV_OLD},
};

// The first choice, 1, is sent as true and the second, 2, as false.
void SendNewCardLock(int choice) { SystemRequestDispatcher::Instance().ChangeBind(choice == 1); }

// An entry without texts of its own takes the default pair from GameSpecailSetting. An entry
// without send is only stored on the device.
constexpr GameSpecailSetting kGameSettings[] = {
    {.label = "UI_SETTING_SOTRY", .key = keys::SETTING_STORY, .first = "UI_FIRST_COUNT", .second = "UI_REPEAT"},
    {.label = "UI_SETTING_LIVE2D", .key = keys::SETTING_LIVE2D},
    {.label = "UI_SETTING_NEWCARD_LOCK", .key = keys::SETTING_NEW_CARD_LOCKED, .send = SendNewCardLock},
    {.label = "UI_SETTING_SKILL", .key = keys::SETTING_SKILL},
    {.label = "UI_SETTING_GAME_EFFECT", .key = keys::SETTING_GAME_EFFECT},
};

} // namespace

void Page_Setting::OnCreate() {
    // The tabs give an index from 0, so index 2 becomes OTHER, which is 3.
    tabs_.Load([this](int index) { ShowTab(static_cast<SetingBtnType>(index + 1)); });
    Tap(Btn_ClearCache, [this] { ClearCache(); });
    Tap(Btn_Exit, [] { QXBridge::Instance().Exit(); });
    Tap(Btn_LogOut, [] { QXBridge::Instance().LogOut(); });
    Tap(Btn_Service, [] {}); // no platform offers a customer service so far
}

void Page_Setting::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_SETTING_PAGE"});
}

void Page_Setting::ShowTab(SetingBtnType tab) {
    // The last tab has no panel of its own. It points to the buttons, which are always there.
    Img_OtherMark->SetActive(tab == SetingBtnType::OTHER);
    // Leaving here keeps the panel of the tab before in view.
    if (tab == SetingBtnType::OTHER) return;
    sounds_.Parent()->SetActive(tab == SetingBtnType::SOUND);
    options_.Parent()->SetActive(tab == SetingBtnType::GAME);
}

void Page_Setting::Fill() {
    sounds_.Show(kSoundSettings, &Com_SoundSetting::Refresh);
    options_.Show(kGameSettings, &Com_GameSetting::Refresh);
}

// The order matters: Fill reads the preferences, so it must follow the clearing. Filling a row
// only shows its volume, and Announce sends what the slider shows, so it comes last.
void Page_Setting::ClearCache() {
    MiscUtil::ClearLocalData();
    SettingManager::Instance().StoreAutoLock();
    Fill();
    for (int index = 0; index < sounds_.Count(); ++index) sounds_.At(index)->Announce();
}

} // namespace game
