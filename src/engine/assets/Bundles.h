#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Engine.h"
#include "engine/assets/Bundle.h"

namespace engine {

/// The open bundles by name, so that an asset of one can use those of another.
class Bundles final : public System {
public:
    static Bundles& Get() { return Engine::Get().Part<Bundles>(); }

    /// The assets that come with the program, named by path: "CoreModules/UIRoot". Open before any other bundle and
    /// until the engine ends; empty when the program was packaged without them.
    const std::shared_ptr<Bundle>& BuiltIn();

    /// The open bundle of that name. When there is none, the opener is asked for it.
    std::shared_ptr<Bundle> Find(std::string_view name);

    /// Opens a bundle that an asset names and that is not open yet, or gives none. Until one is set, the bundles
    /// packaged with the program are opened and stay open.
    using Opener = std::function<std::shared_ptr<Bundle>(const std::string& name)>;
    void SetOpener(Opener opener) { opener_ = std::move(opener); }

    void Register(const std::shared_ptr<Bundle>& bundle);

private:
    std::shared_ptr<Bundle> OpenPackaged(const std::string& name);

    std::map<std::string, std::weak_ptr<Bundle>, std::less<>> open_;
    std::map<std::string, std::shared_ptr<Bundle>> packaged_;
    std::shared_ptr<Bundle> builtIn_;
    Opener opener_ = [this](const std::string& name) { return OpenPackaged(name); };
};

/// The plain white picture that every asset may name "white", as a sprite or a texture. None for other kinds.
std::shared_ptr<Asset> WhiteAsset(AssetKind kind);

/// Shorthand for the most used one.
inline Bundle& BuiltIn() { return *Bundles::Get().BuiltIn(); }

} // namespace engine
