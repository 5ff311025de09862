#pragma once
#include <functional>
#include <string>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Signal.h"
#include "framework/Namespace.h"

namespace game {

/// A value that reports its changes, for code that has to follow just this one.
template <class T>
class DataWacher {
public:
    using OnDataChange = std::function<void(const T& value, const T& preValue)>;
    /// Called with the new value and the one before.
    Signal<const T&, const T&> OnChange;

    DataWacher() = default;
    explicit DataWacher(T value) : data_(std::move(value)) {}

    const T& Value() const { return data_; }
    operator const T&() const { return data_; }
    /// Tells OnChange unless the value is the same as before.
    void SetValue(T value) {
        if (value == data_) return;
        const T before = std::exchange(data_, value);
        OnChange(value, before);
    }
    /// Sets it without telling.
    void Init(T value) { data_ = std::move(value); }
    /// Tells the value as it is, as both the new and the old one: to the callback, or without one to OnChange.
    void Fresh(const OnDataChange& callBack = {}) const {
        const T value = data_;
        callBack ? callBack(value, value) : OnChange(value, value);
    }

    /// An enumeration gives the name of its member where EnumName knows it.
    std::string ToString() const {
        if constexpr (requires { EnumName(data_); })
            return EnumName(data_);
        else
            return ToText(data_);
    }

private:
    T data_{};
};

} // namespace game
