#pragma once
#include "engine/ui/Image.h"
#include "ui/kit/RowList.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {

/// One portrait to choose.
class Com_ChangeLetterHead final : public UIBase, public IListViewSelector {
public:
    void Refresh(int unitId);
    void SelectItem(bool isSelect) override { Img_Select->SetActive(isSelect); }

private:
    View<Image> Img_head{this, "Img_head"};
    View<Node> Img_Select{this, "Img_Select"};
};

/// Lets the player guess who writes an anonymous series, by giving it the portrait of one of his units.
class Page_ChangeLetterHead final : public UIBase {
public:
    /// Called by the opener.
    void SetPageData(int unitId, int seriesId);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    /// The ids of the units, after 0 for the unknown writer.
    RowList<Com_ChangeLetterHead, int> heads_{this, "Tran_HeadList", {.cell = {245, 220}, .perLine = 5}};
    View<Node> Img_Close{this, "Img_Close"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    int currentUnitId_ = 0, seriesId_ = 0;
};

} // namespace game
