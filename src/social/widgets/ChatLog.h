#pragma once
#include <functional>
#include <vector>

#include "engine/ui/ScrollView.h"
#include "ui/lists/Recycler.h"
#include "ui/pages/UIBase.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// The scrolling log of any chat: rows of different heights, the newest at the bottom. It follows new records while the
/// reader is at its end, and a new record costs the same however long the log is. The records stay in the model and are
/// read by index, so the page tells the log of every change at once.
///
///     ChatLog log_{this, "Tran_Log"};   // in the layout: {"is": "ChatLog", "name": "Tran_Log"}
///
///     log_.Bind<Com_ChatItem>([](Com_ChatItem& ruler, int index) { return ruler.HeightFor(TextAt(index)); },
///                             [](Com_ChatItem& row, int index) { row.Show(MessageAt(index)); });   // in OnCreate
///     log_.Reload(count), log_.ScrollToEnd();                                                      // in OnOpenUI
///     log_.Append(count);                                                                          // for a new record
class ChatLog {
public:
    ChatLog(UIBase* page, const char* name) : page_(*page), content_(page, name) {}

    /// `measure` returns the height of a record's row, and gets a hidden row to measure with. Rows are parts of any
    /// class; the log sets their width and height.
    template <std::derived_from<UIBase> Row>
    void Bind(std::function<float(Row& ruler, int index)> measure, std::function<void(Row& row, int index)> fill) {
        make_ = [](Ref<Node> parent) -> Ref<UIBase> { return UIManagerEx::Instance().OnCreatUI<Row>(parent); };
        measure_ = [measure](UIBase& ruler, int index) { return measure(static_cast<Row&>(ruler), index); };
        fill_ = [fill](UIBase& row, int index) { fill(static_cast<Row&>(row), index); };
        Connect();
    }
    /// Called after the log has moved or changed, for what depends on IsAtEnd or FirstVisible.
    Action moved;

    /// Measures and shows all records anew.
    void Reload(int count);
    /// Records were added at the end, and there are `count` now.
    void Append(int count);
    /// Fills the rows in sight again. Their heights stay.
    void Refill();
    /// Shows nothing, and so reads no record, until the next Reload. For a log that stops listening to its model.
    void Clear() { Reload(0); }

    void ScrollToEnd() { ScrollTo(Count()); }
    /// Puts a row at the top of the window, as far as the log reaches.
    void ScrollTo(int index);
    /// Whether the reader is at the end of the log. True while everything fits into the window.
    bool IsAtEnd() const;
    /// Returns the index of the first row in sight, or -1 when the log is empty.
    int FirstVisible() const;
    int Count() const { return static_cast<int>(edges_.size()) - 1; }

private:
    void Connect();
    Ref<UIBase> MakeRow();
    void MeasureNext();
    /// The distance of a row's top edge from the start of the log. Count() gives the length of the log.
    float TopOf(int index) const { return static_cast<float>(edges_[index]); }
    int IndexAt(float offset) const;
    float Offset() const { return content_->AnchoredPosition().y; }
    float MaxOffset() const;
    void MoveTo(float offset);
    void PlaceRows();

    UIBase& page_;
    View<Node> content_;
    Ref<ScrollView> scroll_;
    std::function<Ref<UIBase>(Ref<Node> parent)> make_;
    std::function<float(UIBase&, int)> measure_;
    std::function<void(UIBase&, int)> fill_;
    Ref<UIBase> ruler_;
    /// The top edge of each row, and the bottom edge of the last.
    std::vector<double> edges_{0};
    Recycler<UIBase> rows_;
};

} // namespace game
