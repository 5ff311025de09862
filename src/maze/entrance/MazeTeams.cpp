/*
 * Draws the team tiles and the line-up that the team page and the fight page have in common.
 * MazeLineUp keeps only the index of the selected team and reads the team itself from MarzeManager
 * whenever it draws, so Refresh is enough to show changed data. Init has to come before the first
 * tap on a tab, because the tap calls setup_.selected without checking it. By then the new team is
 * already selected and drawn.
 */
#include "maze/entrance/MazeTeams.h"

#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "maze/model/MazeRules.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "roles/model/RoleManager.h"

namespace game {

ENGINE_COMPONENT(Com_MarzeGroup);
ENGINE_COMPONENT(Com_TeamHp);

void MazeTeamTile::ShowTeam(const MarzeGroup& team, bool selected, bool down) {
    // Ids count from 0 and the names shown from 1, so team 0 appears as number 1.
    LocalizationManager::SetFormatTextDesc(Txt_GroupName, "ui_marze_group_name", team.Id + 1);
    Txt_CardNum->SetText(fmt::format("{}/{}", team.CardNum(), IGroup::kPositions));
    Txt_Power->SetText(std::to_string(down ? 0 : GroupManager::TeamPower(team)));

    // Being down outweighs being selected for the ground, while the colours and the line below
    // still follow the selection.
    ShowSprite(Img_bg, kMazeAtlas, down ? "11_ui_bg3" : selected ? "11_ui_bg1" : "11_ui_bg2");
    ShowSprite(Img_Power, kMazeAtlas, selected ? "11_ui_gjl1" : "11_ui_gjl2");
    const Color name = MiscUtil::ParseHexToColor(selected ? "7585d6" : "8c95bf");
    Txt_GroupName->SetColor(name);
    Txt_CardNum->SetColor(name);
    Txt_Power->SetColor(MiscUtil::ParseHexToColor(selected ? "858de2" : "8589a0"));
    Img_line->SetColor({1, 1, 1, selected ? 1 : 0.3f});
}

void Com_MarzeGroup::Refresh(const MarzeGroup& team, bool selected, bool checkFight) {
    // Health is looked at only with `checkFight`, so the page that forms the teams never masks a
    // tab.
    const bool down = checkFight && team.Hp(MarzeManager::Instance().Map()) <= 0;
    ShowTeam(team, selected, down);
    GO_mask->SetActive(down);
}

void Com_TeamHp::Refresh(const MarzeGroup& team, bool selected, const MarzeItemCSVDataInfo* item) {
    // A team without health keeps its power here; the bar below tells its state instead.
    ShowTeam(team, selected, false);
    ShowShare(Sli_Progress, Txt_Progress, HealthOfTeam(team.Id));
    Txt_Desc->Owner().SetActive(item != nullptr);
    if (item) Txt_Desc->SetText(item->Des);
}

void MazeLineUp::Init(Setup setup) {
    setup_ = std::move(setup);
    page_.Tap(Img_InfoBg, [this] { OpenGroupInfo(Team()); });
}

void MazeLineUp::Select(int index) {
    // Ids of teams double as indexes into Groups: a tab passes its team's Id here, and Team() uses
    // it with at(), which throws if it is out of range.
    index_ = index;
    Refresh();
}

void MazeLineUp::Refresh() {
    tabs_.Show(
        MarzeManager::Instance().Groups,
        [this](Com_MarzeGroup& tab, const MarzeGroup& team) {
            tab.Refresh(team, team.Id == index_, setup_.checkFight);
        },
        [this](const MarzeGroup& team) {
            Select(team.Id);
            setup_.selected();
        });
    ShowLeaderAndCards();
    ShowMorale();
}

void MazeLineUp::ShowLeaderAndCards() {
    const MarzeGroup& team = Team();
    const auto leader = RoleManager::Instance().GetRole(team.RoleId);
    leader_->Refresh(leader.get(), !setup_.checkFight);

    ProBox percents;
    // Worked out once for all positions. Without a leader both the bonus and the percents keep
    // their defaults.
    const RoleProBox bonus = leader ? Role::FightPro(*leader, percents) : RoleProBox();
    positions_.Show(IGroup::kPositions, [&](Com_GroupRole& view, int index) {
        // Positions count from 1 and the strip from 0, so index 0 is position 1. An empty position
        // has no card and gets a power of 0.
        const CardPtr card = CardManager::Instance().GetCard(team.CardAt(index + 1));
        view.Refresh(index + 1, team, card.get(), card ? GroupManager::CardPowerUnder(*card, bonus, percents) : 0);
        if (setup_.filled) setup_.filled(view);
    });
}

void MazeLineUp::ShowMorale() {
    const auto& mazes = MarzeManager::Instance();
    const int cards = mazes.Groups[0].CardNum() + mazes.Groups[1].CardNum();
    // During an exploration the stored morale is shown; before it, the morale that the cards of
    // both teams together would start with.
    const int morale = mazes.Map() ? mazes.Map()->Morale : StartingMorale(cards);
    Txt_Morale->SetText(fmt::format("{}/{}", morale, MazeSetting("MARZE_SINGLE_GROUP_MAX_MORALE")));
}

} // namespace game
