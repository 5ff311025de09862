#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <ranges>
#include <vector>

#include "ui/kit/IndexOptional.h"
#include "ui/lists/ListView.h"
#include "ui/lists/LoopList.h"

namespace game {

struct RowShape {
    /// As many as the window has room for. Only for a LoopList that scrolls up and down.
    static constexpr int kAsFit = 0;

    Vec2 cell;
    /// How many cells lie side by side, across the direction in which the list scrolls.
    int perLine = 1;
    bool horizontal = false;
};

/// Says where a list is scrolled to when it gets other rows.
enum class Scroll { Stay, ToStart, ToEnd };

/// Marks the node of a template that a RowList fills with a ListView.
class ListArea final : public Component {
public:
    /// Left, top, right, bottom.
    Vec4 margins;
    Ref<ScrollBar> bar;

    static void Describe(Fields& fields);
};

/// All of a RowList that doesn't depend on the classes of its rows and records.
class Rows {
public:
    using Id = std::int64_t;

    Rows(const Rows&) = delete;
    Rows& operator=(const Rows&) = delete;
    virtual ~Rows() = default;

    int Count() const { return static_cast<int>(ids_.size()); }

    /// Fills the rows in sight again, or one of them.
    void Refill();
    void Refill(int index);
    /// Scrolls until the row is at the start of the window, or the list at its end. Ignores an index without a row.
    void ScrollTo(int index);

    /// The selection follows its id through Show, and ends when that is no longer among the rows. The rows that it
    /// leaves and enters are filled again; one that is an IListViewSelector is told after each filling.
    void Select(std::optional<Id> id);
    /// Selects by index. An index without a row ends the selection.
    void SelectAt(int index) { Select(IdAt(index)); }
    std::optional<Id> Selected() const { return selected_; }
    std::optional<int> SelectedIndex() const { return IndexOf(selected_); }
    bool IsSelected(int index) const { return selected_ && IdAt(index) == selected_; }

protected:
    Rows(UIBase& page, const ComponentType& row, RowShape shape);

    /// Shows a row for each id, and fills those in sight at once.
    void ShowIds(std::vector<Id> ids, Scroll scroll);
    bool Has(int index) const { return index >= 0 && index < Count(); }

    UIBase& Page() const { return page_; }
    const RowShape& Shape() const { return shape_; }
    Ref<UIBase> MakeRow();
    void Fill(UIBase& row, int index);

    void SetBinding(std::function<void(UIBase& row, int index)> bind) { bind_ = std::move(bind); }
    /// Calls `prepare` once for each row, both for those that exist and for those that will be made.
    void ForEachRow(std::function<void(UIBase& row)> prepare);
    /// Makes a tap handler that tells which index the row shows by then.
    Action WithIndex(UIBase& row, std::function<void(int index)> action);

    /// Returns null for an index out of sight.
    virtual Ref<UIBase> ShownRow(int index) = 0;

private:
    virtual void SetCount(int count, bool toStart) = 0;
    virtual void Locate(int index) = 0;
    virtual int ShownIndex(UIBase& row) = 0;

    std::optional<Id> IdAt(int index) const;
    std::optional<int> IndexOf(std::optional<Id> id) const;

    UIBase& page_;
    const ComponentType& rowType_;
    RowShape shape_;
    std::function<void(UIBase&, int)> bind_;
    std::vector<std::function<void(UIBase&)>> preparations_;
    std::vector<Ref<UIBase>> rows_;
    std::vector<Id> ids_;
    std::optional<Id> selected_;
};

/// Rows in a widget of this class.
template <class Widget>
class RowsIn;

template <>
class RowsIn<LoopList> : public Rows, private ILoopList {
public:
    /// Returns the widget, for the few things that this class doesn't offer.
    Ref<LoopList> Widget() const { return list_; }

protected:
    RowsIn(UIBase& page, const char* name, const ComponentType& row, RowShape shape)
        : Rows(page, row, shape), list_(&page, name) {}
    Ref<UIBase> ShownRow(int index) override { return list_->ItemAt(index); }

private:
    void SetCount(int count, bool toStart) override;
    void Locate(int index) override { list_->LocateItem(index); }
    int ShownIndex(UIBase& row) override { return static_cast<LoopListItem&>(row).Index(); }

    Vec2 GetItemBaseSize() override { return Shape().cell; }
    bool AllHaveBaseSize() override { return true; }
    Ref<LoopListItem> LoadItem() override { return static_cast<LoopListItem*>(MakeRow().Get()); }
    void ReleaseItem(LoopListItem& item) override { Destroy(item.Owner()); }
    void LoadItemData(LoopListItem& item) override { Fill(item, item.Index()); }

    View<LoopList> list_;
};

template <>
class RowsIn<ListView> : public Rows {
public:
    /// Returns the widget, for the few things that this class doesn't offer, such as rows of different sizes. Returns
    /// null when it can't be made.
    Ref<ListView> Widget();

protected:
    RowsIn(UIBase& page, const char* name, const ComponentType& row, RowShape shape)
        : Rows(page, row, shape), area_(&page, name) {}
    Ref<UIBase> ShownRow(int index) override;

private:
    void SetCount(int count, bool toStart) override;
    void Locate(int index) override;
    int ShownIndex(UIBase& row) override;

    View<ListArea> area_;
    Ref<ListView> list_;
};

/// A scrolling list of a page, declared like any other widget. V is the part that shows one row; the list makes as many
/// as can be seen and uses them again, so they keep nothing that belongs to an index.
///
///     RowList<Com_Mail, Mail> mails_{this, "Tran_MailList", {.cell = {596, 152}}};
///
///     void OnCreate() override {
///         mails_.Bind(&Com_Mail::Refresh);
///         mails_.OnTap([this](const Mail& mail) { mails_.Select(mail.Id), RefreshContent(); });
///     }
///     void Refresh() { mails_.Show(MailManager::Instance().Mails(), &Mail::Id); }
///
/// The list keeps its records until the next Show, whatever happens to the model. So a Record is a value, a shared_ptr,
/// an id or a pointer to a row of a table, and never a plain pointer into a model.
///
/// Rows that are LoopListItems go into the LoopList of that name and get the size of the cell. Any others, and those of
/// a RowList<V, Record, ListView>, lie in the middle of the cells of a ListView that is made in the ListArea of that
/// name.
template <std::derived_from<UIBase> V, std::copy_constructible Record,
          class W = std::conditional_t<std::derived_from<V, LoopListItem>, LoopList, ListView>>
    requires std::same_as<W, ListView> || std::derived_from<V, LoopListItem>
class RowList final : public RowsIn<W> {
public:
    /// Gets a copy of the record, so it may call Show.
    using TapHandler = IndexOptional<const Record&>;

    RowList(UIBase* page, const char* name, RowShape shape) : RowsIn<W>(*page, name, ComponentType::Of<V>(), shape) {}

    /// Sets the function that fills a row.
    void Bind(IndexOptional<V&, const Record&> bind) {
        this->SetBinding([this, bind = std::move(bind)](UIBase& row, int index) {
            bind(static_cast<V&>(row), records_[index], index);
        });
    }
    /// Calls `prepare` once for each row.
    void Prepare(std::function<void(V& row)> prepare) {
        this->ForEachRow([prepare = std::move(prepare)](UIBase& row) { prepare(static_cast<V&>(row)); });
    }
    /// Calls the handler when a row is tapped. Dragging a row still scrolls the list. With the style {} rows shrink
    /// while they are pressed.
    void OnTap(TapHandler tapped, TapStyle style = kPlain) {
        Prepare([this, tapped, style](V& row) { this->Page().Tap(row, style, WithRecord(row, tapped)); });
    }
    /// Calls the handler when a button of a row is tapped: OnTap(&Com_Task::Btn_Claim, [](const Task& task) { ... }).
    template <class T, class Row>
    void OnTap(View<T> Row::* button, TapHandler tapped) {
        Prepare([this, button, tapped](V& row) { this->Page().Tap(row.*button, WithRecord(row, tapped)); });
    }

    /// Shows a row for each record and fills those in sight, at once. `idOf` reads the id by which a record is
    /// selected.
    template <std::invocable<const Record&> IdOf>
    void Show(std::vector<Record> records, IdOf idOf, Scroll scroll = Scroll::Stay) {
        std::vector<Rows::Id> ids;
        for (const auto& record : records) ids.push_back(static_cast<Rows::Id>(std::invoke(idOf, record)));
        records_ = std::move(records);
        this->ShowIds(std::move(ids), scroll);
    }
    /// Shows records that are selected by their indexes.
    void Show(std::vector<Record> records, Scroll scroll = Scroll::Stay) {
        Rows::Id next = 0;
        const auto count = [&next](const Record&) { return next++; };
        Show(std::move(records), count, scroll);
    }

    const std::vector<Record>& Records() const { return records_; }
    std::optional<Record> SelectedRecord() const {
        const auto index = this->SelectedIndex();
        return index ? std::optional<Record>(records_[*index]) : std::nullopt;
    }
    /// Returns null for an index out of sight. Don't keep the row, since it will show other records.
    Ref<V> RowAt(int index) { return static_cast<V*>(this->ShownRow(index).Get()); }

private:
    Action WithRecord(V& row, TapHandler tapped) {
        return this->WithIndex(row, [this, tapped](int index) { tapped(Record(records_[index]), index); });
    }

    std::vector<Record> records_;
};

} // namespace game
