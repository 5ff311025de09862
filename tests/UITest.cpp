/*
 * Builds a template from JSON in memory and caches it under the component's name, where the asset
 * manager finds it like a loaded one.
 */
#include "UITest.h"

#include <nlohmann/json.hpp>

#include "engine/assets/Bundles.h"
#include "engine/assets/ObjectReader.h"
#include "engine/assets/Template.h"
#include "engine/base/Json.h"
#include "engine/scene/Life.h"

namespace game {

void AddTestTemplate(const std::string& name, std::string_view children) {
    Json object{{"name", name}, {"layer", "UI"}, {"children", ParseJson(children)}};
    object["components"].push_back({{"type", name}});
    object["components"].push_back(
        {{"type", "Meant"}, {"flaws", {"overflow", "covered", "small", "offscreen", "blank"}}});
    // Only pages get a canvas and a ray caster; a part goes without.
    if (name.starts_with("Page_"))
        for (const char* type : {"Canvas", "RayCaster"}) object["components"].push_back({{"type", type}});

    const Life::Patterns patterns;
    // Whatever asset the children name, the reader gets the white one of that kind.
    ObjectReader reader(name, [](AssetKind kind, std::string_view) { return WhiteAsset(kind); });
    AssetLoadManager::CacheAsset("Resource", name, std::make_shared<Template>(reader.Build(object)));
}

} // namespace game
