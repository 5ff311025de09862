/*
 * Works out who fills each position around a card and draws it as a portrait, a list row or a tip.
 * FetterMemberAt gathers the table row, the kind of card and the player's copy into a
 * FetterMember, and the widgets only read that. A null in one of its fields selects the look:
 * blank, absent or owned. The row and the tip take their numbers from FetterAttributes, so both
 * agree for the same copy.
 */
#include "card_detail/fetters/FetterCircle.h"

#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/util/MiscUtil.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardFetters.h"
#include "tables/system/Quality.h"
#include "ui/dialogs/Page_Tips.h"
#include "ui/effects/UIEffect.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_FetterSlot);
ENGINE_COMPONENT(Com_FetterRelation);
ENGINE_COMPONENT(Com_FettersTips);

namespace {

constexpr Color kAbsentPartner{0.35f, 0.4f, 0.55f, 1};
constexpr int kFetterEffectOrder = 10;

/// What a position gives with a card of these levels in it.
ProBox FetterAttributes(int position, int cardLevel, int fetterLv) {
    // The attributes are keyed by position and step, not by the level of the card, so levels that
    // fall into the same step give the same values.
    const int step = Card::FetterPositionLevel(cardLevel, position);
    const auto* row = CardFettersAttributeCSVData::Instance().Lookup(CompositeKey(position, step));
    const auto* level = CardFettersLevelCSVData::Instance().Lookup(fetterLv);
    if (!row) log::Warning("CardFettersAttributeConfig not exsit, position={}, level={}", position, step);
    if (!level) log::Warning("CardFetterLevelUp not exsit, fetterLv={}", fetterLv);
    if (!row || !level) return {};
    // This is a copy, because the scaling in the next line would otherwise change the shared table
    // row for all later lookups.
    ProBox box = *row->Attribute;
    box.mul(level->AttributePercent);
    return box;
}

} // namespace

FetterMember FetterMemberAt(const CardPtr& card, int position) {
    // The card itself has no fetter row, and it fills its place with this very copy instead of one
    // that CardManager would pick.
    if (position == 0) return {.cardConf = card->Config(), .card = card};
    FetterMember member{position, CardFettersCSVData::Instance().Lookup(CompositeKey(card->DefId, position))};
    // The position has no row, or its row names no partner. Both pointers to a card stay null, and
    // the portrait becomes a blank head.
    if (!member.fetter || member.fetter->FettersCardId == 0) return member;
    member.cardConf = CardCSVData::Instance().Lookup(member.fetter->FettersCardId);
    if (!member.cardConf) log::Warning("CardCSVDataInfo not exsit, defId={}", member.fetter->FettersCardId);
    member.card = CardManager::Instance().GetFitFettersCard(member.fetter->FettersCardId);
    return member;
}

void Com_FetterSlot::Refresh(const FetterMember& member) {
    const bool owned = member.card != nullptr;
    ShowFetterPortrait(Img_Position, member.cardConf);
    // Only a partner that exists but isn't owned is darkened. The blank head of a position without
    // a partner keeps its own colours, although its ring is dimmed like that of an absent one.
    Img_Position->SetColor(owned || !member.cardConf ? Color{1, 1, 1, 1} : kAbsentPartner);
    Img_Ring->SetAlpha(owned ? 1 : 0.3f);
    Tran_Relation->SetActive(member.fetter != nullptr);
    if (member.fetter) {
        Txt_Relation->SetText(member.fetter->Relation.Text());
        Txt_Relation->SetColor(owned ? MiscUtil::ParseHexToColor(member.fetter->TxtColor) : colors::kInactive);
    }
    // Null hides all effects, so a slot that loses its copy also loses its glow.
    ShowEffect(owned ? member.fetter : nullptr);
}

void Com_FetterSlot::FreshOrder(int pageOrder) {
    // Reaches only the effects that are loaded by now: a page of order 200 puts them at 210. It
    // must run again after a Refresh that may have loaded another, as ShowCircle does.
    for (const auto& effect : EffectContainer->GetBelow<UIEffect>()) effect->FreshOrder(pageOrder + kFetterEffectOrder);
}

void Com_FetterSlot::ShowEffect(const CardFettersCSVDataInfo* fetter) {
    // The table writes "0" for a fetter without an effect. Nothing is loaded then, and the loop
    // below finds no match and hides whatever an earlier member left on.
    const std::string name = fetter && fetter->Effect != "0" ? fetter->Effect : "";
    // Each effect is loaded once and afterwards only switched on and off. A null result would stay
    // in the map too and not be requested again, hence the check in the loop.
    if (!name.empty() && !effects_.contains(name))
        effects_[name] = AssetPoolManager::Instance().Load(fetter->EffectBundle, name, EffectContainer);
    for (const auto& [loaded, effect] : effects_)
        if (effect) effect->SetActive(loaded == name);
}

void Com_FetterRelation::Refresh(const FetterMember& member) {
    const auto& card = member.card;
    ShowFetterPortrait(Img_Head, member.cardConf);
    CardArt::ShowQualityMark(Img_Q, member.cardConf);
    Txt_CardName->SetText(member.cardConf ? member.cardConf->Name.Text() : "");
    Txt_FettersLevel->SetText(card ? fmt::format("Lv.{}", card->Level) : "");
    Tran_Lv->SetActive(card != nullptr);
    Tran_Attrs->SetActive(card != nullptr);
    Img_NoActive->SetActive(!card);
    SetAlpha(1, card ? 1 : 0.5f, 0);
    // The attribute texts keep their old values for a member without a copy; they don't show,
    // since Tran_Attrs is hidden above.
    if (!card) return;

    CardArt::ShowFetter(Img_Lv, card->FetterLv);
    const ProBox given = FetterAttributes(member.position, card->Level, card->FetterLv);
    Txt_HpVal->SetText(Format("+{0}", given.Get(pb::MaxHP)));
    Txt_AtkVal->SetText(Format("+{0}", given.Get(pb::AP)));
    Txt_DefVal->SetText(Format("+{0}", given.Get(pb::DP)));
}

void Com_FettersTips::Open(const FetterMember& member, Vec2 place) {
    if (!member.card) return;
    // The member is captured by value, which keeps its card at hand for the callback.
    UIManagerEx::Instance().OpenUI<Page_Tips>([member, place](Page_Tips& tips) {
        const auto tip = tips.LoadTip<Com_FettersTips>(true);
        tip->Refresh(*member.card, member.position);
        tips.setTipsContent(place, {}, tip->Owner().Size());
    });
}

void Com_FettersTips::Refresh(const Card& card, int position) {
    // Takes a card level, which FetterAttributes turns into a step itself. The fetter level stays
    // the same in both lists, so they differ only by what the step brings.
    const auto linesAt = [&](int level) {
        return AttributeLines(FetterAttributes(position, level, card.FetterLv), ValueStyle::Gain);
    };
    ShowFetterPortrait(Img_head, card.Config());
    Txt_nowLvName->SetText(card.Config()->Name.Text());
    Txt_nowLv->SetText(fmt::format("Lv.{}", Card::FetterPositionLevel(card.Level, position)));
    now_.Show(linesAt(card.Level), &Com_EquipAttribute::Refresh);

    const int nextStep = Card::FetterPositionNextLevel(card.Level, position);
    // There is nothing to preview when the card is at its highest level or the position has no
    // further step, for which 0 or less stands.
    Tran_Next->SetActive(!card.IsMaxLv() && nextStep > 0);
    if (!Tran_Next->ActiveSelf()) return;
    Txt_nextLv->SetText(fmt::format("Lv.{}", nextStep));
    next_.Show(linesAt(nextStep), &Com_EquipAttribute::Refresh);
}

// Falls back to the blank head in two cases: no card at all, and a card for which no skin is
// found.
void ShowFetterPortrait(Ref<Image> image, const CardCSVDataInfo* card) {
    if (const auto* skin = card ? AnimationUtil::GetSkinInfo(card->TmplID) : nullptr)
        ShowSprite(image, skin->BundlePortraitRes, skin->PortraitRes);
    else
        ShowSprite(image, "atlas/head.bundle", "head_0000");
}

} // namespace game
