/*
 * Decides which bundles outlive a switch of scenes and which are closed once they were used. Names
 * are compared with fixed tables, letter by letter, or by their beginning for whole groups. The
 * needs of the team and of the current battle are looked up anew when no table has the name.
 * Callers have to pass the full name, with folder and ending.
 */
#include "framework/assets/KeepRules.h"

#include <algorithm>

#include "framework/assets/AssetPreLoadUtil.h"

namespace game::AssetPreLoadUtil {
namespace {

// AssetLoadManager closes these after a load, unless CheckBundleKeep also holds for them.
constexpr std::string_view kDestoryUseEnd[] = {
    "effect/clickeffect.bundle",
    "texture/ui_loading_sprite_1.bundle",
    "texture/ui_loading_sprite_2.bundle",
};

// Matched as whole names, so the blank in "atlas/09_battle/combo -new.bundle" counts, and a wrong
// letter leaves the bundle unkept without an error.
constexpr std::string_view kNotSwitchSceneDestory[] = {
    "kelvor/skeleton.bundle",
    "kelvor/skeleton2.bundle",
    "custom/gaussianblur.bundle",
    "custom/ui/outlineex.bundle",
    "sprites/default.bundle",
    "ui/alpha/additive.bundle",
    "custom/ui/blackblur.bundle",
    "ui/default.bundle",
    "ui/uiadditive.bundle",
    "unlit/transparent.bundle",
    "unlit/geometry/clip.bundle",
    "unlit/billboard.bundle",
    "material/outlineex.bundle",
    "material/ui_default.bundle",
    "material/sprites-default.bundle",
    "material/skeletongraphicdefault.bundle",
    "bgm/ui_sound_music_battle_faild.bundle",
    "bgm/ui_sound_music_battle_successe.bundle",
    "bgm/ui_sound_music_main_bg.bundle",
    "bgm/ui_sound_music_partner_bg.bundle",
    "commonaudio.bundle",
    "scenecommoneff.bundle",
    "uiprefab/battleui.bundle",
    "uiprefab/role.bundle",
    "uiprefab/talent.bundle",
    "uiprefab/maincity.bundle",
    "uiprefab/dormitory.bundle",
    "uiprefab/group.bundle",
    "uiprefab/cardview.bundle",
    "uiprefab/chapter.bundle",
    "uiprefab/playerguide.bundle",
    "uiprefab/dormitorytasktip.bundle",
    "uiprefab/transition.bundle",
    "texture/big/08_sandtable/08_pic_map.bundle",
    "texture/big/banner/mi_banner1.bundle",
    "texture/big/banner/mi_banner2.bundle",
    "atlas/00_common.bundle",
    "atlas/01_main.bundle",
    "atlas/03_formation.bundle",
    "atlas/equip.bundle",
    "atlas/09_battle/ap.bundle",
    "atlas/09_battle/bao-xingxing.bundle",
    "atlas/09_battle/boost-s001.bundle",
    "atlas/09_battle/boost-zt01.bundle",
    "atlas/09_battle/bosst-anniu.bundle",
    "atlas/09_battle/combo -new.bundle",
    "atlas/09_battle/combo -new02.bundle",
    "atlas/09_battle/dzjl01.bundle",
    "atlas/09_battle/dzjl02.bundle",
    "atlas/09_battle/fight 001.bundle",
    "atlas/09_battle/win_enter.bundle",
    "atlas/09_battle/win_loop.bundle",
    "atlas/09_battle/zhouguang.bundle",
    "effect/battlefight/totalhpanim.bundle",
    "scenes/maincity.bundle",
    "scenes/battle_new.bundle",
    "scenes/loading.bundle",
};

/// Kept too, but only loaded when somebody asks.
constexpr std::string_view kKeepOnLoad[] = {
    "bgm/ui_sound_music_dailybattle_bg.bundle",
    "bgm/ui_sound_music_battle_bg.bundle",
    "bgm/ui_sound_music_sushe_bg.bundle",
    "uiprefab/task.bundle",
    "uiprefab/dungeon.bundle",
};

// Beginnings of names. "texture/loading/ui_loading_sprite_3.bundle" is kept by the third one,
// while "texture/ui_loading_sprite_1.bundle" is not, as its folder differs. An empty text here
// would keep every bundle.
constexpr std::string_view kKeepOnLoadGroup[] = {
    "bgm/ui_sound_music_battle_", "commonui/", "texture/loading/ui_loading_sprite_", "texture/advert/ui_pic_",
    "texture/big/15_hurdle_pic/",
};

bool IsAmong(std::span<const std::string_view> names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

} // namespace

// Hands out the first table alone. The view stays valid, as the table lives as long as the
// program.
std::span<const std::string_view> NotSwitchSceneDestory() { return kNotSwitchSceneDestory; }

bool CheckBundleKeep(std::string_view bundle) {
    // The answer can change between calls, as battle bundles come and go. The two tables come
    // first and spare the other questions for names found there.
    return IsAmong(kNotSwitchSceneDestory, bundle) || IsAmong(kKeepOnLoad, bundle) || teamNeedsBundle(bundle) ||
           DynamicAssetPreLoadUtil::Check(bundle) || CheckKeepGroup(bundle);
}

bool CheckKeepGroup(std::string_view bundle) {
    return std::ranges::any_of(kKeepOnLoadGroup, [&](std::string_view start) { return bundle.starts_with(start); });
}

// Says nothing of being kept; CloseIfUsedOnce asks for both.
bool CheckDestoryUseEnd(std::string_view bundle) { return IsAmong(kDestoryUseEnd, bundle); }

} // namespace game::AssetPreLoadUtil
