// Opening a list of 10,000 rows must take the time of opening one of 100. And a frame in which fast scrolling brings
// four rows into view must cost no more than one in which four rows of a list at rest are bound anew: placed
// and filled. Both frames end with the quads that the renderer would get.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/scene/Life.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/assets/AssetLoadManager.h"
#include "ui/lists/ListView.h"
#include "ui/lists/LoopList.h"

namespace game {
namespace {

constexpr Vec2 kWindow{800, 950}, kCell{800, 100};
constexpr int kRows = 10000, kEntering = 4;
constexpr double kFrame = 1 / 60.0;

/// A background, an icon and two texts.
Ref<Node> MakeRow() {
    const auto row = Node::Create("Row");
    row->SetSize(kCell);
    row->Add<Image>();
    Node::Create("Icon", row)->Add<Image>();
    for (const char* name : {"Name", "Score"}) Node::Create(name, row)->Add<Text>()->Owner().SetSize(kCell);
    return row;
}

void FillRow(Node& row, int number) {
    row.Find("Name")->Get<Text>()->SetText(fmt::format("Player {}", number));
    row.Find("Score")->Get<Text>()->SetText(std::to_string(number * 37));
}

Ref<ScrollView> MakeScrollView(Ref<Node> parent) {
    const auto scroll = Node::Create("ListView", parent)->Add<ScrollView>();
    scroll->Owner().SetSize(kWindow);
    const auto mask = Node::Create("mask", scroll->Owner());
    mask->FillParent();
    mask->Add<RectMask>();
    scroll->SetContent(Node::Create("Content", mask));
    scroll->Content()->SetAnchors({0, 1}, {0, 1});
    scroll->Content()->SetPivot({0, 1});
    return scroll;
}

class Loop final : public Component, public ILoopList {
public:
    Ref<Node> Open(int rows) {
        const auto list = MakeScrollView(Owner())->Content()->Add<LoopList>();
        list->Space = {};
        list->Init(this);
        list->Refresh(rows);
        list_ = list;
        return list->Owner();
    }
    Node& RowAt(int index) { return list_->ItemAt(index)->Owner(); }

    Vec2 GetItemBaseSize() override { return kCell; }
    bool AllHaveBaseSize() override { return true; }
    Ref<LoopListItem> LoadItem() override { return MakeRow()->Add<LoopListItem>(); }
    void ReleaseItem(LoopListItem& item) override { Destroy(item.Owner()); }
    void LoadItemData(LoopListItem& item) override { FillRow(item.Owner(), item.Index()); }

private:
    Ref<LoopList> list_;
};

class Grid final : public Component {
public:
    Ref<Node> Open(int rows) {
        list_ = ListView::CreateList({.mMakeFunc = MakeRow,
                                      .mListViewSize = kWindow,
                                      .mItemSize = kCell,
                                      .mDirection = ListView::Direction::Vertical,
                                      .mTotalnum = rows,
                                      .mFreshdataFunc = [](auto& item, int index) { FillRow(item.Owner(), index); },
                                      .mParent = this});
        return list_->GetScrollView()->Content();
    }
    Node& RowAt(int index) { return list_->GetItemByIndex(index)->Owner(); }

private:
    Ref<ListView> list_;
};

struct Client {
    Client() {
        const Life::Patterns patterns;
        AssetLoadManager::CacheAsset("commonui/listview/listview.bundle", "ListView",
                                     std::make_shared<Template>(MakeScrollView({})->Owner()));
    }
    template <class List>
    Ref<List> MakePage() {
        return Node::Create("Page")->Add<Canvas>()->Owner().Add<List>();
    }
    void Frame(Component& page) {
        engine.Step(kFrame);
        benchmark::DoNotOptimize(page.Owner().Get<Canvas>()->KeptQuads());
    }

    Engine engine{{.draw = false}};
};

template <class List>
void OpenList(benchmark::State& state) {
    Client client;
    for (auto _ : state) {
        const auto page = client.MakePage<List>();
        page->Open(static_cast<int>(state.range(0)));
        client.engine.Step(kFrame);
        Destroy(page->Owner());
    }
}
BENCHMARK(OpenList<Loop>)->Arg(100)->Arg(kRows);
BENCHMARK(OpenList<Grid>)->Arg(100)->Arg(kRows);

template <class List>
void ScrollFast(benchmark::State& state) {
    Client client;
    const auto page = client.MakePage<List>();
    const auto content = page->Open(kRows);
    int frame = 0;
    for (auto _ : state) {
        // Not by whole rows: as under a finger, the window holds now ten of them and now eleven.
        frame = (frame + 1) % (kRows / kEntering - 10);
        content->SetAnchoredPosition({0, static_cast<float>(frame * kEntering) * kCell.y + (frame % 2 ? 10 : 60)});
        client.Frame(*page);
    }
}
BENCHMARK(ScrollFast<Loop>);
BENCHMARK(ScrollFast<Grid>);

template <class List>
void BindAtRest(benchmark::State& state) {
    Client client;
    const auto page = client.MakePage<List>();
    // In the middle, where the other rows have texts as long as those that scroll by.
    constexpr int kTop = kRows / 2;
    page->Open(kRows)->SetAnchoredPosition({0, kTop * kCell.y + 10});
    client.engine.Step(kFrame);
    int number = 0;
    for (auto _ : state) {
        for (int index = 0; index < kEntering; ++index) {
            Node& row = page->RowAt(kTop + index);
            row.SetAnchoredPosition(row.AnchoredPosition() + Vec2{number / kEntering % 2 ? -1.f : 1.f, 0});
            FillRow(row, number);
            number = (number + 1) % kRows;
        }
        client.Frame(*page);
    }
}
BENCHMARK(BindAtRest<Loop>);
BENCHMARK(BindAtRest<Grid>);

} // namespace
} // namespace game
