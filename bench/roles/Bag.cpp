// A bag of 3,000 items is to open, sorted, within 16 ms of the main thread. All of them are equipment, so that the tab
// on which it opens has to sort them all.
#include <benchmark/benchmark.h>

#include "SampleGame.h"
#include "proto/items.pb.h"
#include "roles/Open.h"
#include "roles/model/BackpackManager.h"
#include "tables/items/Equip.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

void FillBagWithEquipment(int count) {
    const auto rows = EquipCSVData::Instance().mDataInfoList();
    pb::S2CNotifyItemInit init;
    init.set_box_num(count);
    for (int uid = 1; uid <= count; ++uid) {
        auto& item = *init.add_info();
        item.set_uid(uid);
        item.set_def_id(rows[uid * 7 % rows.size()].ID);
        item.set_num(1);
        item.mutable_equip()->set_level(uid % 5);
    }
    BackpackManager::Instance().S2CNotifyItemInit_init(init);
}

/// With 1 the page is made anew each time, as at its first opening in a scene. With 0 it comes from the cache.
void OpenBagOf3000(benchmark::State& state) {
    SampleGame game(SampleGame::kTinyScreen);
    auto& pages = UIManagerEx::Instance();
    FillBagWithEquipment(3000);

    for (auto _ : state) {
        OpenBackpack();
        game.engine.Step(1 / 60.0);

        state.PauseTiming();
        if (!pages.checkTargetUIActive("Page_Backpack")) return state.SkipWithError("the bag doesn't open");
        pages.closeAllUI();
        if (state.range() == 1) pages.removeAllUI();
        game.engine.Step(1 / 60.0);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenBagOf3000)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
