/*
 * Reads the JSON of a template into a pattern, refusing anything but one object.
 */
#include "engine/assets/Template.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/ObjectReader.h"
#include "engine/base/Json.h"
#include "engine/scene/Life.h"

namespace engine {

static const bool kTemplateReader = RegisterAssetReader(AssetKind::Template, [](const AssetSource& source) {
    const Json json = ParseJson(source.bytes);
    if (!json.is_object()) throw std::invalid_argument("a template is one object");
    // Has to exist before Build runs, since Template takes over trees made within Life::Patterns.
    const Life::Patterns patterns;
    return std::make_shared<Template>(ObjectReader(source.name, source.find).Build(json));
});

} // namespace engine
