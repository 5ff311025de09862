/*
 * Lets the player browse layers and mazes and decides where the team button leads. Taps on either
 * go to Show, which sets the maze and the layer together and then calls Fill, so both lists and
 * the details are drawn from one state. Rows come from MarzeCSVData and progress from
 * MarzeManager; a maze counts as open when the manager has a MarzeInfo for it. onTeam leads to the
 * map of a running exploration or to the page that forms the teams.
 */
#include "maze/entrance/Page_MarzeInfo.h"

#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "maze/boxes/MazeItems.h"
#include "maze/entrance/Page_MarzeGroup.h"
#include "maze/model/MazeRules.h"
#include "shop/Open.h"
#include "ui/kit/LoadInto.h"

namespace game {

namespace {

constexpr int kMazeStore = 3;

/// Returns null while the whole layer is locked.
const MarzeCSVDataInfo* FirstOpenMazeOf(int layerId) {
    // The first open maze in the order of the table wins, even if later ones are open too.
    for (const auto* maze : MarzeCSVData::Instance().GetMarzeInfosByLayerId(layerId))
        if (MarzeManager::Instance().GetMarzeInfo(maze->ID)) return maze;
    return nullptr;
}

/// The maze that is being explored, else the furthest that is open, else null.
const MarzeCSVDataInfo* DefaultMaze() {
    if (const auto* explored = ExploredMaze()) return explored;
    const MarzeInfo* furthest = MarzeManager::Instance().GetMaxMarzeInfo();
    return furthest ? MarzeCSVData::Instance().Lookup(furthest->MarzeId) : nullptr;
}

/// The explorations that count for a maze.
struct MazeRuns {
    int left, perRefill;
    std::int64_t nextRefill;
};

MazeRuns RunsOf(const MarzeCSVDataInfo& maze) {
    const auto& mazes = MarzeManager::Instance();
    const auto& constants = DiscreteCSVData::Instance();
    // Mazes of one kind share one count: those of this type draw on LeftCount, all others on
    // LimitCount, and each count has its own time of refill.
    if (maze.Type == pb::MARZE_TYPE_REST)
        return {mazes.LeftCount, *constants.MARZE_EXPLORE_RESET_COUNT, mazes.NextFlushTime};
    return {mazes.LimitCount, *constants.MARZE_ONE_RESET_COUNT, mazes.LimitNextTime};
}

} // namespace

ENGINE_COMPONENT(Com_MarzeLayer);
ENGINE_COMPONENT(Com_MarzeInfo);
ENGINE_COMPONENT(Page_MarzeInfo);

void Com_MarzeLayer::Fresh(const MarzeCSVDataInfo& first, bool selected) {
    // The lock depends on all mazes of the layer, while the type is taken from the first one and
    // stands for the whole layer.
    const bool locked = !FirstOpenMazeOf(first.Layer), resets = first.Type == pb::MARZE_TYPE_REST;
    Img_Select->SetActive(selected);
    Img_Lock->SetActive(locked);
    GO_Boss->SetActive(resets);

    const Color color = MiscUtil::ParseHexToColor(selected ? "FFFFFF" : locked ? "868688" : "8C96C7");
    Txt_Name->SetText(first.LayerName);
    Txt_Name->SetColor(color);
    // Characters are counted, not bytes: a name of four Chinese characters takes 12 bytes in UTF-8
    // but counts as 4, and so is short.
    const bool isShort = utf8::Count(std::string(first.LayerName)) < 5;
    // A short selected name gets 46, a long selected one or a locked one 32, and the rest 36. The
    // selection is asked first, so a layer that is both selected and locked with a short name gets
    // 46.
    ShrinkToFit(*Txt_Name, selected && isShort ? 46 : selected || locked ? 32 : 36);

    Txt_Second->Owner().SetActive(resets && !locked);
    Txt_Second->SetColor(color);
    // Once no run is left, the time until the refill takes the place of the count.
    if (const MazeRuns runs = RunsOf(first); runs.left < 1)
        LocalizationManager::SetFormatTextDesc(Txt_Second, "UI_ACTIVITY_LIST_RESET_COUNT_DOUWN",
                                               MiscUtil::timeLeft(runs.nextRefill));
    else
        LocalizationManager::SetFormatTextDesc(Txt_Second, "MARZE_TYPE_ONECE_COUNT", runs.left, 1);
}

void Com_MarzeInfo::Refresh(const MarzeCSVDataInfo& maze, bool selected) {
    const MarzeInfo* info = MarzeManager::Instance().GetMarzeInfo(maze.ID);
    const float best = info ? ExploredShare(maze, info->CompleteMaxBox) : 0;
    // Rows are compared by address, so this relies on `maze` being the table's own row and not a
    // copy.
    const bool explored = info && ExploredMaze() == &maze;
    ShowSprite(Img_MarzeBg, kMazeAtlas, !info ? "11_ui_bg3" : selected ? "11_ui_bg1" : "11_ui_bg2");
    Txt_MarzeType->SetText(maze.DifficultyName);
    Txt_MarzeType->SetColor(MiscUtil::ParseHexToColor(!info ? "808080" : selected ? "7585D6" : "858FC3"));
    Txt_Explored->SetActive(explored);
    // A share of 1 means fully explored. The mark gives way while the maze is being explored
    // again, so it never stands beside Txt_Explored.
    Img_Clear->SetActive(best >= 1 && !explored);
    Img_Lock->SetActive(!info);

    Txt_MaxComplete->Owner().SetActive(info != nullptr);
    Txt_CurComplete->Owner().SetActive(info != nullptr);
    Txt_MaxComplete->SetColor(MiscUtil::ParseHexToColor(selected ? "7E86B1" : "8D99B8"));
    LocalizationManager::SetFormatTextDesc(Txt_MaxComplete, "marze_info_max_explore", MiscUtil::ToPercent(best, 0));
    LocalizationManager::SetFormatTextDesc(Txt_CurComplete, "marze_info_current_explore",
                                           MiscUtil::ToPercent(CurrentShare(maze), 0));
}

void Page_MarzeInfo::OnCreate() {
    layers_.Bind([this](Com_MarzeLayer& row, Maze first, int index) { row.Fresh(*first, layers_.IsSelected(index)); });
    layers_.OnTap([this](Maze first) { OnLayerTapped(first->Layer); }, {});
    Tap(Tran_marzeshop, [] { OpenStore(kMazeStore); });
    Tap(Tran_marzebag, [] { Page_MarzeBackpack::Open(true); });
    Tap(Tran_SelectTeam, [this] { onTeam(); });
}

void Page_MarzeInfo::BeginVisit() {
    const Maze maze = DefaultMaze();
    // If no maze is explored or open, layer 1 is shown with nothing selected, and Fill hides the
    // details.
    Show(maze ? maze->Layer : 1, maze);
    // This has to follow Show, whose Fill hands the rows to the list; only then does the selected
    // layer have an index.
    layers_.ScrollTo(layers_.SelectedIndex().value_or(0));
}

void Page_MarzeInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Marze_Page"});
}

void Page_MarzeInfo::Fill() {
    std::vector<Maze> firsts;
    // front() requires that each layer in the dictionary has at least one maze.
    for (const auto& [layerId, mazes] : MarzeCSVData::Instance().LayerId2CsvInfoDic()) firsts.push_back(mazes.front());
    // Layer is the key of the rows, so Select() and Selected() deal in ids of layers, while
    // IsSelected() and ScrollTo() take indexes.
    layers_.Show(std::move(firsts), &MarzeCSVDataInfo::Layer);

    const int layerId = static_cast<int>(layers_.Selected().value_or(0));
    const auto mazes = MarzeCSVData::Instance().GetMarzeInfosByLayerId(layerId);
    if (mazes.empty()) log::Error("Marze Config Error,Not Find MarzeInfos By LayerId:{}", layerId);
    marzes_.Show(
        mazes, [this](Com_MarzeInfo& card, Maze row) { card.Refresh(*row, row == curSelect_); },
        [this](Maze row) { OnMazeTapped(*row); });
    Tran_Details->SetActive(curSelect_ != nullptr);
    // Without the first test, no selection and no exploration would both be null and compare
    // equal, and the button would offer to enter.
    LocalizationManager::SetTextDesc(
        Txt_SelectTeam, curSelect_ && curSelect_ == ExploredMaze() ? "ui_marze_enter" : "ui_marze_select_team");
    if (curSelect_) ShowDetails(*curSelect_);
}

void Page_MarzeInfo::OnLayerTapped(int layerId) {
    const Maze maze = FirstOpenMazeOf(layerId);
    // A tap on the layer already shown does nothing. Otherwise it would replace the maze the
    // player picked there with the first open one.
    if (Guards::Need(maze, "MARZE_PASS_PREV_LAYER") && layers_.Selected() != layerId) Show(layerId, maze);
}

void Page_MarzeInfo::OnMazeTapped(const MarzeCSVDataInfo& maze) {
    if (MarzeManager::Instance().GetMarzeInfo(maze.ID)) return Show(maze.Layer, &maze);
    const Maze before = MarzeCSVData::Instance().Lookup(maze.PreId);
    // ExplorePercent is in hundredths of a percent and the division drops the rest: 8000 and 8050
    // both give 80%. Without a preceding maze the text says 0%.
    Toast("marze_not_open_tips", fmt::format("{}%", before ? before->ExplorePercent / 100 : 0));
}

void Page_MarzeInfo::Show(int layerId, Maze maze) {
    curSelect_ = maze;
    layers_.Select(layerId);
    Fill();
}

void Page_MarzeInfo::ShowDetails(const MarzeCSVDataInfo& maze) {
    LoadInto(Raw_bg, maze.BundleBigImg, maze.BigImg);
    Txt_MarzeName->SetText(maze.Name);
    Txt_MarzeType->SetText(maze.DifficultyName);
    Txt_MarzeDesc->SetText(maze.Desc);
    ShowShare(Sli_Progress, Txt_Progress, CurrentShare(maze));
    rewards_.Show(maze.GetReward());

    const MazeRuns runs = RunsOf(maze);
    Txt_Count->SetText(fmt::format("{}/{}", runs.left, runs.perRefill));
    // The time is as of this drawing; it changes only when the details are shown again.
    Txt_FlushTime->SetText(MiscUtil::timeLeft(runs.nextRefill));
}

void Page_MarzeInfo::onTeam() {
    const Maze maze = curSelect_;
    if (!maze) return;
    // Going back to a running exploration needs no run left; the count is checked only for a new
    // one.
    if (const int explored = MarzeManager::Instance().ExploreMarzeId; explored != 0) {
        // An update may have taken that maze out, and with it the map on which it would be given up.
        if (!ExploredMaze()) return AskToGiveUpExploration();
        // Only the maze being explored leads back to the map; any other selection is refused until
        // that exploration is over.
        if (Guards::Need(explored == maze->ID, "ui_marze_cannout_explore_multi")) WipeToMazeMap();
    } else if (Guards::Need(RunsOf(*maze).left > 0, "ui_marze_group_count_not_enough")) {
        // The team page keeps the address of this row, so the row has to outlive that page.
        UIManagerEx::Instance().OpenUI<Page_MarzeGroup>([maze](auto& page) { page.InitData(*maze); });
    }
}

} // namespace game
