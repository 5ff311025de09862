#pragma once
#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/BundleFile.h"
#include "engine/files/Files.h"

namespace engine {

/// How far an asynchronous load has come: how many assets had to be loaded for it, and how many of them are loaded by
/// now.
struct LoadCount {
    int wanted = 0, there = 0;
};

/// A set of assets stored together, read when they are asked for and shared by all who ask.
///
/// A bundle is held by shared ownership and unloaded by letting go of it: that closes its stream and forgets its
/// assets, while those that somebody still shows stay valid. Requests under way hold it until they are done.
class Bundle final : public std::enable_shared_from_this<Bundle> {
public:
    /// Takes the stream, which must be able to seek. None, with a warning, when the stream holds no valid bundle.
    static std::shared_ptr<Bundle> Open(std::unique_ptr<std::istream> stream);
    static std::shared_ptr<Bundle> Open(const files::Path& file);
    /// Use Open.
    explicit Bundle(std::unique_ptr<std::istream> stream) : file_(std::move(stream)) {}
    /// The action is called, on any thread, whenever the bytes of an asset turn out to be damaged.
    void SetOnDamage(std::function<void()> action) { onDamage_ = std::move(action); }

    const std::string& Name() const { return file_.Name(); }
    bool Has(AssetKind kind, std::string_view name) const { return file_.Find(kind, name); }
    /// The names of all assets of a kind in the order in which they are stored: Names(AssetKind::Scene) lists the
    /// scenes.
    std::vector<std::string> Names(AssetKind kind) const;

    /// Loads one asset. Returns null when there is no such asset, or only one of another kind. T = Asset takes any
    /// kind.
    template <std::derived_from<Asset> T>
    std::shared_ptr<T> Load(std::string_view name) {
        return std::dynamic_pointer_cast<T>(Load(KindOf<T>(), name));
    }
    /// Loads all assets of a kind, or of any kind with T = Asset, in the order in which they are stored.
    template <std::derived_from<Asset> T>
    std::vector<std::shared_ptr<T>> LoadAll() {
        std::vector<std::shared_ptr<T>> all;
        for (const auto& any : LoadAll(KindOf<T>()))
            if (auto asset = std::dynamic_pointer_cast<T>(any)) all.push_back(std::move(asset));
        return all;
    }

    /// Calls back once, with none when the asset can't be had. What was loaded before comes inside this call, all else
    /// in a later frame.
    template <std::derived_from<Asset> T>
    std::shared_ptr<const LoadCount> LoadAsync(std::string_view name, std::function<void(std::shared_ptr<T>)> done) {
        return Request(KindOf<T>(), name, [done = std::move(done)](std::shared_ptr<Asset> asset) {
            if (done) done(std::dynamic_pointer_cast<T>(std::move(asset)));
        });
    }
    /// Loads all assets of a kind over several frames. Those that can't be read are left out.
    template <std::derived_from<Asset> T>
    void LoadAllAsync(std::function<void(std::vector<std::shared_ptr<T>>)> done) {
        RequestAll(KindOf<T>(), [self = shared_from_this(), done = std::move(done)] {
            if (done) done(self->LoadAll<T>());
        });
    }

    // The same four operations, for callers that have the kind as a value. Without a value, assets of any kind count.
    using Kind = std::optional<AssetKind>;
    std::shared_ptr<Asset> Load(Kind kind, std::string_view name);
    std::vector<std::shared_ptr<Asset>> LoadAll(Kind kind);
    std::shared_ptr<const LoadCount> Request(Kind kind, std::string_view name,
                                             std::function<void(std::shared_ptr<Asset>)> done);
    void RequestAll(Kind kind, std::function<void()> done);

private:
    using Entry = BundleFile::Entry;

    template <class T>
    static constexpr Kind KindOf() {
        if constexpr (requires { T::kKind; })
            return T::kKind;
        else
            return {};
    }
    const Entry* Find(Kind kind, std::string_view name) const;
    std::shared_ptr<Asset> Load(const Entry& entry);
    /// Unpacks the texts on all cores when there are megabytes of them, as of tables, and waits for it.
    void LoadTextsTogether();
    /// Reads the bytes of an asset. Returns none and writes a log line when they are damaged.
    std::optional<std::string> ReadBytes(const Entry& entry) const;
    std::shared_ptr<Asset> Make(const Entry& entry, std::string_view bytes);
    std::shared_ptr<Asset> FindUsed(const Entry& user, AssetKind kind, std::string_view name);
    /// The bundle and asset that a name in this bundle means; none when it is not there.
    std::pair<std::shared_ptr<Bundle>, const Entry*> Resolve(AssetKind kind, std::string_view name);

    /// Loads the asset and what it uses in the background, unless it is loaded or being loaded.
    void Fetch(const Entry& entry, const std::shared_ptr<LoadCount>& count);

    BundleFile file_;
    std::function<void()> onDamage_;
    /// The assets that were read so far. A damaged one is stored as null.
    std::map<const Entry*, std::shared_ptr<Asset>> loaded_;
    std::vector<const Entry*> beingRead_, onTheirWay_;
};

} // namespace engine
