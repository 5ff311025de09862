/*
 * Reads an asset when it is first asked for and remembers the outcome by its source. While a
 * reader runs, it asks for other assets through Find, which may read those in turn. `reading_`
 * holds the path down to the current asset: Blame extends it, log lines are blamed on its end, and
 * Find recognises loops by it.
 */
#include "pack/Checker.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/Template.h"
#include "pack/Pages.h"

namespace pack {

using engine::Asset;
using engine::AssetKind;

Checker::Checker(const Content& content, Problems& problems) : content_(content), problems_(problems) {
    // Lines of level Info are dropped. The sink holds `this`, so the destructor has to put the old
    // one back.
    around_ = engine::log::SetSink([this](engine::log::Level level, std::string_view line, std::string_view /*place*/) {
        if (level != engine::log::Level::Info) problems_.Add(reading_.empty() ? "pack" : reading_.back()->place, line);
    });
}

Checker::~Checker() { engine::log::SetSink(std::move(around_)); }

const std::vector<engine::AssetUse>& Checker::UsesOf(const std::string& bundle, const Source& source) {
    return Read(bundle, source).uses;
}

void Checker::Blame(const Source& source, const std::function<void()>& step) {
    reading_.push_back(&source);
    try {
        step();
    } catch (const std::exception& error) {
        // Caught here, so that the pop below still runs.
        problems_.Add(source.place, error.what());
    }
    reading_.pop_back();
}

Checker::Checked& Checker::Read(const std::string& bundle, const Source& source) {
    // The entry is made before reading, so a failed asset is reported once and its pointer stays
    // null from then on. References into a map stay valid while nested reads add entries.
    const auto [place, fresh] = checked_.try_emplace(&source);
    if (!fresh) return place->second;
    Checked& checked = place->second;
    Blame(source, [&] {
        const auto& reader = engine::FindAssetReader(source.kind);
        if (!reader) throw std::invalid_argument("nothing reads this kind of asset");
        const auto find = [&](AssetKind kind, std::string_view name) { return Find(bundle, source, kind, name); };
        checked.asset = reader({.name = source.name, .bytes = source.bytes, .find = find});
        if (const auto* made = dynamic_cast<engine::Template*>(checked.asset.get()))
            CheckTemplate(source, *made->Pattern(), problems_);
    });
    return checked;
}

std::shared_ptr<Asset> Checker::Find(const std::string& bundle, const Source& user, AssetKind kind,
                                     std::string_view name) {
    const auto white = engine::WhiteAsset(kind);
    if (white && name == "white") return white;
    const auto found = content_.Find(bundle, kind, name);
    // Thrown, since the reader knows where in its file it stands.
    if (!found.source) throw std::invalid_argument(fmt::format("the {} {} is missing", NameOf(kind), name));
    auto& uses = checked_[&user].uses;
    if (const engine::AssetUse use{kind, std::string(name)}; std::ranges::find(uses, use) == uses.end())
        uses.push_back(use);
    if (white) return white; // readers only want to see that the picture is there
    // Has to come before Read, which would hand out the unfinished entry with its null asset.
    if (std::ranges::find(reading_, found.source) != reading_.end())
        throw std::invalid_argument(fmt::format("{} needs itself", name));
    return Read(*found.bundle, *found.source).asset;
}

} // namespace pack
