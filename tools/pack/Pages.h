#pragma once
#include <string_view>

#include "engine/scene/Node.h"
#include "pack/Content.h"

/// Holds the layouts against the classes of pages and parts.
namespace pack {

/// Whether the page manager looks for templates in this bundle by the resource table.
bool IsPageBundle(std::string_view bundle);

/// The views that the components in a template declare and that it lacks, and a page's class and ray caster.
void CheckTemplate(const Source& source, engine::Node& top, Problems& problems);

/// Each page needs a layout that the page manager finds by its name. Any other class with views must be in some
/// template or scene.
void CheckClassesHaveLayouts(const Content& content, Problems& problems);

} // namespace pack
