#pragma once
#include <string>

#include "framework/base/Port.h"

/// How the floors below the pages speak to the player. Set by the floor of the pages. All texts are localised already.
namespace game::prompts {

/// A short text that goes by itself.
inline Port<void(const std::string& text)> toast;
/// The message box above everything. Without `cancel` it has no second button.
inline Port<void(const std::string& text, Action confirm, Action cancel)> messageBox;
/// Raises or drops the mask that keeps touches off while the server is waited for. It does not count.
inline Port<void(bool raised)> waitMask;

} // namespace game::prompts
