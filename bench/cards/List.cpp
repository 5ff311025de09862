// The list of 1,000 cards is to open, sorted, within 16 ms of the main thread. The page comes from the cache, as it
// does at every opening but the first.
#include <benchmark/benchmark.h>

#include "SampleGame.h"
#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "proto/cards.pb.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

pb::S2CNotifyCardInit MixedCollection(int count) {
    const auto& rows = CardCSVData::Instance().GetNomalCard();
    pb::S2CNotifyCardInit init;
    for (int uid = 1; uid <= count; ++uid) {
        auto& card = *init.add_card();
        card.set_uid(uid);
        card.set_def_id(rows[uid % rows.size()]->TmplID);
        card.set_level(1 + uid / 7 % Card::GetMax());
    }
    return init;
}

void OpenListOfCards(benchmark::State& state) {
    SampleGame game;
    auto& pages = UIManagerEx::Instance();
    CardManager::Instance().S2CNotifyCardInit_init(MixedCollection(static_cast<int>(state.range())));

    OpenCardList();
    if (!pages.checkTargetUIActive("Page_CardList")) return state.SkipWithError("the list doesn't open");
    for (auto _ : state) {
        pages.closeUIInRoot("Page_CardList");
        OpenCardList();
        game.engine.Step(1 / 60.0);
    }
}
BENCHMARK(OpenListOfCards)->Arg(1000)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
