#pragma once
#include <functional>
#include <memory>
#include <ranges>
#include <vector>

#include "ui/kit/IndexOptional.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// A few parts of one class below a node of a page, whose layout group places them. It uses again those that it has,
/// makes the missing and hides the rest. For more than are in sight at once there is RowList.
///
///     Strip<Com_Attribute> attributes_{this, "Tran_AttrList"};
///
///     attributes_.Show(card.Attributes(), &Com_Attribute::Refresh);
///     stars_.Show(maxStar, [&](Com_Star& star, int index) { star.Light(index < stars); });
///     skills_.Show(card.Skills(), &Com_Skill::Refresh, [](const Skill& skill) { OpenSkillTip(skill); });
///     answers_.Show(answers, &Com_Answer::Refresh, [this](int id) { Give(id); }, {}); // they shrink while pressed
template <std::derived_from<UIBase> V>
class Strip {
public:
    /// Makes a view below the node. Returns null when it can't.
    using Make = std::function<Ref<V>(Ref<Node> parent)>;

    Strip(UIBase* page, const char* name) : Strip(page, name, MakePart) {}

    /// Shows so many views. `fill` gets each view with its index, and sets all that the view shows.
    void Show(int count, std::invocable<V&, int> auto fill) {
        tapped_ = {};
        Resize(count);
        for (int index = 0; index < count_; ++index) std::invoke(fill, *views_[index], index);
    }
    /// Shows a view for each record. `fill` gets the view and the record, and may take the index after them.
    template <std::ranges::random_access_range Records>
    void Show(const Records& records, IndexOptional<V&, const std::ranges::range_value_t<Records>&> fill) {
        Show(static_cast<int>(std::ranges::size(records)),
             [&](V& view, int index) { fill(view, std::ranges::begin(records)[index], index); });
    }
    /// Shows views that can be tapped. The strip keeps a copy of the records until the next Show, so `tapped`
    /// gets what the player sees, whatever has happened to the model.
    template <std::ranges::random_access_range Records>
    void Show(const Records& records, IndexOptional<V&, const std::ranges::range_value_t<Records>&> fill,
              IndexOptional<const std::ranges::range_value_t<Records>&> tapped, const TapStyle& style = kPlain) {
        using Kept = std::vector<std::ranges::range_value_t<Records>>;
        const auto kept = std::make_shared<const Kept>(std::ranges::begin(records), std::ranges::end(records));
        Show(*kept, std::move(fill));
        tapped_ = [kept, tapped = std::move(tapped)](int index) { tapped(kept->at(index), index); };
        for (int index = 0; index < count_; ++index)
            page_.Tap(views_[index], style, [this, index] { OnTapped(index); });
    }
    void Clear() { Resize(0); }

    int Count() const { return count_; }
    /// Returns null for an index that is not shown.
    Ref<V> At(int index) const { return index >= 0 && index < count_ ? views_[index] : nullptr; }
    Ref<Node> Parent() const { return parent_; }

protected:
    Strip(UIBase* page, const char* name, Make make) : page_(*page), parent_(page, name), make_(std::move(make)) {}
    static Ref<V> MakePart(Ref<Node> parent) { return UIManagerEx::Instance().OnCreatUI<V>(parent); }

private:
    void Resize(int count) {
        for (int index = Made(); index < count; ++index) {
            const auto view = make_(parent_);
            if (!view) break;
            views_.push_back(view);
        }
        count_ = std::clamp(count, 0, Made());
        for (int index = 0; index < Made(); ++index) views_[index]->Active(index < count_);
    }
    void OnTapped(int index) {
        if (const auto tapped = tapped_) tapped(index); // a copy, since it may call Show
    }
    int Made() const { return static_cast<int>(views_.size()); }

    UIBase& page_;
    View<Node> parent_;
    Make make_;
    std::function<void(int)> tapped_;
    std::vector<Ref<V>> views_;
    int count_ = 0;
};

} // namespace game
