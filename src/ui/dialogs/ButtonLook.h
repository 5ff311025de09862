#pragma once

namespace game {

/// The looks that Com_DialogBtn::FreshButton gives a button. The last is for what somebody else has to agree to.
enum ButtonLook { kUnusedButton, kPlainButton, kConfirmButton, kRequestButton };

} // namespace game
