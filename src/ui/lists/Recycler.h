#pragma once
#include <algorithm>
#include <concepts>
#include <deque>
#include <map>
#include <vector>

#include "engine/scene/Ref.h"
#include "framework/Namespace.h"

namespace game {

/// The views of a list: which of them shows which index, and which wait to be used again.
template <class V>
class Recycler {
public:
    /// Returns all views, in the order in which they were made.
    const std::vector<Ref<V>>& All() const { return all_; }
    const std::map<int, Ref<V>>& Shown() const { return shown_; }
    /// Returns the views that show nothing. The one that has waited longest comes first.
    const std::deque<Ref<V>>& Spare() const { return spare_; }
    Ref<V> At(int index) const {
        const auto found = shown_.find(index);
        return found == shown_.end() ? Ref<V>() : found->second;
    }

    /// Makes spare ones until there are so many views in all, or until `make` gives none.
    void Reserve(int count, std::invocable auto&& make) {
        while (std::ssize(all_) < count && Add(make())) {
        }
    }

    /// Gives an index a spare view, else a new one; none when `make` gives none.
    Ref<V> Take(int index, std::invocable auto&& make) {
        if (spare_.empty() && !Add(make())) return {};
        const Ref<V> view = shown_[index] = spare_.front();
        spare_.pop_front();
        return view;
    }

    /// Gives an index the view of one that doesn't stay; none when all stay.
    Ref<V> TakeOver(int index, std::predicate<int> auto&& stays) {
        const auto leaving = std::ranges::find_if_not(shown_, stays, [](const auto& entry) { return entry.first; });
        if (leaving == shown_.end()) return {};
        auto entry = shown_.extract(leaving);
        entry.key() = index;
        return shown_.insert(std::move(entry)).position->second;
    }

    /// Takes their views from all indexes that don't stay, and has each of those views put out of sight.
    void KeepOnly(std::predicate<int> auto&& stays, std::invocable<V&> auto&& putAway) {
        std::vector<Ref<V>> leaving;
        std::erase_if(shown_, [&](const auto& entry) {
            if (stays(entry.first)) return false;
            leaving.push_back(entry.second);
            return true;
        });
        spare_.insert(spare_.end(), leaving.begin(), leaving.end());
        for (const auto& view : leaving)
            if (view) putAway(*view);
    }

    /// Forgets the views that somebody has destroyed, and tells whether there were any.
    bool ForgetGone() {
        if (std::erase(all_, nullptr) == 0) return false;
        std::erase(spare_, nullptr);
        std::erase_if(shown_, [](const auto& entry) { return !entry.second; });
        return true;
    }

private:
    bool Add(const Ref<V>& view) {
        if (!view) return false;
        all_.push_back(view);
        spare_.push_back(view);
        return true;
    }

    std::vector<Ref<V>> all_;
    std::map<int, Ref<V>> shown_;
    std::deque<Ref<V>> spare_;
};

} // namespace game
