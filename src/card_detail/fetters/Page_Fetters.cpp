/*
 * Shows the fetters of one card as a circle of portraits and as a list. Fill looks the card up by
 * its uid and redraws the header, the circle and the list from it, and closes the page when the
 * card is gone. Portraits in either view open the tip about a member, while the level icon of a
 * row opens a small box about the fetter level. That box remembers its icon in explained_, so that
 * Fill can place it again.
 */
#include "card_detail/fetters/Page_Fetters.h"

#include <cmath>
#include <numbers>

#include "cards/model/CardManager.h"
#include "common/widgets/Placement.h"
#include "common/widgets/TopBar.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardFetters.h"

namespace game {

ENGINE_COMPONENT(Page_Fetters);

namespace {

constexpr float kCircleRadius = 340, kCentreScale = 1.5f;
/// A tip lies over the half of the page that was not tapped.
constexpr Vec2 kTipOfSlot{620, -28}, kTipOfRow{-480, -28};

/// Position 1 is at the top, and the others follow clockwise.
Vec2 PlaceInCircle(int position) {
    if (position == 0) return {};
    // Sine gives x and cosine gives y, which starts the circle at the top. Position 1 has angle 0
    // and lies at (0, 340); position 2 has a seventh of a turn, about 51.4 degrees, and lies near
    // (266, 212).
    const float angle = 2 * std::numbers::pi_v<float> * (position - 1) / kFetterPositions;
    return Vec2{std::sin(angle), std::cos(angle)} * kCircleRadius;
}

} // namespace

void Page_Fetters::OnCreate() {
    members_.Bind(&Com_FetterRelation::Refresh);
    members_.OnTap(&Com_FetterRelation::Img_Head,
                   [](const FetterMember& member) { Com_FettersTips::Open(member, kTipOfRow); });
    members_.OnTap(&Com_FetterRelation::Tran_Lv, [this](const FetterMember& member, int index) {
        // The row is looked up at the tap, because the box is placed beside the icon of that very
        // row. Members without a copy have no level to explain.
        if (member.card) ShowTips(*member.card, members_.RowAt(index)->Tran_Lv);
    });
    Tap(Tran_TipsBg, kPlain, [this] { Tran_TipsBg->SetActive(false); });
    Tap(Tran_Tips, kPlain, [] {}); // keeps the tap from the background
}

void Page_Fetters::FreshCanvas() {
    // Covers the slots that exist at the time of the call, so it has no effect on ones that are
    // shown later.
    for (int position = 0; position < slots_.Count(); ++position) slots_.At(position)->FreshOrder(UIOrder());
}

void Page_Fetters::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Card_Fetters"});
    Tran_TipsBg->SetActive(false);
    members_.ScrollTo(0);
}

void Page_Fetters::Fill() {
    const auto card = CardManager::Instance().GetCard(cardUid_);
    // The card can disappear while the page is open, for instance when it is used up.
    if (!card) return Close();
    ShowCard(card);
    ShowCircle(card);
    ShowList(card);
    // Comes last, after the list with the icon has been filled anew.
    PlaceBeside(*Tran_Tips, explained_);
}

void Page_Fetters::ShowCard(const CardPtr& card) {
    ShowFetterPortrait(Img_Head, card->Config());
    CardArt::ShowQualityMark(Img_Q, card->Config());
    CardArt::ShowFetter(Img_Lv, card->FetterLv);
    Txt_CardName->SetText(card->Config()->Name.Text());
    Txt_FettersLevel->SetText(fmt::format("Lv.{}", card->Level));

    const auto bonus = Card::cardFetterPro(*card, card->FetterLv);
    Txt_FettersUpVal->SetText(Format("{0:0.##}%", bonus.FettersUp * 100));
    Txt_Hp->SetText(ToText(Cut(bonus.Pro.Get(pb::MaxHP))));
    Txt_Atk->SetText(ToText(Cut(bonus.Pro.Get(pb::AP))));
    Txt_Def->SetText(ToText(Cut(bonus.Pro.Get(pb::DP))));
}

void Page_Fetters::ShowCircle(const CardPtr& card) {
    std::vector<FetterMember> circle;
    // Runs up to and including the last position, which makes eight slots: the card in the centre
    // and seven around it.
    for (int position = 0; position <= kFetterPositions; ++position) circle.push_back(FetterMemberAt(card, position));
    slots_.Show(
        circle,
        [](Com_FetterSlot& slot, const FetterMember& member) {
            slot.Owner().SetName(fmt::format("jiban{}", member.position));
            slot.Owner().SetAnchoredPosition(PlaceInCircle(member.position));
            slot.Owner().SetLocalScale(member.position == 0 ? kCentreScale : 1);
            slot.Refresh(member);
        },
        [](const FetterMember& member) { Com_FettersTips::Open(member, kTipOfSlot); });
    // Must follow Show, since the slots load their effects there and new ones don't have the order
    // of the page yet.
    FreshCanvas();
}

void Page_Fetters::ShowList(const CardPtr& card) {
    std::vector members{FetterMemberAt(card, 0)};
    // Unlike the circle, the list has rows only for positions that the table knows for this card,
    // so it can be shorter than eight.
    for (const auto* fetter : CardFettersCSVData::Instance().GetFetters(card->DefId))
        members.push_back(FetterMemberAt(card, fetter->Position));
    members_.Show(std::move(members));
}

void Page_Fetters::ShowTips(const Card& member, Ref<Node> icon) {
    const auto* level = CardFettersLevelCSVData::Instance().Lookup(member.FetterLv);
    // Without a description the box stays as it is, and explained_ keeps its former icon.
    if (!level || level->Desc.Text().empty()) return;
    Txt_Desc->SetText(level->Desc.Text());
    // In tenths of a per cent, with halves going to the even neighbour.
    Txt_Value->SetText(Format("{0}%", std::nearbyint(Card::FetterUpSingle(&member) * 1000) / 10.0));
    Tran_TipsBg->SetActive(true);
    // Is kept for Fill, which places the box beside the same icon after a redraw.
    explained_ = icon;
    PlaceBeside(*Tran_Tips, explained_);
}

} // namespace game
