#pragma once
#include "engine/scene/Component.h"
#include "pack/Content.h"

namespace pack {

/// A plain template for a page, row or part that nobody has drawn yet, made from the widgets that its class declares:
/// titled, with a way out, each in sight and in reach; content/README.md tells the rules. The same object JSON as any
/// other template, so it can also be the start of a real one.
engine::Json StandIn(const engine::ComponentType& type, const Content& content);

/// Adds one for every registered class that declares widgets, or is named as pages and parts are, and has no template
/// in the content.
void AddStandIns(Content& content);

} // namespace pack
