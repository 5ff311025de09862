#pragma once
#include "activities/model/ActivityviewModle.h"
#include "engine/ui/RawImage.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the panels of the activity list. It shows the head that all of them have; their layouts are built on the
/// piece ActivityPanel. The page listens to the models, and calls Repaint of the panel that is shown.
class AbsActivityListUIBase : public UIBase {
public:
    virtual pb::ActivityListType Type() const = 0;
    /// The page calls this whenever the entry is selected.
    void Refresh(const ActivityviewModle::Entry& entry);
    /// Shows what the models hold now.
    virtual void Repaint() {}
    /// The page calls this when it is closed or covered. It ends WhileOpen.
    void Release() { WhileOpen().End(); }

protected:
    /// Shows what depends on the entry alone. Repaint follows.
    virtual void OnSelected() {}

    const ActivityviewModle::Entry& ListEntry() const { return *entry_; }
    /// Returns the activity, the paid draw or the first recharge of the entry.
    int Subject() const { return ActivityviewModle::SubjectOf(*entry_).value_or(0); }
    /// One of the entry's parameters. It is empty, or 0, when there is no such parameter.
    std::string Param(size_t index) const;
    int NumberParam(size_t index) const;
    /// Replaces the background of the layout, if a picture is named.
    void ShowBackground(std::string_view bundle, std::string_view asset);
    /// Returns the first and the last day of the activity; empty when it is not held.
    std::string Dates() const;

private:
    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<Text> Txt_Title{this, "Txt_Title"};
    View<Image> Img_Emblem{this, "Img_Emblem"};
    const ActivityviewModle::Entry* entry_ = nullptr;
};

} // namespace game
