#pragma once
#include "UITest.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/ObjectReader.h"
#include "engine/assets/Template.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Life.h"
#include "framework/assets/AssetLoadManager.h"
#include "pack/Content.h"
#include "server/LocalServer.h"

namespace game {

/// For pages that only a test knows, with layouts that are made of the pieces of the theme. With the name of a folder
/// in the environment variable PICTURES the client draws, and Look saves what it shows there.
class ThemedPages : public UITest {
protected:
    ThemedPages() : UITest({.draw = Pictures() != nullptr}) {
        const auto content = server::LocalServer::SampleContent().parent_path();
        layouts_.AddPieces("layouts", files::Read(content / "layouts/theme.pieces.json"));
        palette_ = ParseJson(files::Read(content / "art/palette.json"));
    }

    void AddLayout(const std::string& name, std::string layout) {
        layouts_.AddLayout("layouts", name, std::move(layout));
        Json object = layouts_.Expanded(name);
        pack::ApplyPalette(object, palette_);

        const Life::Patterns patterns;
        ObjectReader reader(name, [](AssetKind kind, std::string_view asset) -> std::shared_ptr<Asset> {
            const auto colon = asset.find(':');
            if (colon == asset.npos) return WhiteAsset(kind);
            return AssetLoadManager::LoadAsset<Sprite>(asset.substr(0, colon), asset.substr(colon + 1));
        });
        AssetLoadManager::CacheAsset("Resource", name, std::make_shared<Template>(reader.Build(object)));
    }
    void Look(const std::string& name) {
        player_.Frames(3);
        if (Pictures()) player_.Picture().SavePng(files::Path(Pictures()) / (name + ".png"));
    }

private:
    static const char* Pictures() { return std::getenv("PICTURES"); }

    pack::Layouts layouts_;
    pack::Content::Colours palette_;
};

} // namespace game
