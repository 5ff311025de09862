#pragma once
#include <array>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

enum class AssetKind { Text, Texture, Sprite, Template, Clip, Animator, Audio, Material, Skeleton, Scene, Manifest };

/// The names of the kinds, as bundles, settings and log lines write them.
constexpr auto EnumNames(AssetKind) {
    return std::to_array<std::pair<std::string_view, AssetKind>>({{"text", AssetKind::Text},
                                                                  {"texture", AssetKind::Texture},
                                                                  {"sprite", AssetKind::Sprite},
                                                                  {"template", AssetKind::Template},
                                                                  {"clip", AssetKind::Clip},
                                                                  {"animator", AssetKind::Animator},
                                                                  {"audio", AssetKind::Audio},
                                                                  {"material", AssetKind::Material},
                                                                  {"skeleton", AssetKind::Skeleton},
                                                                  {"scene", AssetKind::Scene},
                                                                  {"manifest", AssetKind::Manifest}});
}
constexpr std::string_view NameOf(AssetKind kind) { return EnumNames(kind)[static_cast<size_t>(kind)].first; }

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
