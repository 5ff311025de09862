/*
 * Builds a whole book from a tile type, a table, a tip page and a few settings. Creation wires the
 * tiles, taps and tabs once, and each opening returns to the tab chosen last with the list at its
 * start. Fill reads the rows of the selected tab from the table.
 */
#pragma once
#include "card_detail/model/HandBookManager.h"
#include "common/widgets/TopBar.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// A book whose tabs show the entries of one TagType each. A tap on an entry that was found opens its tip.
template <class Tile, class Table, class Tip>
class HandBookPage : public UIBase {
protected:
    struct Book {
        const char* title;
        const char* lockedToast;
        // A pointer to a member function, so each book brings its own check and the tap handler
        // calls it on the manager's instance.
        bool (HandBookManager::*isFound)(int id) const;
        RowShape shape;
    };
    explicit HandBookPage(const Book& book) : book_(book), entries_(this, "Tran_Content", book.shape) {}

private:
    using Entry = typename Table::Rows::value_type;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override {
        entries_.Bind(&Tile::Fresh);
        entries_.OnTap([this](const Entry& entry) {
            if (!(HandBookManager::Instance().*book_.isFound)(entry->ID)) return Toast(book_.lockedToast);
            UIManagerEx::Instance().OpenUI<Tip>([entry](auto& tip) { tip.Fresh(*entry); });
        });
        tabs_.Load([this](int) {
            entries_.ScrollTo(0);
            Fill();
        });
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        ShowTopBar(*this, {.title = book_.title});
        // A negative selection becomes 0, the first tab, while a tab chosen earlier stays.
        tabs_.Begin(std::max(tabs_.Selected(), 0));
        entries_.ScrollTo(0);
    }
    // Tabs count from 0 and TagType from 1, so the third tab, index 2, shows type 3.
    void Fill() override { entries_.Show(Table::Instance().GetTypeData(tabs_.Selected() + 1)); }

    const Book book_;
    Tabs tabs_{this, "Tran_Toggle"};
    RowList<Tile, Entry> entries_;
};

} // namespace game
