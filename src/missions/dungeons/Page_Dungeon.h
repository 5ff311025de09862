#pragma once
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "ui/kit/Strip.h"

namespace game {

struct DungeonTypeCSVDataInfo;

/// The card of one kind of dungeon. While its feature is locked it is grey and says what the player has to do.
class Com_Dungeon : public UIBase {
public:
    void InitItemData(const DungeonTypeCSVDataInfo& row);

private:
    View<Node> Tran_Dungeon{this, "Tran_Dungeon"}, Tran_RedPoint{this, "Tran_RedPoint"}, Tran_Lock{this, "Tran_Lock"};
    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_SecTitle{this, "Txt_SecTitle"}, Txt_lock{this, "Txt_lock"};
};

/// A Com_Dungeon with a layout of its own, for a hub of challenges that is filled from the table.
class Com_Challenge final : public Com_Dungeon {};

/// The hub of the dungeons: a card for each kind that the constant DUNGEON_PAGE_VIEW lists.
class Page_Dungeon final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    Strip<Com_Dungeon> cards_{this, "Tran_DungeonList"};
    std::vector<const DungeonTypeCSVDataInfo*> rows_;
};

} // namespace game
