#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Text.h"
#include "startup/minigame/UBGGUnit.h"
#include "startup/update/UpdateResTool.h"

namespace game {

/// A kind of figure, with the box in which it is hit.
struct TemplateCfg {
    std::shared_ptr<const Template> pattern;
    float width = 1, height = 2;

    void Members(auto&& member) { member("template", pattern), member("width", width), member("height", height); }
};

struct MonTemplateCfg : TemplateCfg {
    /// The name of the skin. An empty one leaves the figure as its template has it.
    std::string skinName;
    bool hasWalk = false;

    void Members(auto&& member) {
        TemplateCfg::Members(member);
        member("skinName", skinName), member("hasWalk", hasWalk);
    }
};

/// Says how many seconds lie between two figures from this combo on.
struct RefCDCfg {
    int combo = 0;
    float cd = 1;

    void Members(auto&& member) { member("combo", combo), member("cd", cd); }
};

/// Passes the time of a long download: figures cross the screen, and taps knock them down. The longer a run of kills,
/// the sooner the next one comes. It keeps no results.
class UpdateBGGame final : public Component, public IUpdateBGGame {
public:
    // The sounds of the game. A sound without the name of a bundle is left out.
    std::string BGMAssetBundleName = "bgm/ui_sound_music_login_bg.bundle", BGMAssetName = "ui_sound_music_login_bg";
    std::string AudioClickAssetBundleName = "commonaudio.bundle", AudioClickAssetName = "ui_sound_effect_player_attack";

    std::vector<TemplateCfg> CardTemplateCfgList;
    std::vector<MonTemplateCfg> MonsterTemplateCfgList;
    std::vector<RefTypeCfg> RefTypeCfgList;
    /// Sorted by rising combo. The first entry holds from the beginning, whatever combo it names.
    std::vector<RefCDCfg> RefCDCfgList;
    /// The heights at which figures walk.
    std::vector<float> PosYList;
    /// Seconds until the first figure, without a kill until the combo is lost, and for a fallen figure to fade.
    float FirstRefTime = 3, MaxComboTime = 10, DeadRemoveTime = 0.35f;
    int MaxCombo = 50, MaxUnitNum = 8;
    float MinSpeed = 1, MaxSpeed = 10;

    int Score() const { return score_; }
    int Combo() const { return combo_; }
    /// The nearest first.
    const std::vector<UBGGUnit>& Units() const { return units_; }

    void CheckTouchable(bool touchable) override { surface_->SetActive(touchable); }

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    void Spawn(float seconds);
    void AddAnyUnit();
    Ref<Node> AddUnit(const TemplateCfg& kind, bool walks);
    void UpdateUnits(float seconds);
    void Tap(Vec2 screen);
    void AddScore(int score);
    void SetCombo(int combo);
    template <class T>
    T AnyOf(const std::vector<T>& list);

    Ref<Camera> camera_;
    Ref<Node> unitRoot_, scoreDisplay_, eventSystem_, surface_;
    Ref<Text> scoreText_;
    std::shared_ptr<const Template> hitEffect_;

    /// The mini-game has random numbers of its own, so that the chance of the game is left alone.
    Random random_;
    std::vector<UBGGUnit> units_;
    int score_ = 0, combo_ = 0;
    /// The seconds between two figures, and until the next one. There is no pause before the first kill, so the screen
    /// fills at once.
    float interval_ = 0, untilNext_ = 0;
    /// The time in real seconds at which the game began.
    double startTime_ = 0;
    std::optional<double> lastComboTime_;
};

} // namespace game
