#pragma once
#include "common/widgets/SortButton.h"
#include "ui/kit/Strip.h"

namespace game {

/// One key of the sort panel. The chosen one is lit and has the arrow of the direction.
class Com_SortKey final : public UIBase {
public:
    void Refresh(const SortKey& key, CompareStruct order);

private:
    View<Node> Img_Selected{this, "Img_Selected"}, Img_Arrow{this, "Img_Arrow"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// The panel that drops from a SortButton and offers its keys. It stays open until the player taps beside it.
class Page_Sort final : public UIBase {
public:
    void Refresh(Ref<SortButton> button) { button_ = button; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;
    void ShowKeys();

    View<Node> Shade{this, "Shade"}, Tran_SortPanel{this, "Tran_SortPanel"};
    Strip<Com_SortKey> keys_{this, "Tran_SortList"};
    Ref<SortButton> button_;
};

} // namespace game
