/*
 * Raises a print by using up others, as fodder for its level or as material for its star. Ticks
 * are kept as ids in ticked_, shared by both tabs and cleared when the tab changes or the print
 * was raised. A tap on a candidate passes the checks, changes the ticks and redraws the preview;
 * the buttons check again and send the request. The result comes back as a notice, which ends in
 * OnRaised and the page that compares before and after.
 */
#include "card_detail/grain_prints/Page_GrainPrintStrength.h"

#include "card_detail/grain_prints/GrainPrintRules.h"
#include "common/model/Guards.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/GrainPrintDispatcher.h"
#include "tables/cards/GrainPrint.h"
#include "ui/dialogs/Page_DialogTip.h"

namespace game {

ENGINE_COMPONENT(Page_GrainPrintStrength);

namespace {

/// The player is asked before fodder of a higher quality is used up.
constexpr int kPlainFodderQuality = 3;

// Refuses prints that lie in a card or are locked. It is asked both when ticking and before
// sending, since a print may change in between.
bool CanBeUsedUp(const GrainPrintPtr& print) {
    return Guards::Need(print->CardId == 0, "GRAIN_PRINT_IS_INLAY") &&
           Guards::Need(!print->Bind, "GRAIN_PRINT_IS_LOCKED");
}

// Without a row for the star the answer is 0, so no material can be ticked.
int MaterialsForStar(const GrainPrint& print) {
    const auto* cost = GrainPrintStarLevelCSVData::Instance().Lookup(print.Star);
    return cost ? cost->Num : 0;
}

} // namespace

void Page_GrainPrintStrength::Show(std::int64_t printUid) {
    UIManagerEx::Instance().OpenUI<Page_GrainPrintStrength>([printUid](auto& page) { page.printUid_ = printUid; });
}

void Page_GrainPrintStrength::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
    Tap(levelUp_->GO_LvUp, [this] { LevelUp(); });
    Tap(starUp_->GO_LvUp, [this] { StarUp(); });
    // The tabs offer different candidates, so ticks from one must not be sent as material of the
    // other. While the page isn't open, a change of tab only clears them.
    tabs_.Load([this](int) {
        ticked_.clear();
        if (IsOpen()) Fill();
    });
    sort_->Init([this] { ShowCandidates(); });
    candidates_.Bind([this](Com_Item& icon, const GrainPrintPtr& print) {
        icon.InitItemData(*print, {.name = true, .worn = true});
        icon.Sell(true);
        // The tick is read from ticked_ whenever an icon is bound, so the list must be refilled
        // after each change of the ticks.
        icon.SellSelect(IsTicked(print));
    });
    candidates_.OnTap([this](const GrainPrintPtr& print) { OnCandidate(print); }, {});
}

void Page_GrainPrintStrength::OnOpenUI() {
    using namespace SharedEventMsg;
    tabs_.Select(GP_LEVEL_UP);
    UIBase::OnOpenUI();
    WhileOpen(GRAIN_PRINT_LEVEL_EXP_CHANGE,
              [this](const Event& event) { OnRaised(event.Data<GrainPrintChange>(), GPOprType::LV_UP); });
    WhileOpen(GRAIN_PRINT_STAR_CHANGE,
              [this](const Event& event) { OnRaised(event.Data<GrainPrintChange>(), GPOprType::STAR_UP); });
    // The material may leave the bag after the notice of the new level.
    FillAfter({BackpackItemChangeUI});
}

void Page_GrainPrintStrength::Fill() {
    print_ = BackpackManager::Instance().GetGrainPrint(printUid_);
    if (!print_) return Close();
    // Drops ticks on prints that have left the bag. This must come before the list and the panel
    // are drawn, and it keeps the count that StarUp compares correct.
    std::erase_if(ticked_, [](std::int64_t uid) { return !BackpackManager::Instance().GetGrainPrint(uid); });
    ShowCandidates();
    ShowPanel();
}

void Page_GrainPrintStrength::ShowCandidates() {
    auto& bag = BackpackManager::Instance();
    // Both searches take the same arguments, so the tab only chooses which member function is
    // called.
    const auto find = OnStarTab() ? &BackpackManager::FindGrainPrintStar : &BackpackManager::FindGrainPrintExp;
    candidates_.Show((bag.*find)("Page_GrainPrintStrength", print_->Uid, sort_->ctype(), sort_->reverse()));
    Txt_Num->SetText(fmt::format("{}/{}", candidates_.Count(), bag.BoxNum));
    Txt_StrengthenDesc->Owner().SetActive(candidates_.Count() == 0);
    Txt_StrengthenDesc->SetText(
        LocalizationManager::GetLocalString(OnStarTab() ? "GRAIN_PRINT_NONE_CAN_USE2" : "GRAIN_PRINT_NONE_CAN_USE1"));
}

void Page_GrainPrintStrength::ShowPanel() {
    OnStarTab() ? starUp_->Fresh(*print_, Ticked()) : levelUp_->Fresh(*print_, Ticked());
}

// A second tap takes the tick away. A new tick must pass the limits of the current tab, which look
// at the ticks made so far and not at this candidate.
void Page_GrainPrintStrength::OnCandidate(const GrainPrintPtr& candidate) {
    if (!CanBeUsedUp(candidate)) return;
    if (IsTicked(candidate))
        std::erase(ticked_, candidate->Uid);
    else if (OnStarTab() ? TakesStarMaterial() : TakesFodder())
        ticked_.push_back(candidate->Uid);
    candidates_.Refill();
    ShowPanel();
}

// More fodder is taken as long as the fodder ticked so far leaves the print below its cap. With a
// cap of 20, ticks that reach 19 allow one more, even if that one goes beyond 20; ticks that reach
// 20 allow none.
bool Page_GrainPrintStrength::TakesFodder() const {
    using namespace GrainPrintRules;
    return Guards::Need(CanPass(*print_, print_->Level), "GRAIN_PRINT__EXP_OUT_TOO_MUCH") &&
           CanPass(*print_, LevelReached(*print_, AddedExp(Ticked())));
}

// The print must stand exactly at the level cap of its present star. The test for Star > 0 matters
// because LevelCap(0) is 0, which a print of level 0 would match. If the star costs 2 prints, the
// third tick is refused.
bool Page_GrainPrintStrength::TakesStarMaterial() const {
    const bool atCap = print_->Star > 0 && print_->Level == GrainPrintRules::LevelCap(print_->Star);
    return Guards::Need(print_->Star < print_->Config()->MaxStar, "GRAIN_PRINT_LV_LIMIT") &&
           Guards::Need(atCap, "GRAIN_PRINT_LV_LIMIT_NOT_MATCH") && std::ssize(ticked_) < MaterialsForStar(*print_);
}

void Page_GrainPrintStrength::LevelUp() {
    const GrainPrintList fodder = Ticked();
    // The empty list is ruled out first, which the search for the highest quality below relies on.
    const bool allowed = !fodder.empty() && Guards::Need(!GrainPrintRules::AtMaxLevel(*print_), "GRAIN_PRINT_LV_MAX") &&
                         Guards::Need(GrainPrintRules::CanPass(*print_, print_->Level), "GRAIN_PRINT_LV_LIMIT") &&
                         std::ranges::all_of(fodder, CanBeUsedUp);
    if (!allowed) return;
    // The request reads ticked_ when it runs, which may be after the question was answered, so it
    // is tied to the time the page is open.
    const Action send =
        WhileOpen().Guard([this] { GrainPrintDispatcher::Instance().SendLevelUpGrainPrint(printUid_, ticked_); });
    // The best piece of fodder decides: up to quality 3 the request goes out at once, and a single
    // print of quality 4 brings up the question.
    if (std::ranges::max(fodder, {}, &GrainPrint::Quality)->Quality <= kPlainFodderQuality) return send();
    Page_DialogTip::Show(LocalizationManager::GetLocalString("GRAIN_PRINT_LV_UP_QUALITY_HAVE"), send, true);
}

void Page_GrainPrintStrength::StarUp() {
    if (!ticked_.empty() && Guards::Need(print_->Star < print_->Config()->MaxStar, "GRAIN_PRINT_STAR_MAX") &&
        Guards::Need(std::ssize(ticked_) == MaterialsForStar(*print_), "MATERIAL_NOT_ENOUGH") &&
        std::ranges::all_of(Ticked(), CanBeUsedUp))
        GrainPrintDispatcher::Instance().SendGrainPrintStarUp(printUid_, ticked_);
}

void Page_GrainPrintStrength::OnRaised(const GrainPrintChange& change, GPOprType type) {
    // Cleared before Fill, so that the preview starts again without fodder.
    ticked_.clear();
    Fill();
    // The notice also comes when only experience was gained. Without a new level there is nothing
    // to compare.
    if (type == GPOprType::LV_UP && change.before->Level == change.now->Level) return;
    UIManagerEx::Instance().OpenUI<Page_GrainPrintUp>(
        [change, type](auto& page) { page.Fresh(*change.before, *change.now, type); });
}

// Keeps the order of the ticks, which is also the order in which the star holes are filled. Prints
// that are gone are skipped, so the result can be shorter than ticked_.
GrainPrintList Page_GrainPrintStrength::Ticked() const {
    GrainPrintList prints;
    for (const std::int64_t uid : ticked_)
        if (const auto print = BackpackManager::Instance().GetGrainPrint(uid)) prints.push_back(print);
    return prints;
}

} // namespace game
