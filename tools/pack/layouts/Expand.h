#pragma once
#include <functional>
#include <string>

#include "pack/layouts/Piece.h"

namespace pack {

/// Gives the piece that an "is" names, or null.
using FindPiece = std::function<const Piece*(const std::string& name)>;

/// Turns a layout into the object JSON that the engine reads. Throws what is wrong, with the path of the node.
engine::Json Expand(engine::Json layout, const FindPiece& findPiece);

} // namespace pack
