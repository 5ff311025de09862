#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

/// In the order in which they are asked for a character. Those that a release brings along come first.
struct Family {
    const char *regular, *bold;
    /// Which face of a collection.
    int face;
    /// What it is asked for; empty is everything.
    std::u32string_view characters = {};
};
constexpr Family kFamilies[] = {
    {"GameFont-Regular.otf", "GameFont-Bold.otf", 0},
    // The face with Chinese shapes has these as wide as a whole character, which tears words like "don’t" apart.
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", 0, U"‘’“”•·"},
    {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", 2},
    {"NotoSansSC-Regular.otf", "NotoSansSC-Bold.otf", 0},
    {"DejaVuSans.ttf", "DejaVuSans-Bold.ttf", 0},
};

/// Where they may lie. The first file of a name counts.
std::map<std::string, files::Path> FontFiles() {
    std::map<std::string, files::Path> found;
    for (const files::Path& folder :
         {files::Packaged("fonts"), files::Path("/usr/share/fonts"), files::Path("/system/fonts")})
        for (const auto& file : files::List(folder)) found.emplace(file.filename(), file);
    return found;
}

/// Made before the first face and therefore freed after the last.
FT_Library Library() {
    static const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> library(
        [] {
            FT_Library made = nullptr;
            return FT_Init_FreeType(&made) ? nullptr : made;
        }(),
        FT_Done_FreeType);
    return library.get();
}

} // namespace

struct Font::Face {
    FT_Face face = nullptr;
    /// The file has no bold shapes: the regular ones are thickened.
    bool thicken = false;
    std::u32string_view characters;

    Face(const files::Path& path, const Family& family, bool thick) : thicken(thick), characters(family.characters) {
        if (FT_New_Face(Library(), path.c_str(), family.face, &face)) {
            face = nullptr;
            log::Warning("The font {} can't be read", path.string());
        }
    }
    ~Face() {
        if (face) FT_Done_Face(face);
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    bool Has(char32_t character) const {
        const bool asked = characters.empty() || characters.find(character) != characters.npos;
        return asked && FT_Get_Char_Index(face, character) != 0;
    }
};

const Font& Font::Get(bool bold) {
    static const Font regularFont(false), boldFont(true);
    return bold ? boldFont : regularFont;
}

Font::Font(bool bold) : pages_(0x110000 / 256) {
    static const auto files = FontFiles();
    for (const Family& family : kFamilies) {
        auto file = files.find(bold ? family.bold : family.regular);
        const bool thicken = bold && file == files.end();
        if (thicken) file = files.find(family.regular);
        if (file == files.end()) continue;
        auto face = std::make_unique<Face>(file->second, family, thicken);
        if (face->face) faces_.push_back(std::move(face));
    }
    if (faces_.empty() && !bold) log::Error("No font found, texts stay invisible: install fonts-noto-cjk");
}

Font::~Font() = default;

const Font::Glyph& Font::Find(char32_t character) const {
    static const Glyph kNone;
    if (character >= 0x110000) return kNone;
    auto& page = pages_[character / 256];
    if (!page) {
        page = std::make_unique<Page>();
        for (char32_t i = 0; i < 256; ++i) (*page)[i] = Search(character / 256 * 256 + i);
    }
    return (*page)[character % 256];
}

Font::Glyph Font::Search(char32_t character) const {
    // Control characters and joiners take no room, whatever a font says.
    if (character < 0x20 || (character >= 0x7F && character < 0xA0)) return {};
    if ((character >= 0x200B && character <= 0x200F) || (character >= 0xFE00 && character <= 0xFE0F) ||
        character == 0xFEFF)
        return {};
    if (faces_.empty()) return {nullptr, 0, character >= 0x2E80 ? 1.f : 0.5f};

    const auto owner = std::ranges::find_if(faces_, [character](const auto& face) { return face->Has(character); });
    // When no font has it, the first one shows its mark for missing characters: its glyph 0.
    const Face& face = **(owner == faces_.end() ? faces_.begin() : owner);
    const unsigned index = FT_Get_Char_Index(face.face, character);
    FT_Fixed advance = 0;
    FT_Get_Advance(face.face, index, FT_LOAD_NO_SCALE, &advance);
    return {&face, index, static_cast<float>(advance) / static_cast<float>(face.face->units_per_EM)};
}

GlyphPicture Font::Draw(char32_t character, float pixels, float shift) const {
    const Glyph& glyph = Find(character);
    if (!glyph.face || !(pixels > 0)) return {};
    const FT_Face face = glyph.face->face;
    // Light hinting moves edges up and down only, so the advances stay true.
    if (FT_Set_Char_Size(face, 0, std::lround(pixels * 64), 72, 72) ||
        FT_Load_Glyph(face, glyph.index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return {};
    if (glyph.face->thicken) FT_Outline_Embolden(&face->glyph->outline, std::lround(pixels * 64 / 24));
    FT_Outline_Translate(&face->glyph->outline, std::lround(shift * 64), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    GlyphPicture picture{static_cast<int>(bitmap.width),
                         static_cast<int>(bitmap.rows),
                         face->glyph->bitmap_left,
                         face->glyph->bitmap_top,
                         {}};
    picture.coverage.reserve(static_cast<size_t>(bitmap.width) * bitmap.rows);
    for (unsigned y = 0; y < bitmap.rows; ++y) {
        const auto* row = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
        picture.coverage.insert(picture.coverage.end(), row, row + bitmap.width);
    }
    return picture;
}

} // namespace engine
