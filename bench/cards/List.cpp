// The list of 1,000 cards is to open, sorted, within 16 ms of the main thread. The page comes from the cache, as it
// does at every opening but the first.
#include <benchmark/benchmark.h>

#include "InstallContent.h"
#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "engine/files/TestFolder.h"
#include "framework/base/AtStart.h"
#include "proto/cards.pb.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "ui/ConnectPages.h"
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
    const TestFolder folder;
    files::SetPackaged({});
    Engine engine({.draw = false});
    ConnectTables();
    ConnectPages();
    InstallContent();
    CsvDataManager::Instance().LoadAll();
    auto& pages = UIManagerEx::Instance();
    pages.Init();
    AtStart::RunAll();
    CardManager::Instance().S2CNotifyCardInit_init(MixedCollection(static_cast<int>(state.range())));

    OpenCardList();
    if (!pages.checkTargetUIActive("Page_CardList")) return state.SkipWithError("the list doesn't open");
    for (auto _ : state) {
        pages.closeUIInRoot("Page_CardList");
        OpenCardList();
        engine.Step(1 / 60.0);
    }
}
BENCHMARK(OpenListOfCards)->Arg(1000)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
