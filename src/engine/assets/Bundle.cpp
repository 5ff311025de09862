/*
 * Turns the entries of a bundle file into shared assets, at once or in the background. Either way
 * the bytes are read, handed to the reader of their kind, and the result kept in loaded_ under the
 * address of the entry. Assets that a reader asks for come back through FindUsed and Resolve to
 * Load, perhaps in another bundle. The callback of Request also goes through Load, so it gets its
 * asset even if Fetch has not delivered it. loaded_ has no lock, so background work hands its
 * results over instead of storing them itself.
 */
#include "engine/assets/Bundle.h"

#include <atomic>
#include <fstream>
#include <thread>

#include "engine/assets/AssetReader.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/LoadQueue.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

std::shared_ptr<Bundle> OpenNamed(std::unique_ptr<std::istream> stream, std::string_view name) {
    try {
        // Must be owned by a shared_ptr from the start, since Resolve and Fetch call
        // shared_from_this.
        auto bundle = std::make_shared<Bundle>(std::move(stream));
        Bundles::Get().Register(bundle);
        return bundle;
    } catch (const std::exception& error) {
        // Only a warning, since the caller knows whether the bundle may be missing.
        log::Warning("can't open {}: {}", name, error.what());
        return nullptr;
    }
}

} // namespace

std::shared_ptr<Bundle> Bundle::Open(std::unique_ptr<std::istream> stream) {
    return OpenNamed(std::move(stream), "a bundle");
}

std::shared_ptr<Bundle> Bundle::Open(const files::Path& file) {
    // A file that can't be opened throws nothing here; the constructor of BundleFile finds the
    // failed stream and throws, which ends in the warning above.
    return OpenNamed(std::make_unique<std::ifstream>(file, std::ios::binary), file.string());
}

std::vector<std::string> Bundle::Names(AssetKind kind) const {
    std::vector<std::string> names;
    for (const auto& entry : file_.Entries())
        if (entry.kind == kind) names.push_back(entry.name);
    return names;
}

const Bundle::Entry* Bundle::Find(Kind kind, std::string_view name) const {
    if (kind) return file_.Find(*kind, name);
    // Without a kind the first entry of that name in stored order wins, even if others of another
    // kind share it.
    const auto found = std::ranges::find(file_.Entries(), name, &Entry::name);
    return found == file_.Entries().end() ? nullptr : &*found;
}

// --- At once --------------------------------------------------------------------------------------------------------

std::shared_ptr<Asset> Bundle::Load(Kind kind, std::string_view name) {
    const Entry* entry = Find(kind, name);
    return entry ? Load(*entry) : nullptr;
}

std::vector<std::shared_ptr<Asset>> Bundle::LoadAll(Kind kind) {
    // Only a head start: the loop below takes the texts from loaded_, or reads them one by one if
    // this did nothing.
    if (!kind || kind == AssetKind::Text) LoadTextsTogether();
    std::vector<std::shared_ptr<Asset>> all;
    for (const auto& entry : file_.Entries())
        if (!kind || entry.kind == kind)
            if (auto asset = Load(entry)) all.push_back(std::move(asset));
    return all;
}

std::shared_ptr<Asset> Bundle::Load(const Entry& entry) {
    // A stored null is returned as well, so a damaged asset is read and logged once, not on each
    // call.
    if (const auto known = loaded_.find(&entry); known != loaded_.end()) return known->second;
    // Readers call back into Load for what they use. If A uses B and B uses A, the inner request
    // for A ends here with null instead of recursing forever.
    if (std::ranges::find(beingRead_, &entry) != beingRead_.end()) {
        log::Error("{}:{} needs itself", Name(), entry.name);
        return nullptr;
    }
    beingRead_.push_back(&entry);
    const auto bytes = ReadBytes(entry);
    auto asset = bytes ? Make(entry, *bytes) : nullptr;
    beingRead_.pop_back();
    return loaded_[&entry] = std::move(asset);
}

void Bundle::LoadTextsTogether() {
    std::vector<const Entry*> entries;
    std::uint64_t size = 0;
    for (const auto& entry : file_.Entries()) {
        if (entry.kind != AssetKind::Text || loaded_.contains(&entry)) continue;
        entries.push_back(&entry);
        size += entry.size;
    }
    constexpr std::uint64_t kWorthAThread = 1 << 20;
    // One thread per full megabyte, but no more than there are texts or cores. Three texts of 5 MB
    // together on 8 cores give min(5, 3, 8) = 3: two helpers and the calling thread. If the number
    // of cores is unknown it counts as 0, and the texts are left to Load.
    const auto threads =
        std::min<std::uint64_t>({size / kWorthAThread, entries.size(), std::thread::hardware_concurrency()});
    if (threads < 2) return;

    std::vector<std::shared_ptr<Asset>> assets(entries.size());
    std::atomic<size_t> next = 0;
    // Each worker draws the next index until none is left, so one long text doesn't hold up the
    // rest. No two workers share a slot of assets. The text reader runs on helpers here, so it
    // must not ask for other assets, which would touch loaded_.
    const auto work = [&] {
        for (size_t i; (i = next++) < entries.size();)
            if (const auto bytes = ReadBytes(*entries[i])) assets[i] = Make(*entries[i], *bytes);
    };
    {
        // Leaving this block joins the helpers; only then are all slots filled and may be moved
        // into loaded_.
        std::vector<std::jthread> helpers;
        while (helpers.size() + 1 < threads) helpers.emplace_back(work);
        work();
    }
    for (size_t i = 0; i < entries.size(); ++i) loaded_[entries[i]] = std::move(assets[i]);
}

std::optional<std::string> Bundle::ReadBytes(const Entry& entry) const {
    try {
        return file_.Read(entry);
    } catch (const std::exception& error) {
        log::Error("{}:{} is damaged: {}", Name(), entry.name, error.what());
        // Runs on the thread that was reading. A reader that rejects intact bytes does not trigger
        // it.
        if (onDamage_) onDamage_();
        return {};
    }
}

std::shared_ptr<Asset> Bundle::Make(const Entry& entry, std::string_view bytes) {
    // Refers to this call's entry, so a reader must not keep it beyond its own run.
    const auto find = [&](AssetKind kind, std::string_view name) { return FindUsed(entry, kind, name); };
    try {
        const auto& reader = FindAssetReader(entry.kind);
        if (!reader) throw std::logic_error(fmt::format("there is no reader for the kind {}", NameOf(entry.kind)));
        auto asset = reader({.name = entry.name, .bytes = bytes, .find = find});
        if (asset) asset->SetName(entry.name);
        return asset;
    } catch (const std::exception& error) {
        log::Error("{}:{} is damaged: {}", Name(), entry.name, error.what());
        return nullptr;
    }
}

std::shared_ptr<Asset> Bundle::FindUsed(const Entry& user, AssetKind kind, std::string_view name) {
    // Comes before any bundle, so an asset stored under this name is found only for kinds that
    // have no built-in white.
    if (name == "white")
        if (auto white = WhiteAsset(kind)) return white;
    const auto [bundle, entry] = Resolve(kind, name);
    if (entry) return bundle->Load(*entry);
    log::Warning("{}:{} needs the {} {}, which is missing", Name(), user.name, NameOf(kind), name);
    return nullptr;
}

std::pair<std::shared_ptr<Bundle>, const Bundle::Entry*> Bundle::Resolve(AssetKind kind, std::string_view name) {
    std::shared_ptr<Bundle> bundle = shared_from_this();
    // "ui:button" means button in the bundle ui, and is not sought elsewhere. A plain name is
    // sought here first, then among the built-in resources, so a bundle can replace one of those.
    if (const auto colon = name.find(':'); colon != name.npos) {
        bundle = Bundles::Get().Find(name.substr(0, colon));
        return {bundle, bundle ? bundle->Find(kind, name.substr(colon + 1)) : nullptr};
    }
    if (const Entry* own = Find(kind, name)) return {bundle, own};
    bundle = Bundles::Get().BuiltIn();
    return {bundle, bundle->Find(kind, name)};
}

// --- In the background ----------------------------------------------------------------------------------------------

std::shared_ptr<const LoadCount> Bundle::Request(Kind kind, std::string_view name,
                                                 std::function<void(std::shared_ptr<Asset>)> done) {
    auto count = std::make_shared<LoadCount>();
    const Entry* entry = Find(kind, name);
    if (!entry) {
        log::Warning("{} has no {} named {}", Name(), kind ? NameOf(*kind) : "asset", name);
        LoadQueue::Get().Add({}, [done = std::move(done)] { done(nullptr); });
        return count;
    }
    // An asset known to have failed goes on below instead: Fetch skips it, and the callback gets
    // null through the queue.
    if (const auto known = loaded_.find(entry); known != loaded_.end() && known->second) {
        Fenced("loaded", [&, asset = known->second] { done(asset); });
        return count;
    }
    Fetch(*entry, count);
    // Holding the bundle keeps entry valid, as it points into the bundle's own list.
    LoadQueue::Get().Add({}, [self = shared_from_this(), entry, done = std::move(done)] { done(self->Load(*entry)); });
    return count;
}

void Bundle::RequestAll(Kind kind, std::function<void()> done) {
    const auto count = std::make_shared<LoadCount>();
    for (const auto& entry : file_.Entries())
        if (!kind || entry.kind == kind) Fetch(entry, count);
    // Nothing is left to fetch when all are loaded or none of the kind exist.
    if (count->wanted == 0)
        Fenced("loaded", done);
    else
        LoadQueue::Get().Add({}, std::move(done));
}

void Bundle::Fetch(const Entry& entry, const std::shared_ptr<LoadCount>& count) {
    if (loaded_.contains(&entry)) return;
    ++count->wanted;
    // Counted again, with an empty job to match. If sprites A and B both use texture T, wanted
    // becomes 4 (A, T, B, T), and without this job there would stop at 3.
    if (std::ranges::find(onTheirWay_, &entry) != onTheirWay_.end()) {
        LoadQueue::Get().Add({}, [count] { ++count->there; });
        return;
    }
    // Must come before the uses are followed, or assets that use each other would fetch each other
    // without end.
    onTheirWay_.push_back(&entry);
    for (const auto& use : entry.uses)
        if (const auto [bundle, used] = Resolve(use.kind, use.name); used) bundle->Fetch(*used, count);

    struct Fetched {
        std::optional<std::string> bytes;
        std::shared_ptr<Asset> asset;
    };
    // Carries the result from the first job to the second, which alone touches the bundle's lists.
    const auto fetched = std::make_shared<Fetched>();
    const auto self = shared_from_this();
    const bool anyThread = ThreadOfReader(entry.kind) == ReadOn::AnyThread;
    LoadQueue::Get().Add(
        [self, &entry, fetched, anyThread] {
            fetched->bytes = self->ReadBytes(entry);
            if (fetched->bytes && anyThread) fetched->asset = self->Make(entry, *fetched->bytes);
        },
        [self, &entry, fetched, anyThread, count] {
            ++count->there;
            // Must precede the return below, or the entry would count as under way for good.
            std::erase(self->onTheirWay_, &entry);
            if (self->loaded_.contains(&entry)) return; // it was loaded at once meanwhile
            if (fetched->bytes && !anyThread) fetched->asset = self->Make(entry, *fetched->bytes);
            self->loaded_.emplace(&entry, std::move(fetched->asset));
        });
}

} // namespace engine
