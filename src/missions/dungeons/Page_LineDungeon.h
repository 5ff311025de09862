#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/missions/Dungeon.h"
#include "ui/kit/Strip.h"

namespace game {

/// The entry of one line: the floors that are passed, and why it cannot be entered, if so.
class Com_LineDungeon final : public UIBase {
public:
    void InitItemData(const LineDungeonTypeCSVDataInfo& line);
    /// Opens the floors of the line, or tells the player which floor he has to win first. Does nothing while the
    /// activity of the line is closed.
    void Select() const;

private:
    View<Node> Tran_Body{this, "Tran_Body"}, Tran_OpenTime{this, "Tran_OpenTime"}, Tran_Lock{this, "Tran_Lock"};
    View<Node> Img_RedPoint{this, "Img_RedPoint"};
    View<Image> Img_Glow{this, "Img_Glow"}, Img_Type{this, "Img_Type"};
    View<Text> Txt_Num{this, "Txt_Num"}, Txt_Name{this, "Txt_Name"};
    View<Text> Txt_OpenTime{this, "Txt_OpenTime"}, Txt_lock{this, "Txt_lock"};

    const LineDungeonTypeCSVDataInfo* line_ = nullptr;
};

/// Lets the player choose a line dungeon.
class Page_LineDungeon final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;

    Strip<Com_LineDungeon> lines_{this, "Tran_Lines"};
};

} // namespace game
