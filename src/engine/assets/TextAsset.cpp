/*
 * Registers a reader that copies the source bytes unchanged into a TextAsset, on any thread.
 */
#include "engine/assets/TextAsset.h"

#include "engine/assets/AssetReader.h"

namespace engine {

static const bool kTextAssetReader = RegisterAssetReader(
    AssetKind::Text, [](const AssetSource& source) { return std::make_shared<TextAsset>(std::string(source.bytes)); },
    ReadOn::AnyThread);

} // namespace engine
