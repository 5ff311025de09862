#pragma once
#include <memory>
#include <string>

namespace engine {

enum class AssetKind { Text, Texture, Sprite, Template, Clip, Animator, Audio, Material, Skeleton, Scene };

/// Data that many may show at once: pictures, sounds, templates. Held by shared ownership, so what is shown stays valid
/// when its bundle is unloaded. Every class derived from it names its kind in kKind.
class Asset {
public:
    virtual ~Asset() = default;
    Asset() = default;
    Asset(const Asset&) = delete;
    Asset& operator=(const Asset&) = delete;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }

private:
    std::string name_;
};

} // namespace engine
