/*
 * Frames one tip that comes from the asset pool, and gives it back when the page closes. SetTip
 * comes first and puts the tip into the frame; setTipsContent then places it and decides what a
 * tap on the page does. Without a tip, the position of the content is dropped.
 */
#include "ui/dialogs/Page_Tips.h"

#include "engine/ui/Image.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(Page_Tips);

void Page_Tips::setTipsContent(Vec2 framePosition, Vec2 contentPosition, Vec2 frameSize, bool handleClose,
                               Action closeAction, bool raycast) {
    RefreshTips(framePosition, contentPosition, frameSize);
    handleClose_ = handleClose;
    closeAction_ = std::move(closeAction);
    Util::SetActive(tip_, true);
    if (const auto background = Owner().Get<Image>()) background->SetTakesHits(raycast);
}

void Page_Tips::RefreshTips(Vec2 framePosition, Vec2 contentPosition, Vec2 frameSize) {
    Tran_Tips->SetSize(frameSize);
    Tran_Tips->SetLocalPosition({framePosition.x, framePosition.y, 0});
    if (tip_) tip_->Owner().SetLocalPosition({contentPosition.x, contentPosition.y, 0});
}

void Page_Tips::onClose() {
    // Copies, since the action may show another tip.
    const auto action = closeAction_;
    // With handleClose_ set, a tap only runs the action, and closing is left to others.
    const bool closes = !handleClose_;
    if (action) action();
    if (closes) Close();
}

void Page_Tips::OnCreate() {
    Tap(this, kPlain, [this] { onClose(); });
}

void Page_Tips::Fill() {
    if (tip_) tip_->Fill();
}

void Page_Tips::OnCloseUI() {
    UIBase::OnCloseUI();
    ReleaseTip();
}

// The page holds the tip until ReleaseTip. A tip held before is only overwritten here, so it has
// to be released first.
void Page_Tips::SetTip(Ref<UIBase> tip, bool framed) {
    tip_ = tip;
    Util::SetEnabled(Tran_Tips->Get<Image>(), framed);
    Util::SetParent(tip, Tran_Tips);
}

void Page_Tips::ReleaseTip() {
    // Emptied first, so that a call that comes back here from the tip's OnCloseUI finds no tip to
    // close again.
    const auto tip = std::exchange(tip_, {});
    if (tip) tip->OnCloseUI();
    AssetPoolManager::Instance().Release(AnyNode(tip));
}

} // namespace game
