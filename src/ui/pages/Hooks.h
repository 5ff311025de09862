#pragma once
#include "engine/base/Log.h"
#include "framework/Namespace.h"

namespace game {

/// Runs code of a page so that what it throws is logged, after the prefix, and ends nothing else.
void RunHook(auto&& hook, std::string_view prefix = "Exception") {
    try {
        hook();
    } catch (...) {
        log::Error("{}{}", prefix, log::MessageOf(std::current_exception()));
    }
}

} // namespace game
