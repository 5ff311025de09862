#pragma once
#include "card_detail/handbook/Com_HandBookEntry.h"
#include "common/widgets/Com_Menu.h"
#include "tables/system/HandBook.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

class Com_HandBookPartner_Card final : public Com_HandBookEntry {
public:
    void Fresh(const HandBookPartnerCSVDataInfo* entry);

private:
    View<Image> Img_Quality{this, "Img_Quality"}, Img_Element{this, "Img_Element"};
};

class Com_HandBookPartner_Role final : public Com_HandBookEntry {
public:
    void Fresh(const HandBookPartnerCSVDataInfo* entry);
};

/// The book of all roles and cards. Its tab and its filter of qualities stay as the player has left them.
class Page_HandBookPartner final : public UIBase, private IMenuController {
private:
    using Entry = const HandBookPartnerCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    int GetMenuCount() override { return static_cast<int>(qualities_.size()); }
    std::string GetMenuValueByIndex(int index) override;
    void SelectMenu(int index) override;

    Tabs tabs_{this, "Tran_Toggle", {"Tran_Roles", "Tran_Cards"}};
    RowList<Com_HandBookPartner_Role, Entry> roles_{this, "List_Roles", {.cell = {560, 740}, .horizontal = true}};
    RowList<Com_HandBookPartner_Card, Entry> cards_{this, "List_Cards", {.cell = {244, 372}, .perLine = 9}};
    View<Com_Menu> filter_{this, "Tran_Filter"};
    /// What the filter offers; 0 stands for all.
    std::vector<int> qualities_{0};
    int filterQuality_ = 0;
};

} // namespace game
