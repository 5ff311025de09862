#pragma once
#include "dormitory/dates/DatePage.h"
#include "engine/ui/ScrollView.h"
#include "ui/figures/TouchableFigure.h"

namespace game {

/// Lies on a scroll view that holds a figure. It keeps the figure quiet while the view is dragged, and restarts the
/// wait for its next gaze.
class DormitoryInteractionDrag final : public Component, public PointerHandler {
public:
    Ref<TouchableFigure> figure;

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
};

/// The end of a date that went well. The player touches the unit, or moves an enlarged picture of it under his gaze.
class Page_DormitoryInteraction final : public DatePage {
private:
    enum class FunctionTag { Gaze, Move };

    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void EnterMode(FunctionTag mode);
    void AskToEnd();

    View<ScrollView> scroll_{this, "Tran_RoleShow"};
    View<Node> Tran_Content{this, "Tran_Content"}, Img_Bg{this, "Img_Bg"}, Tran_gaze{this, "Tran_gaze"},
        Tran_move{this, "Tran_move"}, Img_gazeSelectbg{this, "Img_gazeSelectbg"},
        Img_moveSelectbg{this, "Img_moveSelectbg"}, Img_Choose{this, "Img_Choose"},
        Img_RoleTalkBg{this, "Img_RoleTalkBg"};
    View<Text> Txt_RoleTalk{this, "Txt_RoleTalk"};
    Ref<TouchableFigure> figure_;
    FunctionTag mode_ = FunctionTag::Move;
};

} // namespace game
