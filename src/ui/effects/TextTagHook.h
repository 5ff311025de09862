#pragma once
#include <optional>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/base/Singleton.h"

namespace game {

/// Sets texts that may have a picture in them, like the coin behind a price:
///
///     "It costs 50 <quad path=coin;art/icons.bundle align=1 size=40>"
///
/// `path` is the sprite and its bundle, `size` its width, times `width` where that follows. `align` 0 stands it on the
/// baseline; 1 and 2 lower it by 30 and 70 % of its height. A text can have one picture. Several are logged like a
/// wrong tag, and none of them is shown.
class TextTagHookManager final : public TSingleton<TextTagHookManager> {
public:
    static void ReplaceTextTag(Ref<Text> txt, std::string content);
};

/// Lays an image over the place that a quad tag leaves in the text on its node, and keeps it there.
class TextTagHook final : public MeshEffect {
public:
    /// Reads the text as it is now, unless that is the one which it read last.
    void ReplaceTextTag();

    void Change(Mesh& mesh) override;
    static void Describe(Fields& fields);

private:
    struct SpriteTagInfo {
        std::string asset, assetbundle;
        /// The character with which the tag begins.
        int stringIndex = 0;
        float width = 0;
        Vec2 pivot;
    };
    static std::optional<SpriteTagInfo> Parse(std::string_view content);
    void CreateTagImg();

    std::string lastContent_;
    std::optional<SpriteTagInfo> tag_;
    Ref<Image> image_;
};

} // namespace game
