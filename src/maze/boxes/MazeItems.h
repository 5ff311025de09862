#pragma once
#include "common/widgets/Com_Item.h"
#include "maze/entrance/MazeTeams.h"
#include "ui/kit/RowList.h"

namespace game {

/// The tile of a maze item.
class Com_MarzeItem final : public UIBase {
public:
    /// `labelled` shows its name and its count.
    void Refresh(const MarzeItem& item, bool labelled);

private:
    View<Com_Item> icon_{this, "Icon"};
};

/// Lists the maze items.
class Page_MarzeBackpack final : public UIBase {
public:
    /// Opens the list. With `look` the items can't be used.
    static void Open(bool look);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    RowList<Com_MarzeItem, MarzeItem> items_{this, "Tran_ItemList", {.cell = {300, 240}, .perLine = 4}};
    View<Node> Shade{this, "Shade"}, Tran_CloseBtn{this, "Tran_CloseBtn"};
    bool look_ = false;
};

/// Explains a maze item and offers to use it.
class Page_MarzeItemTips final : public UIBase {
public:
    /// `boxId` is the box on which it is to be used, or 0. With a box the page posts "CANCLE_USER_MARZEITEM" when it
    /// closes. Without one, an item that needs a box is handed to the map by "ITEM_USE_TO_MARZE_MAP".
    static void Open(const MarzeItem& item, bool look, int boxId = 0);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Refresh(const MarzeItem& item, bool look, int boxId);
    void Use();

    View<Com_MarzeItem> comItem_{this, "Tran_Item"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> Tran_Ensure{this, "Tran_Ensure"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_CloseBtn{this, "Tran_CloseBtn"};
    const MarzeItemCSVDataInfo* item_ = nullptr;
    int boxId_ = 0;
};

/// Lets the player choose the team that an item heals or revives.
class Page_MarzeItemTeam final : public UIBase {
public:
    void InitData(const MarzeItemCSVDataInfo& item) { item_ = &item; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void Choose(const MarzeGroup& team);

    Strip<Com_TeamHp> teams_{this, "Tran_Teams"};
    View<Node> Tran_Ensure{this, "Tran_Ensure"}, Tran_CloseBtn{this, "Tran_CloseBtn"};
    const MarzeItemCSVDataInfo* item_ = nullptr;
    std::optional<int> chosenTeam_;
};

} // namespace game
