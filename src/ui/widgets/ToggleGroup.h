#pragma once
#include <vector>

#include "ui/FaceRef.h"
#include "ui/pages/UIBase.h"

namespace game {

class ToggleGroupItem;

/// Decides for the tabs of a group, and gives them their look. Mostly the page does.
class IToggleGroupItem {
public:
    /// Whether the tab is shown at all.
    virtual bool CheckEnable(ToggleGroupItem& /*item*/) { return true; }
    /// Whether a tap selects it.
    virtual bool CheckClick(ToggleGroupItem& /*item*/) { return true; }
    virtual void OnStateChange(bool flag, ToggleGroupItem& item) = 0;
    virtual void OnPageOpen(ToggleGroupItem& /*item*/) {}

protected:
    ~IToggleGroupItem() = default;
};

/// A bar of tabs, of which at most one is selected.
///
///     Tran_Tabs->Load([this](int tab) { ShowTab(tab); }, 0);
class ToggleGroup final : public Component {
public:
    static constexpr int kNone = -1;
    using OnSelect = std::function<void(int index)>;

    /// Begins afresh with the tabs below it that are not hidden, and selects one, unless that is kNone.
    void Load(OnSelect onSelect, int select, FaceRef<IToggleGroupItem> handler = {});

    int Select() const { return select_; }
    /// The index is cut to the tabs; in place of one that is not enabled it takes the first that is. Only a change is
    /// told.
    void SetSelect(int index);
    /// Selects a tab and tells of it even when it was selected before. An index below 0 means the present selection.
    void Fresh(int select = kNone);
    /// Asks the tabs anew whether they are enabled, and forgets the selection without a word.
    void SetDefault();
    /// Passed on to every tab.
    void OnPageOpen();

    int Count() const { return static_cast<int>(items_.size()); }
    /// Returns null when there is no such tab.
    Ref<ToggleGroupItem> Item(int index) const;
    Ref<ToggleGroupItem> SelectItem() const { return Item(select_); }

private:
    void TellSelection() const;

    std::vector<Ref<ToggleGroupItem>> items_;
    int select_ = kNone;
    /// The tab that looks selected, which it still does after SetDefault.
    int lit_ = 0;
    OnSelect onSelect_;
};

/// The base of all tabs. What it doesn't override it asks of its handler, if there is one.
class ToggleGroupItem : public UIBase {
public:
    /// An override binds the tap, by SetClick.
    virtual void Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler);
    virtual void OnStateChange(bool flag);
    virtual void OnPageOpen();
    virtual bool CheckEnable();

    Ref<ToggleGroup> Group() const { return group_; }
    int Index() const { return index_; }
    /// Whether it is shown and can be selected.
    bool Enable() const { return enable_; }
    void FreshEnable();

    void SetClick(AnyNode target);
    using UIBase::OnClick;
    /// Selects it, unless the handler refuses.
    void OnClick();

private:
    Ref<ToggleGroup> group_;
    Ref<IToggleGroupItem> handler_;
    int index_ = 0;
    bool enable_ = false;
};

/// A tab with a node for each of its two looks; any of its nodes may be left out. Without a handler it is its own.
class CheckToggleGroupItem : public ToggleGroupItem, public IToggleGroupItem {
public:
    /// Returns the node that is tapped, if it is not the tab itself.
    Ref<Node> Click() const { return click_; }
    Ref<Node> Select() const { return select_; }
    Ref<Node> UnSelect() const { return unSelect_; }
    /// Returns the mark of a lock. Load hides it, and the handler may show it.
    Ref<Node> LockNode() const { return lockNode_; }

    void Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) override;
    void OnStateChange(bool flag, ToggleGroupItem& item) override;
    using IToggleGroupItem::CheckEnable, IToggleGroupItem::OnPageOpen;
    using ToggleGroupItem::CheckEnable, ToggleGroupItem::OnPageOpen, ToggleGroupItem::OnStateChange;
    static void Describe(Fields& fields);

private:
    Ref<Node> click_, select_, unSelect_, lockNode_;
};

/// A tab with two labels, whose own graphic is seen while it is selected. It asks no handler.
class CommonToggleGroupItem : public ToggleGroupItem {
public:
    void Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) override;
    void OnStateChange(bool flag) override;
    static void Describe(Fields& fields);

private:
    Ref<Node> btn_, selectedName_, normalName_;
};

} // namespace game
