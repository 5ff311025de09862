/*
 * Shows the settlement of a finished exploration and lets one of its units speak. The opener
 * registered at the end passes the settlement to InitData, which must run before OnOpenUI, since
 * that fills the page from settlement_. The confirm button opens the maze page and closes those of
 * the exploration.
 */
#include "cards/model/CardManager.h"
#include "common/model/Screens.h"
#include "common/widgets/RewardStrip.h"
#include "framework/util/Chance.h"
#include "maze/MazeKit.h"
#include "maze/Open.h"
#include "maze/model/MazeRules.h"
#include "roles/model/RoleManager.h"
#include "tables/dormitory/Dialogue.h"
#include "tables/dormitory/Units.h"
#include "ui/kit/Speech.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

namespace {

/// Returns nothing when the player owns neither a card nor a role with this uid.
std::optional<IAssetInfo> UnitOfUid(std::int64_t uid) {
    // Cards are searched before roles, so a uid found in both counts as a card. Either way the uid
    // leads to the id of a definition, by which GetAsset finds the unit.
    if (const auto card = CardManager::Instance().GetCard(uid)) return GetAsset(card->DefId);
    if (const auto role = RoleManager::Instance().GetRole(uid)) return GetAsset(role->RoleId);
    return std::nullopt;
}

} // namespace

/// The result of an exploration: how far it got, its rewards, and one of its units with a line of victory.
class Page_MarzeEnd final : public UIBase {
public:
    void InitData(MarzeSettlement settlement) { settlement_ = std::move(settlement); }

private:
    void OnCreate() override {
        Tap(Tran_Ensure, [] {
            OpenMaze();
            CloseExplorationPages();
        });
    }

    void OnOpenUI() override {
        UIBase::OnOpenUI();
        // Without a maze row there is no difficulty name and no share to show, so the page closes
        // at once.
        if (!settlement_.MarzeConf) return Close();
        const int completed = settlement_.currentCompleteBoxCount;
        Txt_MarzeType->SetText(settlement_.MarzeConf->DifficultyName);
        ShowShare(Sli_Progress, Txt_Progress, ExploredShare(*settlement_.MarzeConf, completed));
        // Only a better result counts as new: with an old best of 12, 12 boxes hide the mark and
        // 13 show it.
        Img_New->SetActive(settlement_.oldMaxCompeteCount < completed);
        rewards_.Show(settlement_.reward.ToEquipSplitItem());
        playPhrase();
    }

    void playPhrase() {
        const auto unit = UnitOfUid(MiscUtil::RandomOf(settlement_.UnitIDs));
        Tran_Lithography->SetActive(unit.has_value());
        // Hidden first, so the bubble stays away when there is no unit or no phrase.
        speech_.Hide();
        if (!unit) return;
        AnimationUtil::ToLithography(SkeG_Lithography, Img_Lithography, *unit, {.flip = true});
        const auto* phrase = DialogueCSVData::Instance().randPhrase(DialogType::BATTLE_WIN, unit->UnitType, unit->ID);
        if (phrase) speech_.Say(phrase->Dialogue);
    }

    RewardStrip rewards_{this, "Tran_RewardList", {.size = 150}};
    Speech speech_{this, "Tran_Phrase", "Txt_Phrase"};
    View<SkeletonGraphic> SkeG_Lithography{this, "SkeG_Lithography"};
    View<Image> Img_Lithography{this, "Img_Lithography"};
    View<Node> Tran_Lithography{this, "Tran_Lithography"}, Img_New{this, "Img_New"}, Tran_Ensure{this, "Tran_Ensure"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Text> Txt_MarzeType{this, "Txt_MarzeType"}, Txt_Progress{this, "Txt_Progress"};
    MarzeSettlement settlement_;
};
ENGINE_COMPONENT(Page_MarzeEnd);

namespace {

const AtStart kConnectMazeEnd([] {
    screens::openMazeEnd.Set([](const MarzeSettlement& settlement) {
        // The settlement is copied into the callback, so filling the page does not depend on how
        // long the caller keeps its own.
        UIManagerEx::Instance().OpenUI<Page_MarzeEnd>([settlement](auto& page) { page.InitData(settlement); });
    });
});

} // namespace

} // namespace game
