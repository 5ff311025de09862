// A new line is to cost the same in an open chat of 300 lines as in one of 10.
#include <benchmark/benchmark.h>

#include "SampleGame.h"
#include "social/friends/Page_ChatSystem.h"
#include "social/model/LocalChatManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

void NewChatLine(benchmark::State& state) {
    SampleGame game;
    auto& pages = UIManagerEx::Instance();

    pb::S2CNotifyLocalChatContent line;
    line.set_content("The ferry was late again, so I counted the lanterns on the pier.");
    line.mutable_sender()->set_player_id(7);
    line.mutable_sender()->set_name("Marigold");
    for (auto _ : state) {
        state.PauseTiming();
        pages.TryCloseUIInRoot<Page_ChatSystem>();
        LocalChatManager::Instance().Clear();
        for (int count = 0; count < state.range(); ++count) LocalChatManager::Instance().ReceiveChatContent(line);
        pages.OpenUI<Page_ChatSystem>({}, /*check=*/false);
        // The first line after the opening may have to make a row.
        LocalChatManager::Instance().ReceiveChatContent(line);
        game.engine.Step(1 / 60.0);
        if (!pages.checkTargetUIActive<Page_ChatSystem>()) return state.SkipWithError("the chat doesn't open");
        state.ResumeTiming();

        LocalChatManager::Instance().ReceiveChatContent(line);
        game.engine.Step(1 / 60.0);
    }
}
BENCHMARK(NewChatLine)->Arg(10)->Arg(300)->Iterations(100)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
