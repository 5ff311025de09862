#pragma once
#include "maze/entrance/MazeTeams.h"
#include "roles/widgets/CardBoxCounter.h"
#include "roles/widgets/Com_CardShelf.h"

namespace game {

/// The page on which the player forms the two teams and starts an exploration. Each edit is sent at once, and shown
/// when the server has confirmed it.
class Page_MarzeGroup final : public UIBase {
public:
    void InitData(const MarzeCSVDataInfo& maze) { curMarzeConf_ = &maze; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override { lineUp_.Select(0); }
    void OnOpenUI() override;
    void Fill() override;

    void ShowCards();
    void PlaceCard(const Card& card, int position);
    void RemoveCard(int position);
    void SendTeamWith(int position, std::int64_t cardUid);
    void ChooseLeader();
    void onExplore();

    MazeLineUp lineUp_{this};
    View<Com_CardShelf> shelf_{this, "Shelf"};
    View<CardBoxCounter> boxCounter_{this, "CardBox"};
    View<Node> GO_Fight{this, "GO_Fight"};
    const MarzeCSVDataInfo* curMarzeConf_ = nullptr;
};

} // namespace game
