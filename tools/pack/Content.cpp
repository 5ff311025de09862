/*
 * Turns a folder of authored files into sources grouped by bundle, in which Find then looks things
 * up. The constructor does all the work: a first pass takes in settings, palettes and layout
 * pieces and puts assets, sounds and texts aside, and the later steps work through those lists.
 * They share `bundles_`, which is filled through Add, and each relies on what the steps before it
 * left there. An error inside Try becomes a problem of its file, and the work goes on with the
 * next one.
 */
#include "pack/Content.h"

#include <nlohmann/json.hpp>
#include <set>

#include "engine/draw/Pixels.h"
#include "pack/Atlas.h"
#include "pack/Flac.h"
#include "pack/Mentions.h"
#include "pack/Pages.h"
#include "pack/Pictures.h"
#include "pack/Sounds.h"
#include "pack/Texts.h"
#include "tables/core/TableBase.h"

namespace pack {

using engine::AssetKind;
using engine::Json;
using engine::LowerCase;
using engine::MemberOf;
using engine::ParseJson;
namespace files = engine::files;

namespace {

/// The longer ending comes first.
constexpr std::pair<std::string_view, AssetKind> kEndings[] = {{".scene.json", AssetKind::Scene},
                                                               {".clip.json", AssetKind::Clip},
                                                               {".animator.json", AssetKind::Animator},
                                                               {".skeleton.json", AssetKind::Skeleton},
                                                               {".material.json", AssetKind::Material},
                                                               {".json", AssetKind::Template},
                                                               {".svg", AssetKind::Sprite},
                                                               {".png", AssetKind::Sprite},
                                                               {".jpg", AssetKind::Sprite},
                                                               {".webp", AssetKind::Sprite},
                                                               {".csv", AssetKind::Text},
                                                               {".txt", AssetKind::Text},
                                                               {".xml", AssetKind::Text},
                                                               {".ogg", AssetKind::Audio},
                                                               {".wav", AssetKind::Audio},
                                                               {".mp3", AssetKind::Audio}};

constexpr std::string_view kBuiltInFolder = "builtin", kServerFolder = "server", kTextFolder = "texts";

constexpr std::string_view kHelpFolder = "helpinfo", kStoryFolder = "storyconfigdata";

/// The client takes only CR LF for the end of a line in the story script. Its author need not think of that.
std::string WithStoryLineEnds(std::string_view script) {
    // Drops each CR and puts one before each LF, so that "a\nb" and "a\r\nb" both become "a\r\nb".
    std::string text;
    for (const char letter : script) {
        if (letter == '\r') continue;
        if (letter == '\n') text += '\r';
        text += letter;
    }
    return text;
}

/// The ids of the resource table that are written by hand stay below it.
constexpr int kFirstDerivedRow = 1000000;

// Digits count too, so @gold2 is one name, while a dash ends it. The cast is needed because
// isalnum is undefined for negative values.
bool IsLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)); }

/// In a drawing every "@gold" is a colour.
std::string Coloured(std::string_view svg, const Content::Colours& palette) {
    std::string text;
    // Each turn moves the text before the @ and then the colour into the result, and cuts what it
    // has read off the front. In a="@gold" the @ is at 3 and the closing quote at 8, so the name
    // is 8 - 3 - 1 = 4 long.
    for (size_t at = svg.find('@'); at != svg.npos; at = svg.find('@')) {
        const auto end = std::ranges::find_if_not(svg.substr(at + 1), IsLetter);
        const auto name = svg.substr(at + 1, static_cast<size_t>(end - svg.begin()) - at - 1);
        const auto colour = palette.find(name);
        if (colour == palette.end()) throw std::invalid_argument(fmt::format("the palette has no colour @{}", name));
        text.append(svg.substr(0, at)).append(colour->second);
        svg.remove_prefix(at + 1 + name.size());
    }
    return text.append(svg);
}

} // namespace

// Replaces only values that are a colour name as a whole, at any depth; member names stay. An
// unknown name is left as it is, whereas Coloured throws.
void ApplyPalette(Json& json, const Content::Colours& palette) {
    if (json.is_structured())
        for (Json& item : json) ApplyPalette(item, palette);
    if (!json.is_string()) return;
    const auto& text = json.get_ref<const std::string&>();
    if (!text.starts_with('@')) return;
    if (const auto colour = palette.find(std::string_view(text).substr(1)); colour != palette.end())
        json = colour->second;
}

Content::Content(files::Path folder, Cache& cache, Problems& problems)
    : folder_(std::move(folder)), problems_(problems) {
    std::vector<files::Path> assets, sounds;
    std::vector<Source> texts;
    // First what says how to read the others.
    for (const auto& file : files::List(folder_)) {
        const auto relative = file.lexically_relative(folder_);
        if (std::ranges::any_of(relative, [](const auto& part) { return part.string().starts_with('.'); })) continue;
        if (relative.filename() == "README.md") continue;
        if (relative == "pack.json")
            Try(file, [&] { ReadSettings(file); });
        else if (!relative.has_parent_path() || *relative.begin() == kPlainFolder || *relative.begin() == kServerFolder)
            continue;
        else if (*relative.begin() == kTextFolder)
            texts.push_back({.place = Place(file), .name = {}, .bytes = files::Read(file), .picture = {}});
        else if (file.filename() == "palette.json")
            Try(file, [&] { ReadPalette(file); });
        else if (file.filename() == "pictures.json")
            Try(file, [&] { pictures_[file.parent_path()] = ParseJson(files::Read(file)); });
        else if (file.native().ends_with(Layouts::kPiecesEnding))
            Try(file, [&] { ReadPieces(file); });
        else if (file.native().ends_with(kSoundsEnding))
            sounds.push_back(file);
        else
            assets.push_back(file);
    }
    // From here on the order counts. ExpandLayouts needs the layouts that ReadAsset collects,
    // AddTexts the table that came in as an asset, and AddResourceRows the bundles with sounds and
    // expanded layouts in them. Sorting is last, since a later Add would append behind the sorted
    // sources.
    for (const auto& file : assets) Try(file, [&] { ReadAsset(file); });
    for (const auto& file : sounds) Try(file, [&] { ReadSounds(file, cache); });
    ExpandLayouts(cache);
    AddTexts(texts);
    AddResourceRows();
    CheckPictureNames(assets);
    SortScenes();
}

template <class Step>
void Content::Try(const files::Path& file, Step&& step) {
    try {
        step();
    } catch (const std::exception& error) {
        problems_.Add(Place(file), error.what());
    }
}

std::string Content::Place(const files::Path& file) const {
    return (folder_.filename() / file.lexically_relative(folder_)).string();
}

// An unknown member is an error, so that a misspelt setting does not go unnoticed. What was read
// before it stays in force.
void Content::ReadSettings(const files::Path& file) {
    const Json settings = ParseJson(files::Read(file));
    for (const auto& [member, value] : settings.items()) {
        if (member == "bundles")
            renamed_ = value.get<std::map<std::string, std::string>>();
        else if (member == "scenes")
            sceneOrder_ = value.get<std::vector<std::string>>();
        else if (member == "base")
            base_ = value.get<std::vector<std::string>>();
        else if (member == "scale")
            scale_ = engine::ValueOf<float>(value);
        else
            throw std::invalid_argument("there is no setting " + member);
    }
}

void Content::ReadPalette(const files::Path& file) {
    const Json colours = ParseJson(files::Read(file));
    for (const auto& [name, colour] : colours.items()) {
        // The result is dropped and the text kept, since colours are put into drawings and JSON as
        // text. Palettes of different folders share one map, in which the later file wins.
        engine::ValueOf<engine::Color>(colour);
        palette_[name] = colour.get<std::string>();
    }
}

void Content::ReadAsset(const files::Path& file) {
    const std::string fileName = file.filename().string();
    const auto ending =
        std::ranges::find_if(kEndings, [&](const auto& known) { return fileName.ends_with(known.first); });
    if (ending == std::end(kEndings)) throw std::invalid_argument("no kind of asset has this ending");

    const auto folder = file.parent_path().lexically_relative(folder_);
    Source source{.place = Place(file),
                  .kind = ending->second,
                  .name = fileName.substr(0, fileName.size() - ending->first.size()),
                  .bytes = files::Read(file),
                  .picture = {}};
    // A layout is only collected here; ExpandLayouts adds its source later. Taking the first part
    // of the folder is fine because the constructor passes over assets at the top level, so the
    // folder is not empty.
    if (source.kind == AssetKind::Template &&
        (*folder.begin() == Layouts::kFolder || !TextsOfMember(source.bytes, "is").empty())) {
        layouts_.AddLayout(folder, source.name, std::move(source.bytes));
        return layoutFiles_.push_back(file);
    }
    if (source.kind == AssetKind::Sprite) {
        source.picture = SettingsOf(file, source.name);
        if (ending->first == ".svg") source.bytes = Coloured(source.bytes, palette_);
        // A picture longer than 1024 gets its own texture even where pictures.json says false.
        // Settings and colours are filled in before, as LongestSide is given the whole source.
        source.picture.ownTexture |= LongestSide(source) > Atlas::kLargest;
    } else if (ending->first.ends_with(".json")) {
        Json json = ParseJson(source.bytes);
        ApplyPalette(json, palette_);
        source.bytes = json.dump();
    } else if (*folder.begin() == kStoryFolder) {
        source.bytes = WithStoryLineEnds(source.bytes);
    }
    AddFromFolder(folder, std::move(source));
}

void Content::ReadSounds(const files::Path& file, Cache& cache) {
    const Json sounds = ParseJson(files::Read(file));
    for (const auto& sound : sounds.items()) {
        Source source{.place = Place(file), .kind = AssetKind::Audio, .name = sound.key(), .bytes = {}, .picture = {}};
        try {
            // The key is the description alone, so two names with the same description share a
            // result. Synthesise, FlacOf and kSampleRate are not part of it: whoever changes what
            // they give has to raise the version in Fingerprint.
            source.bytes = cache.Get(Fingerprint().Add(sound.value().dump()),
                                     [&] { return FlacOf(Synthesise(sound.value()), kSampleRate); });
            AddFromFolder(file.parent_path().lexically_relative(folder_), std::move(source));
        } catch (const std::exception& error) {
            // Caught for each sound, so that the rest of the list still gets in.
            problems_.Add(Place(file), fmt::format("{}: {}", sound.key(), error.what()));
        }
    }
}

void Content::AddFromFolder(const files::Path& folder, Source source) {
    if (folder == kHelpFolder) { // the client expects a bundle for each help text
        // helpinfo/Shop.txt goes into the bundle of helpinfo/shop, while the source keeps the name
        // Shop.
        const std::string bundle = BundleOf((folder / LowerCase(source.name)).string());
        return Add(bundle, std::move(source));
    }
    if (*folder.begin() != kBuiltInFolder) return Add(BundleOf(folder.string()), std::move(source));
    // Built-in assets share one bundle, so the folder moves into the name: frame from builtin/ui
    // becomes ui/frame.
    source.name = (folder / source.name).lexically_relative(kBuiltInFolder).string();
    Add(std::string(kBuiltIn), std::move(source));
}

void Content::ReadPieces(const files::Path& file) {
    layouts_.AddPieces(file.parent_path().lexically_relative(folder_), files::Read(file));
}

void Content::Add(const std::string& bundle, Source source) {
    auto& sources = bundles_[bundle];
    // Kind and name together are unique within a bundle. The first to come stays, the later one is
    // only reported.
    for (const auto& other : sources)
        if (other.kind == source.kind && other.name == source.name)
            return problems_.Add(source.place, fmt::format("{} has that name already", other.place));
    sources.push_back(std::move(source));
}

void Content::ExpandLayouts(Cache& cache) {
    const std::string palette = Json(palette_).dump();
    for (const auto& file : layoutFiles_) {
        Try(file, [&] {
            const std::string name = file.stem();
            // The whole palette is part of the key, so a change to one colour expands the layouts
            // anew.
            auto bytes = cache.Get(layouts_.InputsOf(name).Add(palette), [&] {
                Json object = layouts_.Expanded(name);
                // Done after expanding, so that it reaches whatever the expansion brought in.
                ApplyPalette(object, palette_);
                return object.dump();
            });
            Add(BundleOf(file.parent_path().lexically_relative(folder_)), {.place = Place(file),
                                                                           .kind = AssetKind::Template,
                                                                           .name = name,
                                                                           .bytes = std::move(bytes),
                                                                           .picture = {}});
        });
    }
}

void Content::AddTexts(const std::vector<Source>& texts) {
    // The table is changed in place. That it is missing matters only when there are texts, and is
    // reported once, at the first of them.
    if (Source* table = SourceIn("tables", "Localization"))
        AppendTexts(*table, texts, problems_);
    else if (!texts.empty())
        problems_.Add(texts.front().place, "there is no tables/Localization.csv");
}

void Content::AddResourceRows() {
    Source* table = SourceIn("resources", "Resources");
    if (!table) return;
    std::set<std::string> listed;
    // Columns 2 and 3 are name and bundle, just as in the rows written below, so an asset that is
    // listed already gets no second row.
    for (game::FastCSVFile rows(table->name, table->bytes); rows.readRow();)
        if (game::TableBase::IsRecord(rows.mCsvRow()))
            listed.insert(fmt::format("{},{}", rows.mCsvRow()[2], rows.mCsvRow()[3]));

    // Otherwise the first new row would continue the last line.
    if (!table->bytes.ends_with('\n')) table->bytes += '\n';
    // Ids are counted up in the order of the bundles, so one more asset can shift the ids after
    // it. Nothing should rely on them from one packing to the next.
    int id = kFirstDerivedRow;
    for (const auto& [bundle, sources] : bundles_) {
        for (const auto& source : sources) {
            const bool layout = source.kind == AssetKind::Template && IsPageBundle(bundle);
            const bool sound = source.kind == AssetKind::Audio && bundle != kBuiltIn;
            const bool help = bundle.starts_with(fmt::format("{}/", kHelpFolder));
            if (!layout && !sound && !help) continue;
            if (const auto asset = fmt::format("{},{}", source.name, bundle); !listed.contains(asset))
                table->bytes += fmt::format("+,{},{},0,0,1\n", id++, asset);
        }
    }
}

Source* Content::SourceIn(const std::string& folder, std::string_view name) {
    const auto bundle = bundles_.find(BundleOf(folder));
    if (bundle == bundles_.end()) return nullptr;
    // Any kind with this name will do. The pointer leads into the vector of the bundle, so a later
    // Add to it can leave the pointer dangling.
    const auto source = std::ranges::find(bundle->second, name, &Source::name);
    return source == bundle->second.end() ? nullptr : &*source;
}

// A key with a slash at its end replaces the start of the path for folders below: with "ui/" as
// "client/", ui/shop becomes client/shop.bundle. A plain key gives its value unchanged to the
// folder itself, and without its ending to those below: with "ui" as "main.bundle", ui/shop
// becomes main/shop.bundle. The folder has to be relative, or going up would not end at an empty
// path.
std::string Content::BundleOf(const std::string& folder) const {
    // The nearest folder above that is renamed counts.
    for (files::Path above = folder; !above.empty(); above = above.parent_path()) {
        if (const auto below = renamed_.find(above.string() + "/"); below != renamed_.end() && above != folder)
            return below->second + folder.substr(below->first.size()) + ".bundle";
        const auto found = renamed_.find(above.string());
        if (found == renamed_.end()) continue;
        if (above == folder) return found->second;
        return files::Path(found->second).replace_extension().string() + folder.substr(found->first.size()) + ".bundle";
    }
    return folder + ".bundle";
}

PictureSettings Content::SettingsOf(const files::Path& picture, const std::string& name) const {
    PictureSettings settings;
    settings.scale = scale_;
    const auto folder = pictures_.find(picture.parent_path());
    if (folder == pictures_.end()) return settings;
    // The star comes first, so that the entry of the picture itself overrides it member by member.
    // Folders further up have no say.
    for (const auto& which : {std::string("*"), name}) {
        if (!folder->second.contains(which)) continue;
        for (const auto& [member, value] : folder->second.at(which).items()) {
            if (member == "pivot")
                settings.pivot = engine::ValueOf<engine::Vec2>(value);
            else if (member == "border" && value.is_number())
                settings.border = {value, value, value, value};
            else if (member == "border")
                settings.border = engine::ValueOf<engine::Vec4>(value);
            else if (member == "scale")
                settings.scale = engine::ValueOf<float>(value);
            else if (member == "ownTexture")
                settings.ownTexture = engine::ValueOf<bool>(value);
            else
                throw std::invalid_argument("pictures.json: pictures have no " + member);
        }
    }
    return settings;
}

void Content::CheckPictureNames(const std::vector<files::Path>& assets) {
    std::set<files::Path> there;
    // Compared without the ending, as pictures.json names them. Going by files instead of bundles
    // keeps a picture that failed to load from being reported as missing too.
    for (const auto& file : assets) there.insert(files::Path(file).replace_extension());
    for (const auto& [folder, settings] : pictures_)
        for (const auto& [name, ignored] : settings.items())
            if (name != "*" && !there.contains(folder / name))
                problems_.Add(Place(folder / "pictures.json"), fmt::format("there is no picture {}", name));
}

void Content::SortScenes() {
    auto& builtIn = bundles_[std::string(kBuiltIn)];
    for (const auto& name : sceneOrder_)
        if (!Find(kBuiltIn, AssetKind::Scene, name).source)
            problems_.Add(Place(folder_ / "pack.json"), fmt::format("there is no scene {}", name));
    // With two scenes listed, these rank 0 and 1 and any other name 2, so the rest goes behind
    // them and, as the sort is stable, keeps its order.
    const auto rank = [&](const Source& source) {
        return std::ranges::find(sceneOrder_, source.name) - sceneOrder_.begin();
    };
    // This moves the sources, so a pointer from an earlier Find may then lead to another one.
    std::ranges::stable_sort(builtIn, {}, rank);
}

Content::Found Content::Find(std::string_view asking, AssetKind kind, std::string_view name) const {
    const auto in = [&](std::string_view bundle, std::string_view plain) -> Found {
        const auto found = bundles_.find(bundle);
        if (found == bundles_.end()) return {};
        for (const auto& source : found->second) {
            // A picture with a texture of its own also answers when a texture is asked for.
            const bool fits = source.kind == kind || (kind == AssetKind::Texture && source.kind == AssetKind::Sprite &&
                                                      source.picture.ownTexture);
            if (fits && source.name == plain) return {&found->first, &source};
        }
        return {};
    };
    // With a colon, as in ui/shop.bundle:frame, only the named bundle is searched. Otherwise the
    // asking bundle goes before the built-in one and can hide a name there.
    if (const auto colon = name.find(':'); colon != name.npos) return in(name.substr(0, colon), name.substr(colon + 1));
    const Found own = in(asking, name);
    return own.source ? own : in(kBuiltIn, name);
}

} // namespace pack
