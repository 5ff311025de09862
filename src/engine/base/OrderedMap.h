#pragma once
#include <algorithm>
#include <cstdint>
#include <iterator>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// A map whose entries are visited in the order in which their keys were added. It may be changed during a loop over
/// it: removed entries are skipped, those added at the end are still visited, and the current entry stays readable
/// until the loop goes on. Entries never move, so references to values hold until their keys are removed.
template <class Key, class Value>
class OrderedMap {
    using Item = std::pair<const Key, Value>;
    struct Entry {
        Entry(std::uint64_t n, const Key& key)
            : number(n), item(std::piecewise_construct, std::tie(key), std::tuple()) {}
        std::uint64_t number;
        Item item;
    };

public:
    template <class Visited>
    class Walk {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Item;
        using difference_type = std::ptrdiff_t;
        using pointer = Visited*;
        using reference = Visited&;

        Walk() = default;
        Visited& operator*() const { return entry_->item; }
        Visited* operator->() const { return &entry_->item; }
        Walk& operator++() {
            place_ = map_->PlaceAfter(entry_->number, place_);
            entry_ = map_->At(place_);
            return *this;
        }
        Walk operator++(int) { return std::exchange(*this, ++Walk(*this)); }
        bool operator==(const Walk& other) const { return entry_ == other.entry_; }

    private:
        friend OrderedMap;
        Walk(const OrderedMap* map, size_t place) : map_(map), place_(place), entry_(map->At(place)) {}
        const OrderedMap* map_ = nullptr;
        size_t place_ = 0;
        std::shared_ptr<Entry> entry_;
    };
    using iterator = Walk<Item>;
    using const_iterator = Walk<const Item>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Item> items) {
        for (const auto& [key, value] : items) (*this)[key] = value;
    }
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) (*this)[key] = value;
    }
    OrderedMap(OrderedMap&&) noexcept = default;
    /// The numbers of the entries go on, so a loop that is under way visits the new entries and none of the old ones.
    OrderedMap& operator=(OrderedMap other) {
        Clear();
        for (auto& [key, value] : other) (*this)[key] = std::move(value);
        return *this;
    }

    iterator begin() { return {this, 0}; }
    iterator end() { return {}; }
    const_iterator begin() const { return {this, 0}; }
    const_iterator end() const { return {}; }

    int Count() const { return static_cast<int>(entries_.size()); }
    bool Empty() const { return entries_.empty(); }
    bool Contains(const Key& key) const { return byKey_.contains(key); }

    /// The value, or null when there is no such key.
    Value* Find(const Key& key) {
        const auto found = byKey_.find(key);
        return found == byKey_.end() ? nullptr : &found->second->item.second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

    /// The value of the key. A new key gets an empty value and the last place; a known one keeps its place.
    Value& operator[](const Key& key) {
        if (Value* known = Find(key)) return *known;
        auto& entry = *entries_.emplace_back(std::make_shared<Entry>(++lastNumber_, key));
        byKey_.emplace(key, &entry);
        return entry.item.second;
    }

    /// Tells whether there was such a key.
    bool Remove(const Key& key) {
        const auto found = byKey_.find(key);
        if (found == byKey_.end()) return false;
        const auto place = std::ranges::lower_bound(entries_, found->second->number, {}, &Entry::number);
        // Kept until the map is whole again, since what the value holds may look at it while it goes.
        const auto removed = *place;
        entries_.erase(place);
        byKey_.erase(found);
        return true;
    }
    void Clear() {
        const auto removed = std::exchange(entries_, {});
        byKey_.clear();
    }

private:
    std::shared_ptr<Entry> At(size_t place) const { return place < entries_.size() ? entries_[place] : nullptr; }
    size_t PlaceAfter(std::uint64_t number, size_t place) const {
        if (place < entries_.size() && entries_[place]->number == number) return place + 1;
        return static_cast<size_t>(std::ranges::upper_bound(entries_, number, {}, &Entry::number) - entries_.begin());
    }

    /// Sorted by rising number, so that a loop finds its place again after any change.
    std::vector<std::shared_ptr<Entry>> entries_;
    std::unordered_map<Key, Entry*> byKey_;
    std::uint64_t lastNumber_ = 0;
};

} // namespace engine
