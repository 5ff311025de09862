// The three pages of a run of repeated fights. Only BattleContinuousfighting opens them, through its ports.
#include "battle/BattleClock.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/Open.h"
#include "common/model/Screens.h"
#include "common/widgets/Com_LikingMaterial.h"
#include "framework/input/EventTriggerListener.h"
#include "player/model/PlayerDataManager.h"
#include "startup/scenes/GameSceneManager.h"
#include "ui/kit/Toast.h"

namespace game {

/// Asks how long the run goes on, and whether it may use stamina items.
class Page_ContinuousFightStart final : public UIBase {
    // This bounds every count that SetCount stores, and it is the value that Btn_Max asks for.
    static constexpr int kMostVictories = 99;

    void OnCreate() override {
        Tap(Btn_Close, [this] { Cancel(); });
        Tap(Tran_UseAll, kPlain, [this] { SelectUseAll(true); });
        Tap(Tran_Count, kPlain, [this] { SelectUseAll(false); });
        Tap(Tran_UseStone, kPlain, [this] { ToggleStones(); });
        BindStep(Btn_Reduce, -1);
        BindStep(Btn_Add, 1);
        Tap(Btn_Max, [this] { SetCount(kMostVictories); });
        Tap(Btn_Start, [this] { Start(); });
    }

    // Each opening starts afresh from one fight with the use of all stamina chosen. Fields that
    // are not named here, such as UseStone and curSelect, go back to their defaults, so nothing
    // from an earlier visit is carried over.
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        settings_ = {.ChallengeCount = 1, .IsUseAllStrength = true};
    }

    // The setters below change settings_ first and then call this to redraw the whole page. The
    // number of stones is read from the player's data at each call, so it is as fresh as the last
    // redraw.
    void Fill() override {
        Img_UseAll->SetActive(settings_.IsUseAllStrength);
        Img_Count->SetActive(!settings_.IsUseAllStrength);
        Img_UseStone->SetActive(settings_.UseStone);
        Txt_Count->SetText(std::to_string(settings_.ChallengeCount));
        Txt_StoneNum->SetText(fmt::format("{})", PlayerDataManager::Instance().GetPhyscialStoneNum()));
    }

    // One callback serves both the tap and the long press, and its open parameter list takes
    // whatever arguments either of them passes. It reads the count at the time of the call, so
    // repeated calls add up until SetCount stops them.
    void BindStep(Ref<Node> button, int step) {
        const auto change = [this, step](auto&&...) { SetCount(settings_.ChallengeCount + step); };
        Tap(button, change);
        EventTriggerListener::Get(button)->onLongPressFrequence.Set(change);
    }

    // IsUseAllStrength and curSelect express the same choice and must change together. The count
    // is left as it is, so a player who switches to and fro finds it again.
    void SelectUseAll(bool useAll) {
        using enum ContinuousFightData::SelectType;
        settings_.IsUseAllStrength = useAll;
        settings_.curSelect = useAll ? SelectOverPhysical : SelectCount;
        Fill();
    }

    // The steps need no bounds of their own because the clamp is here: at 99 a step up asks for
    // 100 and stores 99, and at 1 a step down asks for 0 and stores 1. The chosen mode does not
    // change with the count.
    void SetCount(int count) {
        settings_.ChallengeCount = std::clamp(count, 1, kMostVictories);
        Fill();
    }

    // Without a stone the tap shows a toast and leaves the setting unchanged.
    void ToggleStones() {
        if (PlayerDataManager::Instance().GetPhyscialStoneNum() <= 0) return Toast("ui_no_enough_resource");
        settings_.UseStone = !settings_.UseStone;
        Fill();
    }

    // The choices in settings_ are dropped, and the model, which outlives the page, is put back to
    // None.
    void Cancel() {
        BattleContinuousfighting::Instance().State = ContinuousFightType::None;
        Close();
    }

    // settings_ is read after Close, so closing must leave the page object alive until this method
    // returns.
    void Start() {
        Close();
        BattleContinuousfighting::Instance().StartFight(settings_);
    }

    View<Node> Btn_Close{this, "Btn_Close"}, Btn_Start{this, "Btn_Start"};
    View<Node> Tran_UseAll{this, "Tran_UseAll"}, Tran_Count{this, "Tran_Count"}, Tran_UseStone{this, "Tran_UseStone"};
    View<Node> Img_UseAll{this, "Img_UseAll"}, Img_Count{this, "Img_Count"}, Img_UseStone{this, "Img_UseStone"};
    View<Node> Btn_Reduce{this, "Btn_Reduce"}, Btn_Add{this, "Btn_Add"}, Btn_Max{this, "Btn_Max"};
    View<Text> Txt_Count{this, "Txt_Count"}, Txt_StoneNum{this, "Txt_StoneNum"};
    // The choices as they are being edited. The model gets them from Start and not before.
    ContinuousFightData settings_;
};
ENGINE_COMPONENT(Page_ContinuousFightStart);

/// Lies over everything while the run goes on, so that only its stop button can be tapped.
class Page_ContinuousFighting final : public UIBase {
    void OnCreate() override {
        Tap(Btn_Stop, [] { BattleContinuousfighting::Instance().EndContinousFight(true); });
        // The background takes the taps that miss the stop button. It answers them with a toast
        // while a fight is on and otherwise does nothing.
        Tap(Tran_Bg, kPlain, [] {
            if (BattleContinuousfighting::Instance().IsFighting()) Toast("ui_continuous_fighting");
        });
    }

    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }

    View<Node> Btn_Stop{this, "Btn_Stop"}, Tran_Bg{this, "Tran_Bg"};
};
ENGINE_COMPONENT(Page_ContinuousFighting);

/// The stop dialog, which pauses the game and tells what is left, or the summary, which tells what was spent.
class Page_ContinuousFightEnd final : public UIBase {
    void OnCreate() override {
        // The two buttons differ in the stop dialog alone, where one goes on with the run and the
        // other asks for its result. In the summary both simply close the page, as Leave then
        // ignores the state it is given.
        Tap(Btn_Close, [this] { Leave(ContinuousFightType::Fighting); });
        Tap(Btn_End, [this] { Leave(ContinuousFightType::FightResult); });
        rewards_.Bind([](Com_LikingMaterial& cell, const ResourceItem& item) { cell.Refresh(item, {.name = true}); });
        rewards_.OnTap([](const ResourceItem& item) { OpenItemTip(item); });
    }

    void OnOpenUI() override {
        UIBase::OnOpenUI();
        // The state of the run decides which of the two faces the page has: EndFight means the
        // stop dialog, and any other state means the summary, which does not pause the clock.
        if (BattleContinuousfighting::Instance().State != ContinuousFightType::EndFight) return EndRunWithSummary();
        BattleClock::Instance().Pause(BattleClock::Holder::RepeatDialog);
        // The resume hangs on the end of the page's open time rather than on the buttons, so the
        // clock goes on however the dialog is closed. It must name the same holder as the pause.
        WhileOpen().AtEnd([] { BattleClock::Instance().Resume(BattleClock::Holder::RepeatDialog); });
    }

    // One flag picks both the labels and the figures, which have to agree: the stop dialog shows
    // the stamina and stones that the player has now, the summary those that the run has used.
    void Fill() override {
        const auto& run = BattleContinuousfighting::Instance();
        const auto& totals = run.mBattleResultData;
        const auto& player = PlayerDataManager::Instance();
        const bool stopped = run.State == ContinuousFightType::EndFight;
        // The lost fight is not part of mFightCount, so it is added for the cost alone. With 4
        // fights counted, a defeat and a cost of 10, the summary shows 50 stamina spent but still
        // 4 fights.
        const int fights = totals.mFightCount + (run.BattleFaild ? 1 : 0); // a defeat costs as much
        LocalizationManager::SetTextDesc(Txt_Title, stopped ? "ui_continuous_end_title" : "ui_continuous_result_title");
        LocalizationManager::SetTextDesc(Txt_PhysicalLabel,
                                         stopped ? "ui_continuous_end_physical" : "ui_continuous_result_physical");
        LocalizationManager::SetTextDesc(
            Txt_StoneLabel, stopped ? "ui_continuous_end_physical_stone" : "ui_continuous_result_physical_stone");
        LocalizationManager::SetTextDesc(Txt_End, stopped ? "ui_continuous_end_Btn" : "ui_continuous_result_btn");
        LocalizationManager::SetFormatTextDesc(Txt_FightCount, "ui_continuous_end_fight_Count", totals.mFightCount);
        Txt_Physical->SetText(std::to_string(stopped ? player.CurPhysical() : fights * run.CostStrength));
        Txt_Stone->SetText(std::to_string(stopped ? player.GetPhyscialStoneNum() : totals.UsePhysicalStoneCount));
        rewards_.Show(totals.allReward.ToListItem(), Scroll::ToStart);
    }

    /// The run ends however the summary is closed. When that is by a switch of scenes, the next scene ends it.
    void EndRunWithSummary() {
        // The scenes are asked when the page closes, not when it opens, because a switch may begin
        // in between. Without a loader the run is not finished here either.
        WhileOpen().AtEnd([] {
            const auto& scenes = GameSceneManager::Instance();
            if (scenes.Loader() && !scenes.WillClosePages()) BattleContinuousfighting::Instance().Finish();
        });
    }

    /// The stop dialog leads to the state `fromStop`.
    void Leave(ContinuousFightType fromStop) {
        auto& run = BattleContinuousfighting::Instance();
        // This is read before Close, since closing the summary can call Finish on the same run,
        // after which the state need not be the one that the player saw.
        const bool stopped = run.State == ContinuousFightType::EndFight;
        Close();
        if (!stopped) return;
        // CheckEnterContinousFight takes no argument, so the choice has to be in State before the
        // call.
        run.State = fromStop;
        run.CheckEnterContinousFight();
    }

    View<Node> Btn_Close{this, "Btn_Close"}, Btn_End{this, "Btn_End"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_End{this, "Txt_End"}, Txt_FightCount{this, "Txt_FightCount"};
    View<Text> Txt_PhysicalLabel{this, "Txt_PhysicalLabel"}, Txt_Physical{this, "Txt_Physical"};
    View<Text> Txt_StoneLabel{this, "Txt_StoneLabel"}, Txt_Stone{this, "Txt_Stone"};
    RowList<Com_LikingMaterial, ResourceItem, ListView> rewards_{
        this, "Tran_Awards", {.cell = {210, 185}, .perLine = 4}};
};
ENGINE_COMPONENT(Page_ContinuousFightEnd);

namespace {

const AtStart kConnectRepeatPages([] {
    screens::openRepeatStart.Set([] { UIManagerEx::Instance().OpenUI<Page_ContinuousFightStart>(); });
    screens::openRepeatProgress.Set([] { UIManagerEx::Instance().OpenUI<Page_ContinuousFighting>(); });
    screens::openRepeatEnd.Set([] {
        // The progress page goes first: it lies over everything and takes the taps, so the end
        // page could not be used beneath it.
        UIManagerEx::Instance().closeUIInRoot<Page_ContinuousFighting>();
        UIManagerEx::Instance().OpenUI<Page_ContinuousFightEnd>();
    });
});

} // namespace
} // namespace game
