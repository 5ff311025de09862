/*
 * Fills and plays the popup that celebrates a raise. For a card, BodyOf turns the kind of raise
 * and the two levels into a caption and two values, which one shared body shows above the
 * attributes; a skill has a body of its own. Both start from a card that already has its new
 * level, and work out or are given what was there before. The content is set while the page is
 * being opened, OnOpenUI plays the entrance, and OnCloseUI runs the caller's action.
 */
#include "card_detail/popups/Page_PopupWindow.h"

#include "cards/model/CardEvents.h"
#include "cards/model/CardManager.h"
#include "engine/ui/Canvas.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/StringUtil.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardLiking.h"
#include "tables/fights/Skill.h"
#include "tables/system/Localization.h"
#include "ui/kit/FadeIn.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_CardRaisedPopup);
ENGINE_COMPONENT(Com_SkillUpPopup);
ENGINE_COMPONENT(Page_PopupWindow);

namespace {

/// By EPopupType.
constexpr std::array kRaisedTitles{"UI_LEVEL_UP", "UI_CARD_BREAK_UP_SUCCESS", "UI_CARD_FETTER_UP_SUCCESS",
                                   "UI_CARD_Liking_UP_SUCCESS", "UI_SKILL_UP_POPUP_TITLE"};
/// Then the sparks appear, and a tap closes the popup.
constexpr float kEntranceSeconds = 0.7333f;

std::string LikingLevelName(int level) {
    const auto* row = CardLikingLevelExpCSVData::Instance().getInfoByID(level);
    return row ? row->Des.Text() : "";
}

RaisedBody BodyOf(EPopupType type, const Card& card, int oldLv, int nowLv) {
    switch (type) {
        case EPopupType::breakUp: {
            // If the cap rises from 30 to 40, the two values read LV.40 and +10.
            const int cap = LevelCapAt(card, nowLv);
            return {.caption = "UI_CARD_LEVEL_LIMIT",
                    .first = fmt::format("LV.{}", cap),
                    .second = fmt::format("+{}", cap - LevelCapAt(card, oldLv)),
                    .gains = true,
                    .breakLv = nowLv};
        }
        // The card's own bonus is already the new one, so only the old one is worked out from a
        // level. A bonus that goes from 0.05 to 0.08 reads 8% and +3%.
        case EPopupType::fetterUp:
            return {.caption = "UI_CARD_RAISED_FETTER_BONUS",
                    .first = Format("{0:0.##}%", card.FettersUp() * 100),
                    .second = Format("+{0:0.##}%", (card.FettersUp() - Card::FetterUp(card, oldLv)) * 100),
                    .gains = true,
                    .fetterLv = nowLv};
        case EPopupType::likingUp:
            return {"UI_CARD_TAB_LIKING", LikingLevelName(oldLv), LikingLevelName(nowLv)};
        default:
            return {"UI_COMMON_LEVEL", fmt::format("Lv.{}", oldLv), fmt::format("Lv.{}", nowLv)};
    }
}

std::string ToGreen(const std::string& text) { return fmt::format("<color=#69f497>{}</color>", text); }

/// What a skill does for a card that has it at that level.
std::string SkillDetail(const Card& card, int skillId, int level) {
    const auto* row = CardArt::SkillRow(skillId, level);
    if (!row) return {};
    // The effect comes from the card and not from `level`, so the two have to agree.
    const auto effect = CardManager::GetCardSkillEffect(&card, skillId);
    return StringUtil::Format(row->DetailDesc.Text(), ToGreen(effect.EffectText()), ToGreen(effect.TriggerText()));
}

} // namespace

void OpenCardRaised(EPopupType type, CardPtr card, const CardUpgrade& upgrade, Action closed) {
    UIManagerEx::Instance().OpenUI<Page_PopupWindow>([=](auto& page) {
        page.ShowRaise(type, *card, upgrade);
        page.setCloseEvent(closed);
    });
}

void OpenSkillRaised(CardPtr card, CardSkill skill) {
    UIManagerEx::Instance().OpenUI<Page_PopupWindow>([=](auto& page) { page.setSkillUp(*card, skill); });
}

// --- The bodies ------------------------------------------------------------------------------------------------------

void Com_CardRaisedPopup::Refresh(const RaisedBody& body, const Card& card, const CardProBox& oldPro) {
    Txt_Caption->SetText(LocalizationManager::GetLocalString(body.caption));
    Txt_NowVal->SetText(body.first);
    Txt_NextVal->SetText(body.second);
    Tran_Pointer->SetActive(!body.gains);

    Img_Star->SetActive(!body.breakLv && !body.fetterLv);
    Tran_Breakup->SetActive(body.breakLv.has_value());
    Txt_BreakupNow->SetText(MiscUtil::NumberToRoma(body.breakLv.value_or(0)));
    marks_->Refresh(card, body.breakLv.value_or(0));
    // Off first, so that no icon stays from an earlier fetter raise.
    Img_Fetter->Owner().SetActive(false);
    if (body.fetterLv) CardArt::ShowFetter(Img_Fetter, *body.fetterLv);

    const CardProBox now = card.Pro();
    attributes_.Show(now.proCalc(oldPro, true), [&](Com_CardAttribute& row, const ProAttribute& change, int index) {
        // Gains are taken from the two boxes themselves: 100 before and 120 now gives 120 and 20.
        // The other popups take both texts from the comparison.
        const float value = now.Get(change.Pro), gain = value - oldPro.Get(change.Pro);
        // Gains are plain numbers, without separators.
        if (body.gains)
            row.ShowGain({change.Pro, ToText(Cut(value)), ToText(Cut(gain)), true});
        else
            row.ShowChange({change.Pro, change.Val, change.UpVal, true});
        // The last argument grows by 0.15 with each row: 0.4, 0.55, 0.7.
        row.SetAlpha(0, 1, 0.4f + 0.15f * index);
    });
}

void Com_SkillUpPopup::Refrsh(const CardSkill& cardSkill, const Card& card) {
    const auto [id, level] = cardSkill;
    const int boosted = id + kBoostedOffset;
    // The effects before the raise are read from a copy of the card whose skill is set back by one
    // level, and the card itself stays as it is.
    Card before = card;
    for (CardSkill& skill : before.cardSkills)
        if (skill.SkillId == id) skill.SkillLv = level - 1;

    icon_->Refresh(cardSkill);
    Txt_OldLevel->SetText(fmt::format("LV.{}", level - 1));
    Txt_OldDes->SetText(SkillDetail(before, id, level - 1));
    Txt_OldBoostDes->SetText(SkillDetail(before, boosted, level - 1));
    Txt_NowLevel->SetText(fmt::format("LV.{}", level));
    Txt_NowDes->SetText(SkillDetail(card, id, level));
    Txt_NowBoostDes->SetText(SkillDetail(card, boosted, level));
}

// --- The page --------------------------------------------------------------------------------------------------------

void Page_PopupWindow::ShowRaise(EPopupType type, const Card& card, const CardUpgrade& upgrade) {
    ShowType(type);
    raised_->Refresh(BodyOf(type, card, upgrade.oldLv, upgrade.nowLv), card, upgrade.oldCardProBox);
    AnimationUtil::ToLithography(SkeG_Role, Img_Lithography, *card.Config(), {.flip = true});
}

void Page_PopupWindow::setSkillUp(const Card& card, const CardSkill& cardSkill) {
    ShowType(EPopupType::skillUp);
    skillUp_->Refrsh(cardSkill, card);
}

void Page_PopupWindow::OnCreate() {
    // Read once, before PlayAni moves the banner. At a later opening it could be a place in the
    // middle of the entrance.
    bannerHome_ = Tran_BgTop->AnchoredPosition();
    Tap(this, kPlain, [this] {
        // PlayAni shows this text at the end of the entrance, so it doubles as the sign that a tap
        // may close the popup.
        if (Txt_Continue->ActiveSelf()) Close();
    });
}

void Page_PopupWindow::OnOpenUI() {
    UIBase::OnOpenUI();
    PlayAni();
}

void Page_PopupWindow::OnCloseUI() {
    UIBase::OnCloseUI();
    // Taken out before it runs, so that it can't run twice and an action set meanwhile isn't lost.
    if (const auto action = std::exchange(action_, {})) action();
}

void Page_PopupWindow::ShowType(EPopupType type) {
    // The enum's number picks both the title and the child of Tran_Effects, so all three must keep
    // the same order: fetterUp is 2 and takes the third of each.
    const int index = static_cast<int>(type);
    const bool isSkill = type == EPopupType::skillUp;
    Txt_Desc->SetText(LocalizationManager::GetFormatLocalString(kRaisedTitles[index]));
    for (const auto& effect : Tran_Effects->Children()) effect->SetActive(effect->SiblingIndex() == index);
    Tran_Lithography->SetActive(!isSkill);
    raised_->Active(!isSkill);
    skillUp_->Active(isSkill);
}

void Page_PopupWindow::PlayAni() {
    constexpr float kBannerRises = 330;
    FadeIn(WhileOpen(), *Tran_Mask, 0.2f);
    FadeIn(WhileOpen(), *Tran_BgTop, 0.1f);
    FadeIn(WhileOpen(), *Tran_Content, 0.25f, 0.45f);
    Tran_BgTop->SetLocalScale({0.5f, 1, 1});
    // The banner widens within 0.1 seconds, waits until 0.4 and is home at 0.6, before
    // kEntranceSeconds lets a tap through.
    Tran_BgTop->SetAnchoredPosition(bannerHome_ - Vec2{0, kBannerRises});
    WhileOpen().Own(ScaleXTo(Tran_BgTop, 1, 0.1f));
    WhileOpen().Own(MoveAnchoredTo(Tran_BgTop, bannerHome_, 0.2f).Delay(0.4f));
    WhileOpen().Own(TurnTo(Tran_Effects, {0, 0, -360}, 24).Relative().FullTurns().Loops(kEndless));

    // Both may still be on from an earlier entrance, and the text would let a tap close the popup
    // at once.
    Tran_Sparks->SetActive(false);
    Txt_Continue->SetActive(false);
    WhileOpen().After(kEntranceSeconds, [this] {
        Txt_Continue->SetActive(true);
        Tran_Sparks->SetActive(true);
        Tran_Sparks->SetLocalScale(0.6f);
        // OutBack grows a little past the full size and then settles.
        WhileOpen().Own(ScaleTo(Tran_Sparks, 1, 0.4f).Ease(Ease::OutBack));
    });
}

} // namespace game
