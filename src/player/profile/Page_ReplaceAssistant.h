#pragma once
#include "cards/model/Liking.h"
#include "common/widgets/SortButton.h"
#include "roles/widgets/Com_CardEntity.h"
#include "ui/kit/RowList.h"
#include "ui/kit/UnitPicture.h"

namespace game {

/// The page on which the player chooses the role or card that stands in the city and on his profile.
class Page_ReplaceAssistant final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;

    void Select(int unitId);
    void Confirm();

    RowList<Com_CardEntity, ILiking> candidates_{this, "List_Content", {.cell = kCardTileSize, .perLine = 7}};
    UnitPicture selected_{this, "SkeG_Role", "Tran_Card"};
    View<SortButton> GO_Sort{this, "GO_Sort"};
    View<Node> GO_Sure{this, "GO_Sure"};
};

} // namespace game
