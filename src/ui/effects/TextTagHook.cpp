/*
 * Finds the picture tag in a text, keeps what it says in `tag_` and shows the sprite on a child
 * image. ReplaceTextTag parses the text when it has changed and calls MarkDirty. Position and
 * scale are set in Change, because only the mesh tells where the layout has put the tag.
 */
#include "ui/effects/TextTagHook.h"

#include "engine/base/Log.h"
#include "engine/text/TextTag.h"
#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(TextTagHook);

namespace {

constexpr std::string_view kPath = "path=";
constexpr std::array kAlignPivots{Vec2{0, 0}, Vec2{0, 0.3f}, Vec2{0, 0.7f}};

/// The quad tags that name a sprite. They look into the text.
std::vector<TextTag> SpriteTags(std::string_view text) {
    std::vector<TextTag> tags;
    for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1)) {
        const auto tag = ReadTag(text.substr(at));
        if (tag && tag->kind == TextTag::Kind::Quad && Trimmed(tag->value).starts_with(kPath)) tags.push_back(*tag);
    }
    return tags;
}

} // namespace

void TextTagHookManager::ReplaceTextTag(Ref<Text> txt, std::string content) {
    if (!txt) return;
    // The text has to be set first, because the hook reads it back from the component.
    txt->SetText(std::move(content));
    txt->Owner().GetOrAdd<TextTagHook>()->ReplaceTextTag();
}

void TextTagHook::ReplaceTextTag() {
    const auto text = Owner().Get<Text>();
    if (!text || text->GetText() == lastContent_) return;
    lastContent_ = text->GetText();
    tag_ = Parse(lastContent_);
    Util::SetActive(image_, tag_.has_value());
    if (!tag_) return;

    if (!image_) CreateTagImg();
    Util::SetSprite(image_, tag_->assetbundle, tag_->asset, true);
    image_->Owner().SetPivot(tag_->pivot);
    MarkDirty();
}

void TextTagHook::Change(Mesh& mesh) {
    // The mesh may have fewer quads than the text has characters. The picture then stays where it
    // was.
    if (!tag_ || !image_ || tag_->stringIndex >= mesh.QuadCount()) return;
    const auto placeholder = mesh.Vertices().subspan(4 * tag_->stringIndex, 4);
    for (Vertex& corner : placeholder) corner.color = kClear;

    Node& picture = image_->Owner();
    picture.SetLocalPosition(placeholder.back().position); // bottom left
    // One factor serves both directions, so the picture keeps its proportions: a tag width of 40
    // on a picture 80 wide gives 0.5. Finite is there for a picture without width, where the
    // division has no finite result.
    picture.SetLocalScale(Finite(tag_->width / picture.Width()));
}

void TextTagHook::Describe(Fields& fields) {
    MeshEffect::Describe(fields);
    fields.Add("image", &TextTagHook::image_);
}

std::optional<TextTagHook::SpriteTagInfo> TextTagHook::Parse(std::string_view content) {
    const auto tags = SpriteTags(content);
    if (tags.empty()) return {};
    const TextTag& tag = tags.front();

    const std::string_view attributes = Trimmed(tag.value).substr(kPath.size());
    // From "coin;art/icons.bundle align=1 size=40" this takes what stands before " align=" and
    // splits it into sprite and bundle. A path may therefore contain blanks.
    const auto path = Split(Trimmed(attributes.substr(0, attributes.rfind(" align="))), ";");
    if (tags.size() > 1 || path.size() != 2) {
        log::Error("图片路径配置错误");
        return {};
    }

    constexpr float kWrong = -1;
    const float align = tag.Attribute("align", kWrong), size = tag.Attribute("size", kWrong);
    // Only `width` may be left out, and then counts as 1. A missing `align` or `size` reads as -1
    // and fails the check below.
    const float stretch = attributes.find(" width=") == std::string_view::npos ? 1 : tag.Attribute("width", kWrong);
    // The whole condition is negated so that NaN, for which every one of these comparisons is
    // false, is refused too.
    if (!(align >= 0 && align <= 9 && size >= 0 && stretch >= 0)) {
        log::Error("A number is missing or wrong in the tag {}", tag.source);
        return {};
    }
    // The tag's source points into `content`, so the characters before it can be counted, not the
    // bytes: a tag after "It costs 50 " has index 12. The alignments repeat after three, so 4 acts
    // like 1.
    return SpriteTagInfo{.asset = std::string(path[0]),
                         .assetbundle = std::string(path[1]),
                         .stringIndex = utf8::Count({content.data(), tag.source.data()}),
                         .width = size * stretch,
                         .pivot = kAlignPivots[static_cast<size_t>(align) % kAlignPivots.size()]};
}

void TextTagHook::CreateTagImg() {
    image_ = Node::Create("imgIcon", Owner())->Add<Image>();
    image_->SetTakesHits(false);
}

} // namespace game
