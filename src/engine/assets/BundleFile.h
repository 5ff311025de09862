#pragma once
#include <cstdint>
#include <iosfwd>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {

/// An asset that another one needs: its kind and its name, as "bundle:name" or as a plain name in the same bundle.
struct AssetUse {
    AssetKind kind{};
    std::string name;
    auto operator<=>(const AssetUse&) const = default;
};

/// The container that assets are stored in. BundleWriter writes it, BundleFile reads it:
///
///     "BUNDLE1\n", then three numbers of 32 bits, lowest byte first: stored size, plain size and CRC-32 of the index
///     the index: {"name": ..., "assets": [[kind, name, stored size, plain size, CRC-32, [[kind, name], ...]], ...]}
///     the bytes of the assets, one after the other in the order of the index
///
/// What is stored smaller than its plain size is a zlib stream. The CRC-32 is that of the stored bytes.
class BundleFile {
public:
    struct Entry {
        AssetKind kind{};
        std::string name;
        /// What its reader will ask for, so that it can be loaded beforehand.
        std::vector<AssetUse> uses;
        std::uint64_t offset = 0;
        std::uint32_t storedSize = 0, size = 0, check = 0;
    };
    /// The most bytes that an asset may have.
    static constexpr std::uint32_t kMaxSize = 256u << 20;

    /// Reads the index. Throws when the stream is no bundle or a damaged one.
    explicit BundleFile(std::unique_ptr<std::istream> stream);
    ~BundleFile();

    const std::string& Name() const { return name_; }
    const std::vector<Entry>& Entries() const { return entries_; }
    /// Returns null when there is no such asset.
    const Entry* Find(AssetKind kind, std::string_view name) const;
    /// The plain bytes. Throws when they are damaged. Callable from any thread.
    std::string Read(const Entry& entry) const;

private:
    std::string ReadStored(std::uint64_t offset, std::uint32_t size) const;
    void ReadIndex(std::string_view json, std::uint64_t dataStart);

    std::unique_ptr<std::istream> stream_;
    mutable std::mutex streamMutex_;
    std::uint64_t length_ = 0;
    std::string name_;
    std::vector<Entry> entries_;
};

/// Collects assets and writes them as one bundle.
class BundleWriter {
public:
    explicit BundleWriter(std::string name) : name_(std::move(name)) {}

    /// Throws std::invalid_argument when there is one of that kind and name already, or when it is too large.
    void Add(AssetKind kind, std::string name, std::string_view bytes, std::vector<AssetUse> uses = {});
    void Write(std::ostream& out) const;

private:
    struct Stored {
        BundleFile::Entry entry;
        std::string bytes;
    };
    std::string name_;
    std::vector<Stored> assets_;
};

} // namespace engine
