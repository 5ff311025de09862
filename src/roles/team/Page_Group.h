#pragma once
#include "roles/Open.h"
#include "roles/team/Com_GroupMenu.h"
#include "roles/widgets/CardBoxCounter.h"
#include "roles/widgets/Com_CardShelf.h"
#include "roles/widgets/Com_GroupRole.h"
#include "roles/widgets/LeaderTile.h"
#include "ui/kit/SlidePanel.h"

namespace game {

class Role;

/// The team page, which comes before every fight and is also opened from the city. The player chooses a team, its cards
/// and its leader, and may borrow a card for the fight.
///
/// The page never changes a team: it sends each edit at once and shows the team as the server has confirmed it. The
/// borrowed card is no part of the team, and is forgotten when the page is closed.
class Page_Group final : public UIBase {
public:
    void InitData(FightEntry entry);
    /// Returns null when no borrowed card stands in the team.
    const AssistCardPtr& Assist() const { return assist_; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;
    void OnCloseUI() override;

    // --- The team ---
    /// A team that the player does not have is replaced by the last one shown, or else by his first.
    void SelectGroup(int teamId);
    /// Returns an empty team when the player has none.
    IGroup Team() const;
    void ShowCards();
    void ShowPositions();
    void OnPositionTapped(int position);
    void PlaceCard(const Card& card, int position);
    void SetLeader(const Role& leader);

    // --- The borrowed card ---
    void CreateAssistList();
    void ReceiveOffer();
    void ShowOffer();
    void ToggleAssistPanel();
    void ShowAssistButton();
    bool AssistStandsAt(int position) const { return assist_ && assist_->Position == position; }
    void PlaceAssist(const AssistCardPtr& card, int position);
    void SetAssist(AssistCardPtr card);

    // --- The fight ---
    void ShowFightButtons();
    void Fight();
    void RepeatFights();

    View<Com_CardShelf> shelf_{this, "Shelf"};
    View<CardBoxCounter> boxCounter_{this, "CardBox"};
    View<Com_GroupMenu> menu_{this, "GO_GroupMenu"};
    View<LeaderTile> leader_{this, "Leader"};
    Strip<Com_GroupRole> positions_{this, "Tran_Group"};
    RowList<Com_CardEntityGroup, AssistCardPtr> assistList_{
        this, "Tran_Assistfightlist", {.cell = kCardTileSize, .horizontal = true}};
    SlidePanel assistPanel_{this, "Tran_AssistFightContent", {.away = {0, -1.2f}}};
    View<Image> Img_FightIcon{this, "Img_FightIcon"};
    View<Text> Txt_GroupName{this, "Txt_GroupName"}, Txt_TeamPower{this, "Txt_TeamPower"},
        Txt_Assist{this, "Txt_Assist"}, Txt_FightCost{this, "Txt_FightCost"};
    View<Node> Tran_Content{this, "Tran_Content"}, GO_Groups{this, "GO_Groups"}, GO_InfoBg{this, "GO_InfoBg"},
        GO_FightContent{this, "GO_FightContent"}, GO_Assist{this, "GO_Assist"}, GO_Continue{this, "GO_Continue"},
        GO_Fight{this, "GO_Fight"};

    FightEntry entry_;
    WeakElements weak_;
    /// The page keeps this from one opening to the next.
    int teamId_ = 1;
    Scope watchingName_;
    /// All cards that can be borrowed, the strongest first, and the one that stands in the team.
    std::vector<AssistCardPtr> offer_;
    AssistCardPtr assist_;
};

} // namespace game
