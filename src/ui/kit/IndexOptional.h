#pragma once
#include <functional>
#include <utility>

#include "framework/Namespace.h"

namespace game {

/// A callback of a list. It takes these arguments, and may take the index of the row after them.
template <class... Args>
class IndexOptional : public std::function<void(Args..., int)> {
public:
    IndexOptional() = default;
    template <std::invocable<Args..., int> Function>
    IndexOptional(Function function) : Base(std::move(function)) {}
    template <std::invocable<Args...> Function>
        requires(!std::invocable<Function, Args..., int>)
    IndexOptional(Function function)
        : Base([function = std::move(function)](Args... args, int) mutable { std::invoke(function, args...); }) {}

private:
    using Base = std::function<void(Args..., int)>;
};

} // namespace game
