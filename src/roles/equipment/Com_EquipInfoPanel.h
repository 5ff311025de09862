#pragma once
#include "roles/model/Item.h"
#include "roles/widgets/Com_EquipPanel.h"

namespace game {

/// The popup about a piece that the player owns, with its wearer and all that can be done to it. It lies in Page_Tips.
class Com_EquipInfoPanel final : public UIBase {
public:
    /// Where it was opened. From the bag a piece can only be locked and sold.
    enum class Mode { Role, Bag };

    static void Show(std::int64_t equipUid, Mode mode);

private:
    void OnCreate() override;
    void Init(std::int64_t equipUid, Mode mode);
    void Fill() override;
    /// Binds a button whose action needs the piece, and which in the bag may do nothing.
    void TapWithPiece(Ref<Node> button, bool roleModeOnly, std::function<void(const Equip&)> action);
    void AskToSell();
    EquipPtr Piece() const;

    View<Com_EquipPanel> equipPanel_{this, "Details"};
    View<Node> Tran_Wearer{this, "Tran_Wearer"}, Txt_NoRole{this, "Txt_NoRole"}, Img_Locked{this, "Img_Locked"};
    View<Image> Img_Head{this, "Img_Head"};
    View<Text> Txt_RoleName{this, "Txt_RoleName"};
    View<Node> Btn_Switch{this, "Btn_Switch"}, Btn_Unload{this, "Btn_Unload"}, Btn_Lock{this, "Btn_Lock"};
    View<Node> Btn_Strengthen{this, "Btn_Strengthen"}, Btn_Sell{this, "Btn_Sell"};
    std::int64_t equipUid_ = 0;
    Mode mode_ = Mode::Bag;
};

} // namespace game
