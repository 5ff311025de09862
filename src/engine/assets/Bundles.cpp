/*
 * Hands out bundles by name. Find looks among the open ones first and falls back on the opener,
 * which by default leads to OpenPackaged. Two kinds of ownership meet here: open_ just watches its
 * bundles, while packaged_ and builtIn_ keep theirs open.
 */
#include "engine/assets/Bundles.h"

#include <sstream>

#include "engine/draw/Sprite.h"

namespace engine {

const std::shared_ptr<Bundle>& Bundles::BuiltIn() {
    if (builtIn_) return builtIn_;
    if (const auto file = files::Packaged("builtin.bundle"); files::Exists(file)) builtIn_ = Bundle::Open(file);
    if (!builtIn_) {
        // The header's BuiltIn() dereferences the result without a test, so a missing file is
        // replaced by a bundle without assets, written to memory.
        auto nothing = std::make_unique<std::stringstream>();
        BundleWriter("builtin.bundle").Write(*nothing);
        builtIn_ = Bundle::Open(std::move(nothing));
    }
    return builtIn_;
}

std::shared_ptr<Bundle> Bundles::Find(std::string_view name) {
    // An entry can outlast its bundle; lock() then gives null, and the name goes to the opener
    // like an unknown one.
    if (const auto found = open_.find(name); found != open_.end())
        if (auto bundle = found->second.lock()) return bundle;
    return opener_ ? opener_(std::string(name)) : nullptr;
}

void Bundles::Register(const std::shared_ptr<Bundle>& bundle) { open_[bundle->Name()] = bundle; }

std::shared_ptr<Bundle> Bundles::OpenPackaged(const std::string& name) {
    if (!files::StaysInside(name)) return nullptr;
    const auto file = files::Packaged("Assets/" + name);
    if (!files::Exists(file)) return nullptr;
    return packaged_[name] = Bundle::Open(file);
}

std::shared_ptr<Asset> WhiteAsset(AssetKind kind) {
    // Assets that are found by name are never changed, so the const may be cast away.
    const auto& sprite = Sprite::White();
    if (kind == AssetKind::Sprite) return std::const_pointer_cast<Sprite>(sprite);
    if (kind == AssetKind::Texture) return std::const_pointer_cast<Texture>(sprite->GetTexture());
    return nullptr;
}

} // namespace engine
