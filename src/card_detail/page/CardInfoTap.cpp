/*
 * Runs one tab button: a tap selects it only if its feature is open, and Refresh shows the lock
 * and the red point. Selection and lock arrive separately, so both are stored and ColourLabel
 * combines them.
 */
#include "card_detail/page/CardInfoTap.h"

#include "common/model/ModelManager.h"
#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(CardInfoTap);

void CardInfoTap::Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) {
    ToggleGroupItem::Load(group, index, handler);
    Tap(this, [this] {
        if (ModelManager::Instance().Check(Tab().modelType)) OnClick();
    });
}

void CardInfoTap::OnStateChange(bool flag) {
    selected_ = flag;
    const Ref<Graphic> highlight = img;
    // Ends a fade still running from a quick change of tabs, which would otherwise compete with
    // the new one.
    KillTweens(highlight);
    FadeTo(highlight, flag ? 1 : 0, flag ? 0.1f : 0.2f);
    ColourLabel();
}

void CardInfoTap::Refresh(const Card& card) {
    unlocked_ = ModelManager::Instance().Check(Tab().modelType, false);
    icon->SetActive(unlocked_);
    lockTip->SetActive(!unlocked_);
    textlock->Owner().SetActive(!unlocked_);
    if (!unlocked_) textlock->SetText(ModelManager::OpenTxt(Tab().modelType));
    // A tab without a red point check never shows one.
    redDot->SetActive(Tab().redDot && (card.*Tab().redDot)());
    ColourLabel();
}

void CardInfoTap::ColourLabel() {
    text->SetColor(selected_ ? colors::kText : unlocked_ ? colors::kSoft : colors::kInactive);
}

} // namespace game
