/*
 * Turns the server's result messages into stars and lines of text. Com_BattleStar and
 * Com_StarConditionItem both read pass conditions, the one to count them and the other to describe
 * a single one. Guild and world boss results take two steps: GuildFigures or WorldBossFigures
 * makes finished texts, and Com_BalanceFigure draws them without knowing where they came from.
 * Timed effects run in the caller's Scope or are returned to the caller as a Tween.
 */
#include "battle_ui/result/ResultRows.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/RankRow.h"
#include "tables/system/Property.h"
#include "tables/system/SelfType.h"

namespace game {
namespace {

// kStarSeconds is both the time a star takes to shrink and the gap between two stars, so each star
// starts just as the burst of the one before it goes off.
constexpr float kStarSeconds = 0.2f, kConditionSlide = 1097;
/// How the server tells the change of a rank.
constexpr int kRankRose = 1, kRankStayed = 2, kRankFell = 3;

// The star appears too large, shrinks below its final size and settles at 0.9. The burst waits
// until the star is smallest, then grows and fades at once over 0.4 seconds.
void PopStar(Scope& scope, Ref<Node> point) {
    const auto star = point->Find("Img_Star"), burst = point->Find("Img_Burst");
    star->SetActive(true);
    star->SetLocalScale(1.2f);
    scope.Own(Sequence().Append(ScaleTo(star, 0.7f, kStarSeconds)).Append(ScaleTo(star, 0.9f, 0.1f)));
    scope.After(kStarSeconds, [&scope, burst] {
        burst->SetLocalScale(0.4f);
        burst->Get<Image>()->SetAlpha(1);
        scope.Own(ScaleTo(burst, 1.4f, 0.4f).Ease(Ease::OutQuad));
        scope.Own(FadeTo(burst, 0, 0.4f).Ease(Ease::InQuad));
    });
}

} // namespace

void Com_BattleStar::Play(Scope& scope, const pb::S2CNotifyBalance& balance, Action onEnd) {
    const auto met = std::ranges::count_if(balance.pass_condition(), &pb::MsgPassCondition::complete);
    // The limit keeps the count within the points that exist: 4 conditions met on a row of 3
    // points light 3.
    const int lit = std::min(static_cast<int>(met), Tran_Points->ChildCount());
    Active(lit > 0);
    if (lit == 0) return onEnd();

    for (int index = 0; index < Tran_Points->ChildCount(); ++index) {
        const auto point = Tran_Points->Child(index);
        // Points without a condition are hidden. The star and the burst of each point are reset as
        // well, since an earlier call may have left them showing.
        point->SetActive(index < balance.pass_condition_size());
        point->Find("Img_Star")->SetActive(false);
        point->Find("Img_Burst")->Get<Image>()->SetAlpha(0);
        if (index < lit) scope.After(kStarSeconds * index, [&scope, point] { PopStar(scope, point); });
    }
    // With 3 stars lit they start at 0, 0.2 and 0.4 seconds, and `onEnd` comes at 0.6. The last
    // burst only begins then, so it overlaps with whatever `onEnd` starts.
    scope.After(kStarSeconds * lit, std::move(onEnd));
}
ENGINE_COMPONENT(Com_BattleStar);

void Com_StarConditionItem::Refresh(const pb::MsgPassCondition& condition) {
    // An unknown condition gives an empty text, but its star and its reward are still shown.
    const auto* row = SandTableStarConditionCSVData::Instance().getInfoByID(condition.id());
    Txt_Desc->SetText(row ? std::string(row->Desc) : "");
    Img_Star->SetActive(condition.complete());

    const Resource reward = Resource::Parse(condition.reward());
    // The payment appears only for a first completion, and only if it is a special resource with a
    // row in the currency table. In any other case the picture and the amount are both hidden.
    const auto* paid = condition.first() ? reward.FindOne(pb::RESOURCE_SPECIAL) : nullptr;
    const auto* currency = paid ? SelfTypeCSVData::Instance().OfSpecial(paid->ItemId) : nullptr;
    Util::SetActive(Img_Reward, currency != nullptr);
    Util::SetActive(Txt_RewardVal, currency != nullptr);
    if (!currency) return;
    ShowSprite(Img_Reward, currency->ImgBundle, currency->Img);
    Txt_RewardVal->SetText(fmt::format("+{}", paid->Num));
}

// The body is moved aside at once, not after the delay, so the row stays out of its place while it
// waits. Only the body moves, and the position of the row itself is untouched.
Tween Com_StarConditionItem::SlideIn(float delay) {
    Tran_Body->SetAnchoredPosition({kConditionSlide, 0});
    return MoveAnchoredXTo(Tran_Body, 0, 0.2f).Delay(delay);
}
ENGINE_COMPONENT(Com_StarConditionItem);

void Com_BalanceExp::Refresh(const pb::MsgTalentAddition& addition) {
    Txt_Name->SetText(PropertyCSVData::Instance().NameOf(addition.pro()));
    // The value comes in ten-thousandths: 1250 becomes 0.125, which is 12.5 percent.
    Txt_Value->SetText(MiscUtil::ToPercent(addition.val() / 10000.0, 1));
}
ENGINE_COMPONENT(Com_BalanceExp);

std::vector<BalanceFigure> GuildFigures(const pb::MsgGuildBalance& guild, int recordedHurt, int hurt) {
    using LocalizationManager::GetLocalString;
    const auto rank = [](std::string desc, int index, int status) {
        using enum BalanceFigure::Trend;
        // Any status other than stayed or rose is drawn as a fall.
        const auto trend = status == kRankStayed ? None : status == kRankRose ? Up : Down;
        return BalanceFigure{.Desc = std::move(desc), .Value = std::to_string(PlaceOf(index)), .trend = trend};
    };
    return {{GetLocalString("UI_BALANCE_GUILD_HISTORE_HURT"), std::to_string(recordedHurt)},
            {GetLocalString("UI_BALANCE_GUILD_CURR_HURT"), std::to_string(hurt)},
            rank(GetLocalString("UI_BALANCE_GUILD_RANK1"), guild.fort_rank(), guild.fork_status()),
            rank(GetLocalString("UI_BALANCE_GUILD_RANK2"), guild.guild_rank(), guild.guild_status())};
}

std::vector<BalanceFigure> WorldBossFigures(const pb::MsgWorldBossBalance& boss) {
    using LocalizationManager::GetFormatLocalString, LocalizationManager::GetLocalString;
    // One flag, boss.pass(), decides the unit for the past and the present attempt alike: turns
    // once the boss is beaten, damage before that. The two values can thus be compared.
    const auto attempt = [&](std::string desc, const pb::MsgWorldBossItem& item) {
        return BalanceFigure{std::move(desc),
                             boss.pass() ? GetFormatLocalString("WORLD_BOSS_TURN", item.turn())
                                         : GetFormatLocalString("WORLD_BOSS_HURT", item.hurt()),
                             GetFormatLocalString("WORLD_BOSS_LAYER", item.layer())};
    };
    // A negative rank means that the player has none, and it must not reach PlaceOf.
    const bool ranked = boss.rank() >= 0;
    BalanceFigure rank{GetLocalString("WORLD_BOSS_RANK"),
                       ranked ? std::to_string(PlaceOf(boss.rank())) : GetLocalString("WORLD_BOSS_NOT_RANK")};
    if (ranked && boss.rank_status() == kRankRose) rank.trend = BalanceFigure::Trend::Up;
    // A fall is shown even without a rank, as for a player who has dropped out of the ranking,
    // whereas a rise needs a place to stand beside.
    if (boss.rank_status() == kRankFell) rank.trend = BalanceFigure::Trend::Down;
    return {attempt(GetLocalString("UI_BALANCE_GUILD_HISTORE_HURT"), boss.history()),
            attempt(GetLocalString("UI_BALANCE_GUILD_CURR_HURT"), boss.now()), rank};
}

// Both arrows follow from the one trend, so they never show together, and None hides both.
void Com_BalanceFigure::Refresh(const BalanceFigure& figure) {
    Txt_Des->SetText(figure.Desc);
    Txt_Detail->SetText(figure.Detail);
    Txt_Value->SetText(figure.Value);
    Img_Up->SetActive(figure.trend == BalanceFigure::Trend::Up);
    Img_Down->SetActive(figure.trend == BalanceFigure::Trend::Down);
}
ENGINE_COMPONENT(Com_BalanceFigure);

ENGINE_COMPONENT(BarAnim);

} // namespace game
