#pragma once
#include <map>
#include <set>

#include "guild/fight/FightRows.h"
#include "guild/fight/GuildFight_StatusBase.h"
#include "guild/widgets/Com_ReconmmendTag.h"
#include "missions/widgets/EnemyGuide.h"
#include "ui/kit/RowList.h"

namespace game {

/// A fort on the map.
class Com_Fort final : public UIBase {
public:
    /// `playerIn` shows the player's head on it.
    void Refresh(int missionId, bool playerIn, bool selected);

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> GO_Head{this, "GO_Head"}, GO_Select{this, "GO_Select"};
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
};

/// The base of the views of one fort, which lie on top of the view of the phase.
class GuildFightFortView : public GuildFight_StatusBase {
public:
    /// Set by the tab.
    int MissionId = 0;
    Action closed;
};

/// The crew of a fort or, once the fights have begun, the ranking at it.
class GuildFight_FortInfo final : public GuildFightFortView {
public:
    void AskServer() override;
    void Fill() override;
    /// A page of a ranking has arrived; `located` when it is the one on which the player stands.
    void OnRanksArrived(bool located);

    /// Set by the tab.
    std::function<void(int missionId)> fortChosen;
    Action monstersChosen;

private:
    /// How much of the ranking at a fort has been fetched.
    struct Paging {
        std::set<int> loaded;
        /// All pages up to this one are fetched, one after the other.
        int wanted = 2;
    };

    void OnCreate() override;
    void ShowCrew();
    void ShowRanks();
    void RequestMissingPage();
    void Locate();
    bool IsWaiting() const;
    int OwnIndex() const;

    RowList<Com_SignUpUnitItem, std::int64_t> crew_{this, "List_FortAllocation_AllocationPeople", {.cell = {740, 148}}};
    RowList<Com_PeopleFortRank, pb::MsgGuildFightPlayerRank> ranks_{
        this, "List_FortAllocation_Ranks", {.cell = {740, 148}}};
    View<Node> GO_Bottom{this, "GO_Bottom"}, GO_Ranking{this, "GO_Ranking"};
    View<Text> Txt_Name{this, "Txt_FortAllocation_Name"}, Txt_People{this, "Txt_FortAllocation_AllocationPeople"};
    View<Image> Img_Fight{this, "Img_FortAllocation_fight"};
    View<Text> Txt_Fight{this, "Txt_FortAllocation_fight"};
    View<Node> GO_Prev{this, "GO_FortAllocation_Prev"}, GO_Next{this, "GO_FortAllocation_Next"};
    View<Node> GO_DefConfig{this, "GO_FortAllocation_DefConfig"}, GO_MonsterInfo{this, "GO_FortAllocation_MonsterInfo"};
    View<Node> GO_Close{this, "GO_FortAllocation_Close"}, GO_Location{this, "GO_FortAllocation_Location"};
    std::map<int, Paging> paging_;
    /// The fort of the one request that is on its way, and when that was sent.
    int askedFort_ = 0;
    std::int64_t askedAt_ = 0;
    bool scrollsToOwnRow_ = false;
};

/// The monsters of a fort with the values and skills of one of them, and advice for the team.
class GuildFight_FortMonster final : public GuildFightFortView {
public:
    void Fill() override;

private:
    void OnCreate() override;
    void RefreshEnemyInfo(const EnemyCSVDataInfo& enemy);

    EnemyGuide enemies_{this, "Tran_MonsterHead", "Tran_MonsterArrows", "Tran_MonsterSkill"};
    Strip<Com_ReconmmendTag> tags_{this, "Tran_GroupRecommendContainer"};
    View<Text> Txt_MonsterAttack{this, "Txt_MonsterAttack"}, Txt_MonsterHp{this, "Txt_MonsterHp"},
        Txt_MonsterDef{this, "Txt_MonsterDef"};
    View<Node> GO_FortMonsterClose{this, "GO_FortMonsterClose"};
};

} // namespace game
