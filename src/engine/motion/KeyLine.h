#pragma once
#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>
#include <vector>

#include "engine/base/Math.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Fields.h"

namespace engine {

/// A value that moves through keys. Where a key names no ease, the line runs smoothly through it, without overshoot:
/// it turns exactly at its highest and lowest keys. So a figure drawn with a few keys moves softly.
///
/// Files write it as a list of [time, value, ease] by rising time. A line of floats can serve as the ease of a tween,
/// which then passes the whole line, however long either of them is.
template <class T>
class KeyLine {
public:
    struct Key {
        float time = 0;
        T value{};
        /// How the value moves from the key before to this one. Without an ease it follows the smooth line.
        std::optional<Ease> ease{};
        T slope{};
    };

    KeyLine() = default;
    /// Keys by rising time. A line that ends where it began, over the whole length, is one that can go round.
    KeyLine(std::vector<Key> keys, float length) : keys_(std::move(keys)) { Smooth(length); }

    bool Empty() const { return keys_.empty(); }
    /// The time of the last key.
    float Length() const { return keys_.empty() ? 0 : keys_.back().time; }

    /// Returns the value at a time. Before the first key and after the last the value stands. Without keys there is
    /// only the empty value.
    T At(float time) const {
        if (keys_.empty()) return T();
        const auto next = std::ranges::upper_bound(keys_, time, {}, &Key::time);
        if (next == keys_.begin()) return keys_.front().value;
        const Key& from = *std::prev(next);
        if (next == keys_.end()) return from.value;
        const float span = next->time - from.time, t = (time - from.time) / span;
        if (next->ease) return Mix(from.value, next->value, Eased(*next->ease, t));

        T result = from.value;
        Key a = from, b = *next;
        const auto out = Numbers(result), v0 = Numbers(a.value), v1 = Numbers(b.value), s0 = Numbers(a.slope),
                   s1 = Numbers(b.slope);
        const float t2 = t * t, t3 = t2 * t;
        for (size_t i = 0; i < out.size(); ++i)
            out[i] = (2 * t3 - 3 * t2 + 1) * v0[i] + (t3 - 2 * t2 + t) * span * s0[i] + (3 * t2 - 2 * t3) * v1[i] +
                     (t3 - t2) * span * s1[i];
        return result;
    }

    /// The value after this part of its length, 0..1.
    T operator()(float part) const { return At(part * Length()); }

private:
    static T Mix(T from, T to, float t) {
        const auto out = Numbers(from), end = Numbers(to);
        for (size_t i = 0; i < out.size(); ++i) out[i] += (end[i] - out[i]) * t;
        return from;
    }

    void Smooth(float length) {
        const size_t count = keys_.size();
        if (count < 2) return;
        const bool round =
            keys_.front().time <= 0 && keys_.back().time >= length && keys_.front().value == keys_.back().value;
        for (size_t k = 0; k < count; ++k) {
            const bool end = k == 0 || k == count - 1;
            if (end && !round) continue; // starts and ends softly
            Key before = keys_[end ? count - 2 : k - 1], here = keys_[end ? count - 1 : k];
            Key next = keys_[end ? 0 : k], after = keys_[end ? 1 : k + 1];
            const float spanIn = here.time - before.time, spanOut = after.time - next.time;
            const auto out = Numbers(keys_[k].slope), v0 = Numbers(before.value), v1 = Numbers(here.value),
                       v2 = Numbers(after.value);
            for (size_t i = 0; i < out.size(); ++i) {
                const float in = (v1[i] - v0[i]) / spanIn, away = (v2[i] - v1[i]) / spanOut;
                if (in * away <= 0) continue; // turns here
                const float mean = (in * spanOut + away * spanIn) / (spanIn + spanOut);
                const float least = std::min({2 * std::abs(in), 2 * std::abs(away), std::abs(mean)});
                out[i] = std::copysign(least, in);
            }
        }
    }

    std::vector<Key> keys_;
};

/// The keys of a line as files write them. `read` makes a value of its JSON.
template <class T, class Read>
std::vector<typename KeyLine<T>::Key> ReadKeys(const Json& json, Read&& read) {
    std::vector<typename KeyLine<T>::Key> keys(detail::ListLength(json));
    for (size_t i = 0; i < keys.size(); ++i) {
        const Json& key = detail::ListItem(json, i);
        const size_t parts = detail::ListLength(key);
        if (parts < 2 || parts > 3) throw std::invalid_argument("a key is [time, value] or [time, value, ease]");
        keys[i].time = ValueOf<float>(detail::ListItem(key, 0));
        keys[i].value = read(detail::ListItem(key, 1));
        if (parts == 3) keys[i].ease = ValueOf<Ease>(detail::ListItem(key, 2));
        if (i > 0 && !(keys[i].time > keys[i - 1].time))
            throw std::invalid_argument("the keys are not in the order of time");
    }
    return keys;
}

template <class T>
void ReadValue(const Json& json, const ValueContext&, KeyLine<T>& line) {
    auto keys = ReadKeys<T>(json, [](const Json& value) { return ValueOf<T>(value); });
    const float length = keys.empty() ? 0 : keys.back().time;
    line = {std::move(keys), length};
}

} // namespace engine
