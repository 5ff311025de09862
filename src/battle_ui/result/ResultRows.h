#pragma once
#include "proto/battle.pb.h"
#include "ui/pages/UIBase.h"

/// The stars of the result page, and the lines of its reward panel.
namespace game {

/// The row of stars below the banner. It lights one for each condition that was met, whichever they were.
class Com_BattleStar final : public UIBase {
public:
    /// Pops the stars one after another and then calls `onEnd`. Without any, it stays hidden and calls it at once.
    void Play(Scope& scope, const pb::S2CNotifyBalance& balance, Action onEnd);

private:
    View<Node> Tran_Points{this, "Tran_Points"};
};

/// A condition for a star, with what it has paid if it was met for the first time.
class Com_StarConditionItem final : public UIBase {
public:
    void Refresh(const pb::MsgPassCondition& condition);
    /// Brings the row in from the right.
    Tween SlideIn(float delay);

private:
    View<Node> Tran_Body{this, "Tran_Body"}, Img_Star{this, "Img_Star"};
    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_RewardVal{this, "Txt_RewardVal"};
    View<Image> Img_Reward{this, "Img_Reward"};
};

/// A bonus of the player's talents that applied to this fight.
class Com_BalanceExp final : public UIBase {
public:
    void Refresh(const pb::MsgTalentAddition& addition);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Value{this, "Txt_Value"};
};

/// A figure of a guild fight or of a fight against the world boss, as texts that are localised already.
struct BalanceFigure {
    enum class Trend { None, Up, Down };

    std::string Desc{}, Value{};
    /// Stands between the two: the layer of the world boss.
    std::string Detail{};
    Trend trend = Trend::None;
};

/// The recorded and the present damage, and the ranks at the fort and among the guilds.
std::vector<BalanceFigure> GuildFigures(const pb::MsgGuildBalance& guild, int recordedHurt, int hurt);
/// The best and the present attempt, and the rank.
std::vector<BalanceFigure> WorldBossFigures(const pb::MsgWorldBossBalance& boss);

class Com_BalanceFigure final : public UIBase {
public:
    void Refresh(const BalanceFigure& figure);

private:
    View<Text> Txt_Des{this, "Txt_Des"}, Txt_Detail{this, "Txt_Detail"}, Txt_Value{this, "Txt_Value"};
    View<Node> Img_Up{this, "Img_Up"}, Img_Down{this, "Img_Down"};
};

/// An effect that hides itself when its clip calls AnimEnd.
class BarAnim final : public Component {
public:
    void AnimEnd() { Owner().SetActive(false); }
    static void Describe(Fields& fields) { fields.AddCall<BarAnim>("AnimEnd", &BarAnim::AnimEnd); }
};

} // namespace game
