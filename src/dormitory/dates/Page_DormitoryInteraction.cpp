/*
 * Lets the player touch a unit's figure or drag a view of it, in two modes that differ in scale,
 * in the marks shown and in whether the figure takes clicks. The page borrows the figure from
 * unit_ on opening, shares it with the drag handler on the scroll view, and lets go of it on
 * closing. A tap on the background opens a dialog about ending the date, during which the figure
 * is disabled.
 */
#include "dormitory/dates/Page_DormitoryInteraction.h"

#include "ui/figures/StaticCardController.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(DormitoryInteractionDrag);
ENGINE_COMPONENT(Page_DormitoryInteraction);

bool DormitoryInteractionDrag::Handles(PointerKind kind) const {
    return kind == PointerKind::BeginDrag || kind == PointerKind::Drag || kind == PointerKind::EndDrag ||
           kind == PointerKind::Exit;
}

void DormitoryInteractionDrag::OnPointer(PointerKind kind, const PointerEventPtr&) {
    if (!figure) return;
    // BeginDrag sets the flag, EndDrag and Exit clear it, and Drag leaves it as it is.
    if (kind != PointerKind::Drag) figure->IsDraging = kind == PointerKind::BeginDrag;
    if (kind == PointerKind::Drag || kind == PointerKind::EndDrag) figure->ResetTime();
}

void Page_DormitoryInteraction::OnCreate() {
    Tap(Tran_move, [this] {
        // Tapping the current mode again must not recentre the view or repeat the toast.
        if (mode_ != FunctionTag::Move) EnterMode(FunctionTag::Move);
    });
    Tap(Tran_gaze, [this] {
        if (mode_ != FunctionTag::Gaze) EnterMode(FunctionTag::Gaze);
    });
    Tap(Img_Bg, [this] { AskToEnd(); });
}

void Page_DormitoryInteraction::OnOpenUI() {
    DatePage::OnOpenUI();
    Img_RoleTalkBg->SetActive(false);
    figure_ = unit_.Touchable();
    // GetOrAdd reuses the handler when the page opens again, so its figure is replaced each time.
    // It may be empty, and the handler then ignores input.
    scroll_->Owner().GetOrAdd<DormitoryInteractionDrag>()->figure = figure_;
    if (const auto still = unit_.Still()) still->mScroll = scroll_;
    if (figure_) {
        figure_->SpeakIn(Img_RoleTalkBg, Txt_RoleTalk);
        figure_->select = Img_Choose;
        figure_->NeedChck = false;
    }
    EnterMode(FunctionTag::Move);
    // The figure rests while the dialog is up, however that is closed.
    WhileOpen().Listen(EventManagerEx::Instance(), SharedEventMsg::MsgWindowHide, [this] {
        // The message tells of windows in general, so the dialog itself is checked before the
        // figure wakes.
        Util::SetEnabled(figure_, !UIManagerEx::Instance().checkTargetUIActive<Page_Dialog>());
    });
}

void Page_DormitoryInteraction::OnCloseUI() {
    // The dialog may have left the figure disabled, so it is enabled before the base class closes
    // the page.
    Util::SetEnabled(std::exchange(figure_, {}), true); // a still picture goes back to its pool
    DatePage::OnCloseUI();
}

void Page_DormitoryInteraction::EnterMode(FunctionTag mode) {
    mode_ = mode;
    const bool gazes = mode == FunctionTag::Gaze;
    Toast(gazes ? "UI_DORMITORY_DATE_LOCAL_P2" : "UI_DORMITORY_DATE_LOCAL_P1");
    // A position dragged to in one mode would be off at the other scale, so the content goes back
    // to the origin.
    Tran_Content->SetAnchoredPosition({});
    scroll_->Owner().SetLocalScale(gazes ? 1.5f : 1.f);
    Img_Choose->SetActive(gazes);
    Img_gazeSelectbg->SetActive(gazes);
    Img_moveSelectbg->SetActive(!gazes);
    if (figure_) figure_->isClick = !gazes;
}

void Page_DormitoryInteraction::AskToEnd() {
    using LocalizationManager::GetLocalString;
    Page_Dialog::Show(GetLocalString("UI_Interaction_Close_Title"), GetLocalString("UI_Interaction_Close_Desc"),
                      OkAndCancel(WhileOpen().Guard([this] { EndDate(); })));
    // The listener set up in OnOpenUI enables the figure again once the dialog has gone.
    Util::SetEnabled(figure_, false);
}

} // namespace game
