#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Where a total of experience stands within its level.
struct LevelStand {
    int level = 0, totalExp = 0;
    /// The totals at which this level and the next begin. The top level has no next one.
    int levelBegins = 0;
    std::optional<int> nextBegins;

    int Gathered() const { return totalExp - levelBegins; }
    int Span() const { return nextBegins ? *nextBegins - levelBegins : 0; }
    /// 1 at the top level.
    float Fraction() const;
};

/// A level and a bar of experience that run from what they were before the fight to what they are now. The widgets are
/// those of the piece `ExpGain`.
class ExpGain {
public:
    /// `levelPrefix` is written before the number of the level.
    ExpGain(UIBase* owner, std::string levelPrefix);

    /// `capped` is for a card that takes no more experience until it breaks through. `leveledUp` is called when the
    /// level has been counted up, and may be empty.
    void Play(Scope& scope, const LevelStand& before, const LevelStand& now, bool capped, Action leveledUp = {});

private:
    void ShowLevel(int level);
    void RunBar(Scope& scope, const LevelStand& before, const LevelStand& now, bool capped);

    std::string levelPrefix_;
    View<Text> Txt_Lv, Txt_Curr, Txt_Total, Txt_Max, Txt_AddLv, Txt_AddExp;
    View<FadeGroup> Tran_Exp;
    View<Slider> Sli_Exp;
};

/// The player's row of the result page.
class Com_BalancePlayer final : public UIBase {
public:
    /// Opens the level-up page if the player has not seen the new level yet.
    void Play(Scope& scope);

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    ExpGain gain_{this, ""};
};

/// The tile of a card that has fought.
class Com_BalanceCard final : public UIBase {
public:
    /// Whether the card is owned, and was so before the fight.
    static bool CanShow(std::int64_t cardUid);
    void Play(Scope& scope, std::int64_t cardUid);

private:
    View<SkeletonGraphic> SkeG_Card{this, "SkeG_Card"};
    View<Text> Txt_Name{this, "Txt_Name"};
    ExpGain gain_{this, "Lv."};
};

} // namespace game
