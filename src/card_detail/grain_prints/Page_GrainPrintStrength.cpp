#include "card_detail/grain_prints/Page_GrainPrintStrength.h"

#include "card_detail/grain_prints/GrainPrintRules.h"
#include "common/model/Guards.h"
#include "net/login/LoginDataDispatcher.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/GrainPrintDispatcher.h"
#include "tables/cards/GrainPrint.h"
#include "ui/dialogs/Page_DialogTip.h"

namespace game {

ENGINE_COMPONENT(Page_GrainPrintStrength);

namespace {

/// The player is asked before fodder of a higher quality is used up.
constexpr int kPlainFodderQuality = 3;

bool CanBeUsedUp(const GrainPrintPtr& print) {
    return Guards::Need(print->CardId == 0, "GRAIN_PRINT_IS_INLAY") &&
           Guards::Need(!print->Bind, "GRAIN_PRINT_IS_LOCKED");
}

int MaterialsForStar(const GrainPrint& print) {
    const auto* cost = GrainPrintStarLevelCSVData::Instance().Lookup(print.Star);
    return cost ? cost->Num : 0;
}

} // namespace

void Page_GrainPrintStrength::Show(GrainPrintPtr print) {
    UIManagerEx::Instance().OpenUI<Page_GrainPrintStrength>([print](auto& page) { page.print_ = print; });
}

void Page_GrainPrintStrength::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
    Tap(levelUp_->GO_LvUp, [this] { LevelUp(); });
    Tap(starUp_->GO_LvUp, [this] { StarUp(); });
    tabs_.Load([this](int) { Restart(); });
    sort_->Init([this] { ShowCandidates(); });
    candidates_.Bind([this](Com_Item& icon, const GrainPrintPtr& print) {
        icon.InitItemData(*print, {.name = true, .worn = true});
        icon.Sell(true);
        icon.SellSelect(IsTicked(print));
    });
    candidates_.OnTap([this](const GrainPrintPtr& print) { OnCandidate(print); });
}

void Page_GrainPrintStrength::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::GRAIN_PRINT_LEVEL_EXP_CHANGE,
              [this](const Event& event) { OnRaised(event.Data<GrainPrintChange>(), GPOprType::LV_UP); });
    WhileOpen(SharedEventMsg::GRAIN_PRINT_STAR_CHANGE,
              [this](const Event& event) { OnRaised(event.Data<GrainPrintChange>(), GPOprType::STAR_UP); });
    // The material may leave the bag after the notice of the new level.
    WhileOpen(SharedEventMsg::BackpackItemChangeUI, [this] { ShowCandidates(); });
    WhileOpen(kReconnected, [this] {
        print_ = BackpackManager::Instance().GetGrainPrint(print_->Uid);
        print_ ? Restart() : Close();
    });
    tabs_.Select(GP_LEVEL_UP);
}

void Page_GrainPrintStrength::Restart() {
    selects_.clear();
    ShowCandidates();
    ShowPanel();
}

void Page_GrainPrintStrength::ShowCandidates() {
    auto& bag = BackpackManager::Instance();
    const auto find = OnStarTab() ? &BackpackManager::FindGrainPrintStar : &BackpackManager::FindGrainPrintExp;
    candidates_.Show((bag.*find)("Page_GrainPrintStrength", print_->Uid, sort_->ctype(), sort_->reverse()));
    Txt_Num->SetText(fmt::format("{}/{}", candidates_.Count(), bag.BoxNum));
    Txt_StrengthenDesc->Owner().SetActive(candidates_.Count() == 0);
    Txt_StrengthenDesc->SetText(
        LocalizationManager::GetLocalString(OnStarTab() ? "GRAIN_PRINT_NONE_CAN_USE2" : "GRAIN_PRINT_NONE_CAN_USE1"));
}

void Page_GrainPrintStrength::ShowPanel() {
    OnStarTab() ? starUp_->Fresh(*print_, selects_) : levelUp_->Fresh(*print_, selects_);
}

void Page_GrainPrintStrength::OnCandidate(const GrainPrintPtr& candidate) {
    if (!CanBeUsedUp(candidate)) return;
    if (IsTicked(candidate))
        std::erase(selects_, candidate);
    else if (OnStarTab() ? TakesStarMaterial() : TakesFodder())
        selects_.push_back(candidate);
    candidates_.Refill();
    ShowPanel();
}

bool Page_GrainPrintStrength::TakesFodder() const {
    using namespace GrainPrintRules;
    return Guards::Need(CanPass(*print_, print_->Level), "GRAIN_PRINT__EXP_OUT_TOO_MUCH") &&
           CanPass(*print_, LevelReached(*print_, AddedExp(selects_)));
}

bool Page_GrainPrintStrength::TakesStarMaterial() const {
    const bool atCap = print_->Star > 0 && print_->Level == GrainPrintRules::LevelCap(print_->Star);
    return Guards::Need(print_->Star < print_->Config()->MaxStar, "GRAIN_PRINT_LV_LIMIT") &&
           Guards::Need(atCap, "GRAIN_PRINT_LV_LIMIT_NOT_MATCH") && std::ssize(selects_) < MaterialsForStar(*print_);
}

void Page_GrainPrintStrength::LevelUp() {
    const bool allowed = !selects_.empty() &&
                         Guards::Need(!GrainPrintRules::AtMaxLevel(*print_), "GRAIN_PRINT_LV_MAX") &&
                         Guards::Need(GrainPrintRules::CanPass(*print_, print_->Level), "GRAIN_PRINT_LV_LIMIT") &&
                         std::ranges::all_of(selects_, CanBeUsedUp);
    if (!allowed) return;
    const Action send = WhileOpen().Guard(
        [this] { GrainPrintDispatcher::Instance().SendLevelUpGrainPrint(print_->Uid, TickedUids()); });
    if (std::ranges::max(selects_, {}, &GrainPrint::Quality)->Quality <= kPlainFodderQuality) return send();
    Page_DialogTip::Show(LocalizationManager::GetLocalString("GRAIN_PRINT_LV_UP_QUALITY_HAVE"), send, true);
}

void Page_GrainPrintStrength::StarUp() {
    if (!selects_.empty() && Guards::Need(print_->Star < print_->Config()->MaxStar, "GRAIN_PRINT_STAR_MAX") &&
        Guards::Need(std::ssize(selects_) == MaterialsForStar(*print_), "MATERIAL_NOT_ENOUGH") &&
        std::ranges::all_of(selects_, CanBeUsedUp))
        GrainPrintDispatcher::Instance().SendGrainPrintStarUp(print_->Uid, TickedUids());
}

void Page_GrainPrintStrength::OnRaised(const GrainPrintChange& change, GPOprType type) {
    Restart();
    if (type == GPOprType::LV_UP && change.before->Level == change.now->Level) return;
    UIManagerEx::Instance().OpenUI<Page_GrainPrintUp>(
        [change, type](auto& page) { page.Fresh(*change.before, *change.now, type); });
}

std::vector<std::int64_t> Page_GrainPrintStrength::TickedUids() const {
    std::vector<std::int64_t> uids;
    for (const auto& print : selects_) uids.push_back(print->Uid);
    return uids;
}

} // namespace game
