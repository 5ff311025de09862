#pragma once
#include <set>

#include "common/widgets/Com_EnemyHead.h"
#include "common/widgets/Com_LikingMaterial.h"
#include "tables/missions/SandTable.h"
#include "ui/kit/Strip.h"
#include "ui/text/LocalizationText.h"

namespace game {

/// One condition for a star, with what it wins.
struct MissionStar {
    /// Never null.
    const SandTableStarConditionCSVDataInfo* condition = nullptr;
    bool met = false;
    std::optional<ResourceItem> reward{};
};

/// What the icons of a mission's drops tell.
struct DropLook {
    bool name = false;
    /// Equipment of a suit says so in words, and a grain print shows its picture alone.
    bool suitText = false;
    /// A tap on a card describes it in a bubble, and not in the tip that all else has.
    bool cardBubble = true;
};

/// What the player is told about a mission before he fights it.
struct MissionFacts {
    int stageId = 0;
    int recommendedPower = 0;
    /// The stamina that one fight costs.
    int cost = 0;
    /// When there are none, the panel has no section of stars.
    std::vector<MissionStar> stars{};
    ResourceItems drops{};
    DropLook dropLook{};
    /// The drops of the first win are stamped as received.
    bool won = false;
    /// The mission as the sweep page needs it. Without it there is no sweep button.
    std::optional<ImssionConf> sweep{};
};

/// Returns each enemy of a stage once: bosses, then elites, then the others. Ids without a row are left out.
std::vector<const EnemyCSVDataInfo*> EnemiesOfStage(int stageId);
/// Returns the conditions of a row. `met` has the ids of those that the player has fulfilled.
std::vector<MissionStar> StarsOfMission(const MissionStarColumns& row, const std::set<int>& met);
/// Returns the rewards of the first win, and then those that the row promises for each win.
ResourceItems DropsOfMission(const MissionRewardColumns& row);
/// Returns the stamina in a cost, or 0.
int StaminaIn(const std::optional<Resource>& cost);

/// The line of a star condition.
class Com_SandtableStar final : public UIBase {
public:
    void Refresh(const MissionStar& star);

private:
    View<Node> Img_BrightStar{this, "Img_BrightStar"}, Img_Hook{this, "Img_Hook"}, Tran_Rewards{this, "Tran_Rewards"};
    View<Text> Txt_Star{this, "Txt_Star"}, Txt_Num{this, "Txt_Num"};
    View<Image> Img_Money{this, "Img_Money"};
};

/// The icons of what a mission drops. A tap on one explains it.
class DropStrip final : private Strip<Com_LikingMaterial> {
public:
    DropStrip(UIBase* page, const char* name) : Strip(page, name) {}
    /// With `won` the drops of the first win are stamped as received.
    void Show(const ResourceItems& drops, bool won, const DropLook& look = {});
};

/// The panel before a fight of any kind: enemies, star conditions, drops, recommended power, cost, and the buttons that
/// sweep and fight. It is 1080 by 824, and 600 high is enough for a mission without stars.
///
///     View<Com_MissionPanel> panel_{this, "Panel_Mission"};   // {"is": "Com_MissionPanel", "name": "Panel_Mission"}
///
///     panel_->onFight = [this] { OpenTeamPage(); };
///     panel_->Show({.stageId = row.StageId, .recommendedPower = row.RecommendPower, .drops = DropsOfMission(row)});
class Com_MissionPanel final : public UIBase {
public:
    Action onFight;
    /// Replaces the bubble that a tap on an enemy opens.
    std::function<void(const EnemyCSVDataInfo& enemy)> onEnemy;

    void Show(const MissionFacts& facts);
    /// Gives the drops and the fight button other texts, by their keys. To be called before the first frame.
    void SetCaptions(std::string dropsKey, std::string fightKey);
    /// Hides the fight button with its cost, or shows it again.
    void OfferFight(bool offered) { Tran_Fight->SetActive(offered); }

private:
    void OnCreate() override;

    void ShowEnemies(int stageId);
    void ShowPower(int recommended);
    void ShowSweep(const MissionFacts& facts);
    void OnSweep() const;

    Strip<Com_EnemyHead> heads_{this, "Tran_HeadList"};
    Strip<Com_SandtableStar> stars_{this, "Tran_starlist"};
    DropStrip drops_{this, "Tran_ItemDrop"};
    View<Node> Tran_Stars{this, "Tran_Stars"}, Tran_Property{this, "Tran_Property"};
    View<Node> Tran_Fight{this, "Tran_Fight"}, Tran_Ensure{this, "Tran_Ensure"};
    View<Node> Tran_SweepBatch{this, "Tran_SweepBatch"};
    View<Image> Img_PowerBoard{this, "Img_PowerBoard"};
    View<Text> Txt_Power{this, "Txt_Power"}, Txt_huobi{this, "Txt_huobi"};
    View<LocalizationText> Txt_drop{this, "Txt_drop"}, Txt_Ensure{this, "Txt_Ensure"};

    /// The mission that the sweep button offers. It is empty while the mission can't be swept.
    std::optional<ImssionConf> sweepable_;
};

} // namespace game
