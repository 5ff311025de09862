#pragma once
#include "framework/base/Prompts.h"
#include "tables/system/Localization.h"

namespace game {

/// A toast by its key, with the values in the places of {0}, {1} and so on.
template <std::convertible_to<FormatValue>... Values>
void Toast(std::string_view key, const Values&... values) {
    prompts::toast(LocalizationManager::GetFormatLocalString(key, values...));
}

/// A toast whose Chinese text stands in the code.
template <std::convertible_to<FormatValue>... Values>
void FixedToast(std::string_view text, const Values&... values) {
    prompts::toast(Format(LocalizationManager::FixedText(text), values...));
}

} // namespace game
