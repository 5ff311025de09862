#pragma once
#include "maze/MazeKit.h"
#include "ui/kit/Strip.h"

namespace game {

/// The icon of an active buff, with the turns that it has left.
class Com_MarzeBuff final : public UIBase {
public:
    void Refresh(const MarzeBuff& buff);

private:
    View<Image> Img_Buff{this, "Img_Buff"};
    View<Text> Txt_Count{this, "Txt_Count"};
};

/// Names an active buff.
class Page_MarzeBuffDesc final : public UIBase {
public:
    void Init(const MarzeBuff& buff);

private:
    void OnCreate() override;

    View<Text> Txt_Content{this, "Txt_Content"};
    View<Node> Shade{this, "Shade"}, Img_Close{this, "Img_Close"};
};

/// A buff that is on offer.
class Com_SelectBuff final : public UIBase {
public:
    void Refresh(int buffId, bool selected);

private:
    View<Node> GO_Select{this, "GO_Select"}, GO_kuang{this, "GO_kuang"};
    View<Image> Img_Buff{this, "Img_Buff"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// Lets the player take one of the buffs that a box offers.
class Page_MarzeSelectBuff final : public UIBase {
public:
    void InitData(int boxId) { boxId_ = boxId; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    Strip<Com_SelectBuff> buffs_{this, "Tran_Buffs"};
    View<Node> Tran_Ensure{this, "Tran_Ensure"}, Tran_CloseBtn{this, "Tran_CloseBtn"};
    int boxId_ = 0;
    std::optional<int> chosenBuff_;
};

} // namespace game
