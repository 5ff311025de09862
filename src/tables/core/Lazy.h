#pragma once
#include <memory>

#include "framework/Namespace.h"

namespace game {

/// A value that a row works out on first use and keeps. For what comes of one cell alone there is Cell.
///
///     const ProBox& GetPro() const { return pro_.Get([&] { return Sum(First, Second); }); }
template <class T>
class Lazy {
public:
    const T& Get(auto&& make) const {
        if (!value_) value_ = std::make_unique<const T>(make());
        return *value_;
    }
    bool Valid() const { return value_ != nullptr; }

private:
    mutable std::unique_ptr<const T> value_;
};

} // namespace game
