#pragma once
#include "UITest.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/ObjectReader.h"
#include "engine/assets/Template.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Life.h"
#include "pack/StandIn.h"
#include "server/LocalServer.h"

namespace game {

/// For pages that only a test knows, and so not the packer of the build. With the name of a folder in the environment
/// variable PICTURES the client draws, and Look saves what it shows there.
class StandInPages : public UITest {
protected:
    StandInPages() : UITest({.draw = Pictures() != nullptr}) {}

    template <class... T>
    void AddStandIns() {
        (AddStandIn(ComponentType::Of<T>()), ...);
    }
    void Look(const std::string& name) {
        player_.Frames(3);
        if (Pictures()) player_.Picture().SavePng(files::Path(Pictures()) / (name + ".png"));
    }

private:
    static const char* Pictures() { return std::getenv("PICTURES"); }

    void AddStandIn(const ComponentType& type) {
        const Life::Patterns patterns;
        ObjectReader reader(type.Name(), [](AssetKind kind, std::string_view name) -> std::shared_ptr<Asset> {
            const auto colon = name.find(':');
            if (colon == name.npos) return WhiteAsset(kind);
            return AssetLoadManager::LoadAsset<Sprite>(name.substr(0, colon), name.substr(colon + 1));
        });
        AssetLoadManager::CacheAsset("Resource", type.Name(),
                                     std::make_shared<Template>(reader.Build(pack::StandIn(type, content_))));
    }

    pack::Problems problems_;
    pack::Content content_{server::LocalServer::SampleContent().parent_path(), problems_};
};

} // namespace game
