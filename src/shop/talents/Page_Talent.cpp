/*
 * Draws a chain of talents as panels of winding nodes, lets the player select a run of them and
 * sends it to be learned after a confirmation. The state is curType_ and selected_: handlers
 * change them and call Fill, which derives the panels, attributes, points and buttons. The
 * selection has to begin at the first talent that is not active and follow the chain without gaps;
 * SetSelected builds it so, and Fill drops it once its front no longer fits. Learning and
 * resetting send requests, and RefreshTalentUI starts the page over.
 */
#include "shop/talents/Page_Talent.h"

#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "framework/audio/GameAudioMgr.h"
#include "player/model/PlayerDataManager.h"
#include "shop/model/TalentRequestDispatcher.h"
#include "tables/system/Discrete.h"
#include "tables/system/Property.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

ENGINE_COMPONENT(Com_TalentInfo);
ENGINE_COMPONENT(Com_TalentPanel);
ENGINE_COMPONENT(Com_AttrPro);
ENGINE_COMPONENT(Page_Talent);

namespace {

int TalentPoints() { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_TALENT); }

// The unlock level itself is enough: a talent for level 10 is locked at 9 and open at 10.
bool IsTalentLocked(const TalentCSVDataInfo& talent) {
    return PlayerDataManager::Instance().Level < talent.UnlockLevel;
}

void AskOfTalents(std::string_view questionKey, Action confirmed) {
    Page_Dialog::Show(LocalizationManager::GetLocalString("UI_Talent_Page"),
                      LocalizationManager::GetLocalString(questionKey), OkAndCancel(std::move(confirmed)));
}

} // namespace

void Com_TalentInfo::Refresh(const TalentCSVDataInfo& talent, int place, bool taken, bool next) {
    talentConf_ = &talent;
    constexpr int kPerLine = Com_TalentPanel::kNodes / 2;
    constexpr float kAcross = 232, kDown = 320;
    // The turns are at places 5 and 11, the ends of the two lines, where the link has to lead down
    // instead of along the line.
    const bool back = place >= kPerLine, turns = place % kPerLine == kPerLine - 1, locked = IsTalentLocked(talent);
    // The second line runs backwards: place 6 gets column 11 - 6 = 5, right below place 5, and
    // place 11 gets column 0.
    const int column = back ? Com_TalentPanel::kNodes - 1 - place : place;
    Owner().SetName(fmt::format("Talent{}", talent.ID));
    // The half steps put the node in the middle of its cell: place 6 stands at x = 5.5 * 232 =
    // 1276 and y = -1.5 * 320 = -480.
    Owner().SetAnchoredPosition({(column + 0.5f) * kAcross, (back ? -1.5f : -0.5f) * kDown});

    // The link lies over the nodes that were made before, so it only spans the gap between two frames.
    constexpr float kFrame = 136;
    Tran_Link->SetActive(!talent.LastTalent());
    Tran_Link->SetLocalRotation({0, 0, turns ? -90.f : back ? 180.f : 0.f});
    // Along a line the gap is 232 - 136 = 96, and at a turn it is 320 - 136 = 184.
    Line->Owner().SetWidth((turns ? kDown : kAcross) - kFrame);
    Line->SetColor(taken ? colors::kGold : colors::kInactive);

    ShowFrame(taken, next && !locked);
    ShowSprite(Img_Talent, talent.BundleTalentImg, talent.TalentImg);
    Img_Talent->SetAlpha(locked ? 0.3f : 1);
    Img_Lock->SetActive(locked);
    Txt_Name->SetText(talent.Desc);
}

// Asks the manager and not the page, so a talent that is selected but not active gets the plain
// frame. It needs the talent that Refresh stored.
void Com_TalentInfo::CancleSelect() { ShowFrame(TalentManager::Instance().ActiveTalent(talentConf_->ID), false); }

void Com_TalentInfo::ShowFrame(bool taken, bool next) {
    ShowSprite(Img_TalentBg, "art/kit.bundle", taken ? "button_gold" : "button");
    Tran_Next->SetActive(next && !taken);
}

void Com_AttrPro::Refresh(const ProAttribute& attribute) {
    Txt_Name->SetText(PropertyCSVData::Instance().NameOf(attribute.Pro) + ":");
    Txt_Name->SetColor(attribute.New ? colors::kGood : colors::kText);
    // A new attribute leaves the present total blank, so its row shows at most the gain.
    Txt_TalentNow->SetText(attribute.New ? "" : "+" + attribute.Val);
    Txt_UpAdd->SetText(attribute.UpView ? "+" + attribute.UpVal : "");
}

void Page_Talent::OnCreate() {
    panels_.Bind([this](Com_TalentPanel& panel, const TalentRows& talents) { FillPanel(panel, talents); });
    attributes_.Bind(&Com_AttrPro::Refresh);
    tabs_.Load([this](int tab) {
        // The type has to change before StartOver, which drops the selection of the old chain and
        // fills the page by curType_.
        curType_ = tab == 0 ? pb::TALENT_ATK : pb::TALENT_DEF;
        StartOver();
    });
    // These take the place of the tabs' own taps, which do nothing on the tab that is shown.
    for (int tab = 0; tab < tabs_.Group()->Count(); ++tab)
        Tap(tabs_.Group()->Item(tab), [this, tab] { tabs_.Select(tab); });
    Tap(Tran_Ensurce, [this] { OnEnsure(); });
    Tap(Tran_Reset, [this] { OnReset(); });
    Tap(Tran_Cancle, [this] { OnCancle(); });
    Tap(Tran_Source, [] { OpenItemSources({pb::RESOURCE_SPECIAL, pb::SPECIAL_TALENT, 1}, false); });
}

void Page_Talent::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Talent_Page"});
    // This event drops the selection, while a change of the player's properties just runs Fill,
    // which keeps a selection that still fits.
    WhileOpen(SharedEventMsg::RefreshTalentUI, [this] { StartOver(); });
    FillAfter({SharedEventMsg::RefreshPlayerProperty});
}

void Page_Talent::StartOver() {
    selected_.clear();
    // Fill has to come before the search, so that the records are those of the current chain. If
    // no panel holds the next talent, the list is not scrolled.
    Fill();
    for (int index = 0; index < panels_.Count(); ++index)
        if (std::ranges::count(panels_.Records()[index], NextTalent()) > 0) panels_.ScrollTo(index);
}

void Page_Talent::Fill() {
    // A selection goes on where the active talents end, or it ends.
    const auto& model = TalentManager::Instance();
    // Testing the front is enough, because the rest follows it in the chain. Once the selected
    // talents are active, the front differs from the next one and the selection ends.
    if (!selected_.empty() && selected_.front() != model.GetNextCanActiveTalent(curType_)) selected_.clear();
    const auto chain = TalentCSVData::Instance().GetTalents(curType_);
    std::vector<TalentRows> panels(chain.size() / Com_TalentPanel::kNodes + 1);
    // Index 14 goes to panel 14 / 12 = 1 and becomes its place 2, which decides where the node
    // stands.
    for (size_t index = 0; index < chain.size(); ++index)
        panels[index / Com_TalentPanel::kNodes].push_back(chain[index]);
    panels_.Show(std::move(panels));
    attributes_.Show(model.ProsView(curType_, SelectedIds()));
    // Shows what would remain: 10 points with 4 selected give 6. It stays at 0 if the points have
    // dropped below the cost since the selection was made.
    Txt_Talent->SetText(std::to_string(std::max(ClampedSum(TalentPoints(), -SelectedCost()), 0)));
    Tran_Cancle->SetActive(!selected_.empty());
    Tran_Reset->SetActive(selected_.empty());
}

// The mark of the next talent moves along with the end of the selection, before anything is
// learned.
Page_Talent::Talent Page_Talent::NextTalent() const {
    return selected_.empty() ? TalentManager::Instance().GetNextCanActiveTalent(curType_)
                             : TalentCSVData::Instance().GetNext(selected_.back()->ID, curType_);
}

void Page_Talent::FillPanel(Com_TalentPanel& panel, const TalentRows& talents) {
    const auto fill = [this](Com_TalentInfo& node, Talent talent, int place) {
        const bool taken =
            TalentManager::Instance().ActiveTalent(talent->ID) || std::ranges::count(selected_, talent) > 0;
        node.Refresh(*talent, place, taken, talent == NextTalent());
    };
    panel.nodes.Show(talents, fill, [this](Talent talent) { SetSelected(talent); }, {});
}

void Page_Talent::SetSelected(Talent talent) {
    const auto& model = TalentManager::Instance();
    // The tests run in this order and stop at the first that fails. A tap on an active talent ends
    // here and leaves the selection as it was.
    if (!Guards::Need(TalentPoints() >= 1, "UI_TALENT_NOT_ENOUGH") || model.ActiveTalent(talent->ID) ||
        !Guards::Need(!IsTalentLocked(*talent), "UI_TALENT_LEVEL_UNLOCK", talent->UnlockLevel))
        return;

    // The selection is built anew from the first inactive talent up to the tapped one, so a tap on
    // an earlier node shortens it.
    selected_.clear();
    for (const Talent step : TalentCSVData::Instance().GetTalents(curType_)) {
        if (model.ActiveTalent(step->ID)) continue;
        // Running out of points keeps the part that can be paid: with 5 points and three steps of
        // 2, two are selected and the third would need 6.
        if (!Guards::Need(SelectedCost() + step->Talent <= TalentPoints(), "UI_TALENT_NOT_ENOUGH")) break;
        selected_.push_back(step);
        if (step == talent) break;
    }
    Fill();
}

void Page_Talent::OnEnsure() {
    if (Guards::Need(!selected_.empty(), "UI_TALENT_COUNT_NOT_ENOUGH"))
        AskOfTalents("UI_IS_SURE", WhileOpen().Guard([this] { Learn(); }));
}

void Page_Talent::Learn() {
    // Tested again because the selection and the points can change while the dialog is open, for
    // example when an event runs Fill.
    if (!Guards::Need(!selected_.empty(), "UI_TALENT_NEED_SELECT") ||
        !Guards::Need(SelectedCost() <= TalentPoints(), "UI_TALENT_NOT_ENOUGH"))
        return;
    GameAudioMgr::Instance().Play("ui_sound_effect_talent", 1, false, soundType::Cv);
    // The selection is not cleared here. It stays visible until RefreshTalentUI arrives or Fill
    // finds that its front is no longer the next talent.
    TalentRequestDispatcher::Instance().SendActiveTalent(curType_, SelectedIds());
}

void Page_Talent::OnCancle() {
    AskOfTalents("UI_IS_CANCLE_SELECTED", WhileOpen().Guard([this] { StartOver(); }));
}

void Page_Talent::OnReset() {
    const auto* setting = DiscreteCSVData::Instance().getInfoByID("DEFAULT_TALENT_RESET_CONSUME");
    const auto cost = setting ? MiscUtil::ParseResource(setting->Value) : std::nullopt;
    // Both tests come before the question, so the dialog does not open for a chain with nothing
    // learned or for a cost that the player cannot pay.
    if (!Guards::Need(TalentManager::Instance().TalentCount(curType_) > 0, "UI_TALENT_COUNT_NOT_ENOUGH") ||
        !Guards::Need(PlayerDataManager::Instance().CheckEnough(cost), "UI_Resource_Not_Enough"))
        return;

    const auto price = FirstItem(cost);
    const auto* type = TalentTypeCSVData::Instance().getInfoByID(curType_);
    // Keeps the chain for which the question was asked, even if curType_ changes before the
    // answer.
    const auto reset = [chain = curType_] { TalentRequestDispatcher::Instance().SendResetTalent(chain); };
    Page_Dialog::Show(LocalizationManager::GetLocalString("UI_TALENT_RESET_TIP"),
                      LocalizationManager::GetFormatLocalString("UI_TALENT_RESET_CONSUME_TIPS", price ? price->Num : 0,
                                                                type ? std::string(type->Name) : ""),
                      CancelAndOk(reset));
}

// The ids keep the order of the chain, since SetSelected adds the talents in that order.
Ints Page_Talent::SelectedIds() const {
    Ints ids;
    for (const Talent talent : selected_) ids.push_back(talent->ID);
    return ids;
}

// Summed from the selection at each call, which lets SetSelected test every step against the
// talents it has added so far.
int Page_Talent::SelectedCost() const {
    int cost = 0;
    for (const Talent talent : selected_) cost += talent->Talent;
    return cost;
}

} // namespace game
