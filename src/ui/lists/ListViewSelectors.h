#pragma once
#include "ui/lists/ListView.h"

namespace game {

/// A view that can show whether it is the selected one.
class IListViewSelector {
public:
    virtual void SelectItem(bool isSelect) = 0;

protected:
    ~IListViewSelector() = default;
};

/// Keeps one index of a ListView selected. The page calls LoadSelect whenever it fills a view.
class ListViewSingleSelector {
public:
    explicit ListViewSingleSelector(Ref<ListView> listv, int defaltSelect = -1);

    int SelectIndex() const { return selected_; }
    /// Has the old and the new item filled again. A negative index selects none.
    void SetSelect(int index);
    /// Tells a view whether its index is the selected one. Does nothing without a view.
    void LoadSelect(int index, IListViewSelector* selectitem) const;
    /// Tells an item whether it is selected, if it has a view that can show that.
    void LoadSelect(int index, ListViewItemBase& item) const;

private:
    Ref<ListView> list_;
    int selected_;
};

/// Lets the selected item of a ListView grow, and the one before it shrink back.
class ListViewScaleSingleSelector final : public Component, public IListViewCreateInner {
public:
    /// `from` and `to` are widths with `isX`, else heights. It ends with the list; without one there is none.
    static Ref<ListViewScaleSingleSelector> CreateSelector(Ref<ListView> listv, float from, float to, float time,
                                                           bool isX, int defaltSelect = -1);

    int SelectIndex() const { return growing_.index; }
    void SetSelect(int index);
    /// Selects without letting another one shrink.
    void SetDefaultSelect(int index);

    void ChangeInnerData(ListView& list) override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Change {
        int index = -1;
        bool done = false;
    };
    bool Has(int index) const { return list_ && list_->Has(index); }
    void Advance(Change& change, float step, float goal);
    void Resize(int index, float length);

    Ref<ListView> list_;
    Axis axis_ = &Vec2::y;
    float from_ = 0, to_ = 0;
    /// Units per second.
    float speed_ = 0;
    Change growing_, shrinking_;
};

} // namespace game
