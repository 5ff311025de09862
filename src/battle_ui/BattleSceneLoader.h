#pragma once
#include <vector>

#include "startup/scenes/SceneLoader.h"

namespace game {

struct CardSkinCSVDataInfo;

/// Brings up the fight that the blackboard holds, and tears it down when the next switch begins.
class BattleSceneLoader final : public SceneLoader {
public:
    BattleSceneLoader() : SceneLoader(eGameSceneType::Battle, "scenes/battle_new.bundle", "Battle_new") {}

    void Init() override;
    void OnAllSceneLoaded() override;
    void Release() override;

    // Each adds to the preload list, and skips what the tables lack.
    /// The cards that this step and those after it lend.
    static void PreLoadGuide(int guideId);
    static void PreLoadGuideOperation(const std::vector<std::vector<int>>& operations);
    /// The model of a skin with its voices and its still picture.
    static void PreLoadModel(const CardSkinCSVDataInfo* skin);
    /// A card in the skin that the player has chosen, with the effects of its skills.
    static void PreLoadCard(int cardId);
    static void PreLoadSkill(int skill, int lv);
    static void PreLoadBattleEffect(int effect);
    static void PreLoadBattleEffect(const std::vector<int>& effects);

private:
    // As AddBundle, but for cells of tables, which may name nothing.
    static void AddAsset(const std::string& bundle, const std::string& asset, PreloadKind kind = PreloadKind::NONE);
    static void AddWhole(const std::string& bundle, PreloadKind kind = PreloadKind::NONE);
    static void AddVoices(const std::string& model);

    /// The next switch leads to another fight, which is on the blackboard already.
    bool followed_ = false;
};

} // namespace game
