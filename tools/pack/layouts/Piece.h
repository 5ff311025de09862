#pragma once
#include "engine/base/Json.h"

namespace pack {

/// A node that layouts use by its name, with parameters that stand in it as "$name". See content/layouts/README.md.
class Piece {
public:
    explicit Piece(engine::Json definition);

    /// The node that a use of the piece stands for: the members of `use` are the values of the parameters, and all
    /// others lie over those of the piece. It may be another piece in its turn.
    engine::Json Apply(engine::Json use) const;

private:
    engine::Json body_;
    /// The parameters, with the values that they have when a use says nothing.
    engine::Json parameters_;
};

/// Puts the values in the places of their "$name". A member whose value becomes null is left out, and a list takes
/// the place of a name in a list with all its elements. Unknown names stay.
void Substitute(engine::Json& json, const engine::Json& values);

/// The nodes that a child stands for: as many as its "each" says, without those that "if" and "unless" rule out.
std::vector<engine::Json> CopiesOf(engine::Json child);

/// Takes "if" and "unless" out of a node or component, and tells whether it is wanted.
bool TakeConditions(engine::Json& object);

/// Whether a member of a node names a component class, as "Text" does.
bool NamesComponent(std::string_view member);

} // namespace pack
