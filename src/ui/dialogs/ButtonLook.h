#pragma once

namespace game {

/// The looks that Com_DialogBtn::FreshButton gives a button.
enum ButtonLook { kUnusedButton, kPlainButton, kConfirmButton, kWarningButton };

} // namespace game
