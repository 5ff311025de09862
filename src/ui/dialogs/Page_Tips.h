#pragma once
#include "ui/pages/UIManagerEx.h"

namespace game {

/// A frame beside what the player has pressed, around a part that explains it. A tap anywhere else closes it.
///
///     UIManagerEx::Instance().OpenUI<Page_Tips>([=](Page_Tips& tips) {
///         tips.LoadTip<Com_EquipTip>(true)->Refresh(equip);
///         tips.setTipsContent(place, {}, size);
///     });
class Page_Tips final : public UIBase {
public:
    /// Puts a T into the frame until the page closes, in place of any other. `needbg` shows the frame itself.
    template <std::derived_from<UIBase> T>
    Ref<T> LoadTip(bool needbg) {
        ReleaseTip();
        const auto tip = UIManagerEx::Instance().OnCreatUI<T>();
        SetTip(tip, needbg);
        return tip;
    }
    /// A tap on the background calls `closeAction`; with `handleClose` it is up to that to close the page. Without
    /// `raycast` such taps reach the pages below.
    void setTipsContent(Vec2 framePosition, Vec2 contentPosition, Vec2 frameSize, bool handleClose = false,
                        Action closeAction = {}, bool raycast = true);
    void RefreshTips(Vec2 framePosition, Vec2 contentPosition, Vec2 frameSize);
    /// The tap on the background.
    void onClose();

    void OnCreate() override;
    /// Fills the part in the frame.
    void Fill() override;
    void OnCloseUI() override;

private:
    void SetTip(Ref<UIBase> tip, bool framed);
    void ReleaseTip();

    View<Node> Tran_Tips{this, "Tran_Tips"};
    Ref<UIBase> tip_;
    bool handleClose_ = false;
    Action closeAction_;
};

} // namespace game
