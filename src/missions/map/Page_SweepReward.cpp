#include "missions/map/Page_SweepReward.h"

#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "missions/map/Sweeping.h"
#include "player/model/PlayerDataManager.h"
#include "tables/cards/CardGrowth.h"
#include "tables/system/Player.h"

namespace game {

ENGINE_COMPONENT(Com_SweepCard);
ENGINE_COMPONENT(Page_SweepReward);

namespace {

/// Shows the way to the next level. `totalOf` gives the experience of a row of the table of levels.
void ShowWayToNextLevel(Image& bar, Text& label, const auto& levels, int level, int exp, auto totalOf,
                        const char* atTheTop) {
    const auto *row = levels.Lookup(level), *next = levels.Lookup(level + 1);
    if (!row || !next) {
        bar.SetFill(row ? 1 : 0);
        return label.SetText(row ? atTheTop : "");
    }
    const int gained = ClampedSum(exp, -std::int64_t{totalOf(*row)}), span = totalOf(*next) - totalOf(*row);
    bar.SetFill(span > 0 ? std::clamp(static_cast<float>(gained) / span, 0.f, 1.f) : 1);
    label.SetText(fmt::format("{}/{}", gained, span));
}

} // namespace

void Com_SweepCard::Refresh(const Card& card) {
    Tran_Card->Refresh({pb::RESOURCE_CARD, card.DefId, 1}, {.count = false});
    Txt_Lv->SetText(std::to_string(card.Level));
    const auto totalOf = [rank = card.Config()->Rank](const auto& row) { return CardManager::needExp(row, rank); };
    ShowWayToNextLevel(*Img_Exp, *Txt_Exp, CardLevelExpCSVData::Instance(), card.Level, card.Exp, totalOf, "MAX");
}

void Page_SweepReward::OnCreate() {
    Tap(GO_Finish, [this] { Close(); });
    Tap(GO_Sweep, [this] { SweepAgain(); });
}

void Page_SweepReward::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::SWEEP_MISSION_RETURN, [this](const Event& answer) {
        InitData(answer.Data<pb::ResSweepMission>());
        Fill();
        // The answer comes so fast that the rest of a double tap would sweep again.
        UIManagerEx::Instance().OpenUI("Page_RewardShade");
    });
    // The new levels may come after the answer.
    FillAfter({SharedEventMsg::RefreshPlayerProperty, SharedEventMsg::RefreshPlayerLevelChange});
    WhileOpen().Listen(EventManagerEx::Instance(), SharedEventMsg::MsgGuideCardLevel, [this] { Refill(); });
}

void Page_SweepReward::Fill() {
    ShowPlayerLevel();

    std::vector<CardPtr> cards;
    for (const auto& entry : msg_.card())
        if (auto card = CardManager::Instance().GetCard(entry.uid()); card && card->Config()) cards.push_back(card);
    cards_.Show(cards, [](Com_SweepCard& cell, const CardPtr& card) { cell.Refresh(*card); });

    Resource gains;
    gains.Merge(msg_.reward()).ClearSpecial(pb::SPECIAL_EXP).ClearSpecial(pb::SPECIAL_CARD_EXP);
    items_.Show(gains.ToViewListItem());

    const auto& sweep = PlayerDataManager::Instance().Sweep;
    GO_MaterialFull->SetActive(sweep && sweep->SweepTarget && StillNeeded(*sweep->SweepTarget) <= 0);
    GO_Sweep->SetActive(sweep != nullptr); // a new connection forgets it
}

void Page_SweepReward::ShowPlayerLevel() {
    const auto& player = PlayerDataManager::Instance();
    Txt_Lv->SetText(std::to_string(player.Level));
    ShowWayToNextLevel(
        *Img_Exp, *Txt_Exp, PlayerLevelExpCSVData::Instance(), player.Level, player.GetSpecail(pb::SPECIAL_EXP),
        [](const auto& row) { return row.Exp; }, "Max");
}

void Page_SweepReward::SweepAgain() {
    const auto& player = PlayerDataManager::Instance();
    const auto sweep = player.Sweep;
    if (!sweep) return;
    if (!Guards::Need(player.CheckEnough(sweep->SweepConf.consume), "UI_SWEEP_PHYSCIAL_NOT_ENOUGH")) return Close();
    // The page stays open to show the answer. The page from which the first sweep was started may have closed.
    StartSweep(*sweep, 1);
}

} // namespace game
