#pragma once
#include <string>

#include "framework/base/Port.h"

namespace game {

/// Set by the mall. Hands a text of the platform to the mask of a payment, if that is open. The bus would not do,
/// because a switch of scenes empties it.
inline Port<void(const std::string& text)> tellPayMask;
/// Set by the mall. The stand-in of the platform takes no money, and has a development server deliver the product.
inline Port<void(const std::string& sku)> deliverUnpaid;

} // namespace game
