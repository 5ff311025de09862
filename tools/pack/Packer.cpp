/*
 * Packs the content into bundles and keeps a fingerprint of each in a state file, so that the next
 * run packs only what changed. Run packs or rechecks every bundle first; both ways record in
 * needs_ which other bundles it uses, and the manifest and the base resources follow from that.
 * state_ gathers the files of this run, so Resources has something to tell only after Run.
 */
#include "pack/Packer.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/scene/Component.h"
#include "engine/ui/View.h"
#include "pack/Mentions.h"
#include "pack/Pages.h"
#include "pack/Pictures.h"
#include "pack/Tables.h"
#include "pack/Texts.h"

namespace pack {

using engine::AssetKind;
using nlohmann::json;
namespace files = engine::files;

namespace {

constexpr auto kStateFile = ".packed.json";
const std::string kAssetFolder = "Assets/";
/// Named after the platform of the phones.
const std::string kManifestBundle = "Android";

/// What a class lets templates say, and what it wants of them. When that changes, those that use it are checked anew.
std::string DemandsOf(std::string_view className) {
    // A class Foo with a field speed and a view icon of type Image gives "Foo:speed,iconImage,".
    // An unknown class gives an empty text, so registering it later changes the fingerprint.
    const auto* type = engine::ComponentType::Find(className);
    if (!type) return {};
    std::string all = type->Name() + ":";
    for (const auto& field : type->Values().All()) all += field.name + ",";
    for (const auto& view : engine::DeclaredViews(*type)) all += view.name + (view.type ? view.type->Name() : "") + ",";
    return all;
}

/// Without one, or with a damaged one, all is packed anew.
std::map<std::string, std::string> ReadState(const files::Path& file) {
    using State = std::map<std::string, std::string>;
    // With an empty state Run also knows no earlier files, so it removes none.
    return files::Exists(file) ? engine::ReadJson<State>(files::Read(file)).value_or(State()) : State();
}

/// Adds what a bundle needs, directly or through others, each before those that need it, and the bundle itself.
void AddWithNeeds(const std::string& bundle, const std::map<std::string, std::set<std::string>>& needs,
                  std::set<std::string>& seen, std::vector<std::string>& all) {
    // Marking the bundle before visiting its needs ends the recursion when two bundles need each
    // other. If a needs b and c, and b needs c, the result is c, b, a.
    if (!seen.insert(bundle).second) return;
    if (const auto found = needs.find(bundle); found != needs.end())
        for (const auto& needed : found->second) AddWithNeeds(needed, needs, seen, all);
    all.push_back(bundle);
}

} // namespace

// Members are initialised in the order of their declaration in the header, not of this list.
// content_ takes cache_ and problems_, and checker_ takes content_, so they must stay declared in
// that order.
Packer::Packer(const files::Path& content, files::Path out)
    : contentFolder_(content),
      out_(std::move(out)),
      cache_(out_ / ".cache"),
      content_(content, cache_, problems_),
      checker_(content_, problems_) {}

std::vector<std::string> Packer::Run(const files::Path& sources) {
    const auto before = ReadState(out_ / kStateFile);
    for (const auto& [bundle, assets] : content_.All()) {
        // Whatever is added from here to the end of the round counts as a problem of this bundle.
        const auto problems = problems_.Lines().size();
        const auto fingerprint = FingerprintOf(assets);
        const auto known = before.find(FileOf(bundle));
        // Check runs only if the fingerprint matches. When it returns false, the bundle is packed
        // as if it had changed.
        if (known == before.end() || known->second != fingerprint || !Check(bundle, assets))
            Pack(bundle, assets);
        else
            KeepPictures(assets, cache_);
        // What has problems is packed again the next time, to tell them again.
        state_[FileOf(bundle)] = problems_.Lines().size() == problems ? fingerprint : "";
    }
    CheckTables(content_, checker_, problems_);
    CheckWords(contentFolder_, problems_);
    if (!sources.empty()) {
        CheckClassesHaveLayouts(content_, problems_);
        CheckTextKeys(content_, sources, problems_);
    }
    WriteManifest();
    CopyPlainFiles();
    // By now every bundle has gone through AddPictures or KeepPictures with this cache.
    cache_.DropUnused();
    // state_ is complete only after the manifest and the plain files; any earlier, this would
    // remove files that are still wanted.
    for (const auto& [file, fingerprint] : before)
        if (!state_.contains(file)) std::filesystem::remove(out_ / file);
    files::Write(out_ / kStateFile, json(state_).dump(1));
    return problems_.Lines();
}

std::vector<Resource> Packer::Resources() const {
    std::vector<Resource> resources;
    // Serves as the set of seen bundles too: AddWithNeeds fills it with the bundles of the base
    // and all that they need. The order in the list isn't used here.
    std::set<std::string> base{kManifestBundle};
    for (const auto& [file, fingerprint] : state_) {
        if (!file.starts_with(kAssetFolder)) continue;
        const auto name = file.substr(kAssetFolder.size());
        // A plain file that was copied below Assets is neither the manifest nor a bundle, and gets
        // false.
        resources.push_back({name, name == kManifestBundle || content_.All().contains(name), false});
        std::vector<std::string> inOrder;
        if (std::ranges::any_of(content_.Base(), [&](const auto& start) { return name.starts_with(start); }))
            AddWithNeeds(name, needs_, base, inOrder);
    }
    // Waits for the end of the loop, since a later bundle may draw an earlier one into the base.
    for (auto& resource : resources) resource.base = base.contains(resource.name);
    return resources;
}

std::string Packer::FingerprintOf(const std::vector<Source>& sources) {
    Fingerprint fingerprint;
    for (const Source& source : sources) {
        fingerprint.Add(source);
        if (source.kind != AssetKind::Template && source.kind != AssetKind::Scene) continue;
        for (const auto type : TextsOfMember(source.bytes, "type")) {
            // Each class is asked for its demands once. The keys point into the bytes of the
            // sources, which must outlive classes_.
            const auto [known, fresh] = classes_.try_emplace(type);
            if (fresh) known->second = DemandsOf(type);
            fingerprint.Add(known->second);
        }
    }
    return fingerprint.Text();
}

void Packer::Pack(const std::string& bundle, const std::vector<Source>& sources) {
    engine::BundleWriter writer(bundle);
    AddPictures(writer, sources, cache_, problems_);
    for (const auto& source : sources) {
        // AddPictures has dealt with the sprites of the whole bundle already.
        if (source.kind == AssetKind::Sprite) continue;
        const auto& uses = checker_.UsesOf(bundle, source);
        for (const auto& use : uses) Use(bundle, use);
        // An asset that can't be added becomes a problem of its place, and the rest of the bundle
        // is still written.
        try {
            writer.Add(source.kind, source.name, source.bytes, uses);
        } catch (const std::exception& error) {
            problems_.Add(source.place, error.what());
        }
    }
    Write(bundle, writer);
}

bool Packer::Check(const std::string& bundle, const std::vector<Source>& sources) {
    try {
        // Takes the uses from the packed file rather than working them out again. They have to
        // pass through Use here as well, because needs_ starts empty in each run.
        const engine::BundleFile file(std::make_unique<std::ifstream>(out_ / FileOf(bundle), std::ios::binary));
        for (const auto& source : sources) {
            const auto* entry = file.Find(source.kind, source.name);
            if (!entry) return false;
            if (source.kind == AssetKind::Sprite) continue;
            for (const auto& use : entry->uses) {
                Use(bundle, use);
                // A missing asset doesn't make the result false: packing again wouldn't bring it
                // back. Run sees the new problem and clears the fingerprint.
                if (!content_.Find(bundle, use.kind, use.name).source)
                    problems_.Add(source.place, fmt::format("the {} {} is missing", NameOf(use.kind), use.name));
            }
        }
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

void Packer::Use(const std::string& bundle, const engine::AssetUse& use) {
    const auto found = content_.Find(bundle, use.kind, use.name);
    // Uses within the bundle or of built-in assets are no needs, and what isn't found adds
    // nothing.
    if (found.source && *found.bundle != bundle && *found.bundle != kBuiltIn) needs_[bundle].insert(*found.bundle);
}

void Packer::WriteManifest() {
    json manifest = json::object();
    for (const auto& [bundle, sources] : content_.All()) {
        std::vector<std::string> all;
        std::set<std::string> seen;
        AddWithNeeds(bundle, needs_, seen, all);
        // AddWithNeeds puts the bundle itself last, and the manifest lists only the others.
        all.pop_back();
        if (bundle != kBuiltIn) manifest[bundle] = all;
    }
    engine::BundleWriter writer(kManifestBundle);
    writer.Add(AssetKind::Manifest, "AssetBundleManifest", manifest.dump());
    Write(kManifestBundle, writer);
}

void Packer::Write(const std::string& bundle, const engine::BundleWriter& writer) {
    std::ostringstream out;
    writer.Write(out);
    Write(FileOf(bundle), out.str());
}

void Packer::CopyPlainFiles() {
    const auto folder = contentFolder_ / kPlainFolder;
    // Paths below the folder are kept: files/a/b.txt becomes OUT/a/b.txt.
    for (const auto& file : files::List(folder)) Write(file.lexically_relative(folder).string(), files::Read(file));
}

void Packer::Write(const std::string& file, std::string_view bytes) {
    // Names the file as one of this run even if its bytes are unchanged, or Run would remove it. A
    // fingerprint that is already there stays.
    state_.try_emplace(file);
    if (files::Exists(out_ / file) && files::Read(out_ / file) == bytes) return;
    files::Write(out_ / file, bytes);
    written_.push_back(file);
}

std::string Packer::FileOf(const std::string& bundle) { return bundle == kBuiltIn ? bundle : kAssetFolder + bundle; }

} // namespace pack
