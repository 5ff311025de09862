#pragma once
#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"

namespace pack {

/// How a picture becomes a sprite: what pictures.json in its folder says.
struct PictureSettings {
    engine::Vec2 pivot{0.5f, 0.5f};
    /// Left, bottom, right, top.
    engine::Vec4 border;
    /// Pixels per canvas unit. SVG files are drawn that fine.
    float scale = 1;
    /// Keeps it out of the atlas, so that it can be had as a texture too.
    bool ownTexture = false;
};

/// One asset to be packed: a file of the content folder.
struct Source {
    /// The file that problems name.
    std::string place;
    /// Sprite for all pictures.
    engine::AssetKind kind{};
    std::string name;
    /// As they will be stored, but pictures as they are in their file.
    std::string bytes;
    PictureSettings picture;
};

} // namespace pack
