/*
 * Reads and writes the bundle container. Opening checks the header and the index and works out
 * where each asset lies, but leaves the assets themselves unread; Read later fetches, checks and
 * unpacks one at a time. The writer keeps packed assets in memory until Write, which puts the
 * index before them. Offsets are not stored: both sides rely on the bytes following in the order
 * of the index.
 */
#include "engine/assets/BundleFile.h"

#include <istream>
#include <ostream>
#include <zlib.h>

#include "engine/base/Json.h"
#include "engine/files/Deflate.h"

namespace engine {
namespace {

constexpr std::string_view kMark = "BUNDLE1\n";
// 8 bytes of mark and 12 of numbers, so the index starts at byte 20.
constexpr size_t kHeaderSize = kMark.size() + 3 * 4;
// Bounds what a damaged header can make the reader allocate.
constexpr std::uint32_t kMaxIndexSize = 16u << 20;

[[noreturn]] void ThrowDamaged(std::string_view what) { throw std::runtime_error(std::string(what)); }

std::uint32_t Check(std::string_view bytes) {
    return static_cast<std::uint32_t>(
        crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size())));
}

/// As a zlib stream where that is smaller, else as it is.
std::string Pack(std::string_view plain) {
    std::string packed = Deflate(plain);
    // Must be strictly smaller, since Unpack takes equal sizes as the sign that nothing was
    // packed. A text of 100 bytes that deflates to 100 is stored plain.
    return packed.size() < plain.size() ? packed : std::string(plain);
}

std::string Unpack(std::string stored, std::uint32_t size) {
    if (stored.size() == size) return stored;
    std::string plain = Inflate(stored, size);
    if (plain.size() != size) ThrowDamaged("it is shorter than it should be");
    return plain;
}

void WriteNumber(std::ostream& out, std::uint32_t number) {
    // Shifting makes the order independent of the machine: 300 is written as the bytes 44, 1, 0,
    // 0.
    for (int shift = 0; shift < 32; shift += 8) out.put(static_cast<char>(number >> shift & 0xff));
}

std::uint32_t ReadNumber(std::string_view bytes) {
    std::uint32_t number = 0;
    // The cast to an unsigned byte comes first, since a char of 128 or more may be negative and
    // would set all higher bits. The bytes 44, 1, 0, 0 give 44 + 1 * 256 = 300. The caller must
    // pass at least four bytes.
    for (size_t i = 0; i < 4; ++i) number |= std::uint32_t{static_cast<std::uint8_t>(bytes[i])} << 8 * i;
    return number;
}

std::uint32_t ReadSize(const Json& json) {
    // Refuses negative numbers, fractions and text, and what would be cut off in 32 bits. Serves
    // for checksums as well as sizes.
    if (!json.is_number_unsigned() || json > UINT32_MAX) ThrowDamaged("it holds a wrong size");
    return json.get<std::uint32_t>();
}

AssetKind ReadKind(const Json& json) {
    // Throws by itself when the value is no string. An unknown kind fails the opening of the whole
    // bundle, not just that asset.
    const auto& wanted = json.get_ref<const std::string&>();
    for (const auto& [name, kind] : EnumNames(AssetKind{}))
        if (name == wanted) return kind;
    ThrowDamaged("it holds assets of the unknown kind " + wanted);
}

} // namespace

// --- Reading --------------------------------------------------------------------------------------------------------

BundleFile::BundleFile(std::unique_ptr<std::istream> stream) : stream_(std::move(stream)) {
    if (!stream_ || !*stream_) ThrowDamaged("it can't be read");
    // The length is needed first, as later offsets and sizes are measured against it.
    stream_->seekg(0, std::ios::end);
    const std::streamoff end = stream_->tellg();
    if (end < 0) ThrowDamaged("it can't be read");
    length_ = static_cast<std::uint64_t>(end);

    if (length_ < kHeaderSize) ThrowDamaged("it is cut off");
    const std::string header = ReadStored(0, kHeaderSize);
    if (!header.starts_with(kMark)) ThrowDamaged("it is no bundle");
    const auto number = [&](size_t index) {
        return ReadNumber(std::string_view(header).substr(kMark.size() + 4 * index));
    };
    const std::uint32_t storedSize = number(0), size = number(1);
    // Pack never stores more than the plain size, so a larger stored size means damage.
    if (size > kMaxIndexSize || storedSize > size) ThrowDamaged("its index is damaged");
    std::string index = ReadStored(kHeaderSize, storedSize);
    // The checksum covers the stored bytes, so it is compared before anything is unpacked.
    if (Check(index) != number(2)) ThrowDamaged("its index is damaged");
    ReadIndex(Unpack(std::move(index), size), kHeaderSize + storedSize);
}

// Defined here because the header only declares std::istream, and deleting the stream needs the
// full type.
BundleFile::~BundleFile() = default;

void BundleFile::ReadIndex(std::string_view json, std::uint64_t dataStart) {
    const Json index = ParseJson(json);
    name_ = index.at("name").get<std::string>();
    // Each asset starts where the one before ends. With data from byte 120 and stored sizes of 50
    // and 30, the offsets are 120 and 170, and the stream must hold at least 200 bytes.
    std::uint64_t offset = dataStart;
    for (const Json& asset : index.at("assets")) {
        Entry entry{.kind = ReadKind(asset.at(0)),
                    .name = asset.at(1).get<std::string>(),
                    .uses = {},
                    .offset = offset,
                    .storedSize = ReadSize(asset.at(2)),
                    .size = ReadSize(asset.at(3)),
                    .check = ReadSize(asset.at(4))};
        for (const Json& use : asset.at(5)) entry.uses.push_back({ReadKind(use.at(0)), use.at(1).get<std::string>()});
        offset += entry.storedSize;
        if (entry.size > kMaxSize || entry.storedSize > entry.size)
            ThrowDamaged("the size of " + entry.name + " is wrong");
        if (offset > length_) ThrowDamaged("it is cut off in " + entry.name);
        // The list must not change after opening, since Bundle keeps pointers to its entries.
        entries_.push_back(std::move(entry));
    }
}

const BundleFile::Entry* BundleFile::Find(AssetKind kind, std::string_view name) const {
    // Kind and name together identify an asset, so a texture and a sprite may share a name.
    const auto found =
        std::ranges::find_if(entries_, [&](const Entry& entry) { return entry.kind == kind && entry.name == name; });
    return found == entries_.end() ? nullptr : &*found;
}

std::string BundleFile::ReadStored(std::uint64_t offset, std::uint32_t size) const {
    // Checked before the buffer is made, so a wrong size can't ask for memory beyond the length of
    // the stream.
    if (offset + size > length_) ThrowDamaged("it is cut off");
    std::string bytes(size, '\0');
    // All readers share one stream position, so seeking and reading must happen under one lock.
    const std::lock_guard lock(streamMutex_);
    // An earlier read that failed leaves error flags behind, which would make this seek fail too.
    stream_->clear();
    stream_->seekg(static_cast<std::streamoff>(offset));
    stream_->read(bytes.data(), static_cast<std::streamsize>(size));
    if (stream_->gcount() != static_cast<std::streamsize>(size)) ThrowDamaged("it can't be read to its end");
    return bytes;
}

std::string BundleFile::Read(const Entry& entry) const {
    // The lock is held only in here; checking and unpacking run outside it, so several threads can
    // unpack at the same time.
    std::string stored = ReadStored(entry.offset, entry.storedSize);
    if (Check(stored) != entry.check) ThrowDamaged("its bytes are damaged");
    return Unpack(std::move(stored), entry.size);
}

// --- Writing --------------------------------------------------------------------------------------------------------

void BundleWriter::Add(AssetKind kind, std::string name, std::string_view bytes, std::vector<AssetUse> uses) {
    // This limit also makes the casts to 32 bits below lossless. Both checks come before any
    // change, so a refused asset leaves the writer as it was.
    if (bytes.size() > BundleFile::kMaxSize) throw std::invalid_argument(fmt::format("{} is too large", name));
    for (const auto& [entry, stored] : assets_)
        if (entry.kind == kind && entry.name == name)
            throw std::invalid_argument(fmt::format("{} holds two of the kind {} named {}", name_, NameOf(kind), name));
    std::string stored = Pack(bytes);
    // The offset stays 0, since it is not written and the reader works it out.
    BundleFile::Entry entry{.kind = kind,
                            .name = std::move(name),
                            .uses = std::move(uses),
                            .storedSize = static_cast<std::uint32_t>(stored.size()),
                            .size = static_cast<std::uint32_t>(bytes.size()),
                            .check = Check(stored)};
    assets_.push_back({std::move(entry), std::move(stored)});
}

void BundleWriter::Write(std::ostream& out) const {
    Json assets = Json::array();
    for (const auto& [entry, stored] : assets_) {
        Json uses = Json::array();
        for (const auto& use : entry.uses) uses.push_back(Json::array({NameOf(use.kind), use.name}));
        assets.push_back(
            Json::array({NameOf(entry.kind), entry.name, entry.storedSize, entry.size, entry.check, std::move(uses)}));
    }
    const std::string plain = Json{{"name", name_}, {"assets", std::move(assets)}}.dump();
    const std::string index = Pack(plain);
    out << kMark;
    // The constructor of BundleFile reads these by position: stored size, plain size, checksum of
    // the stored index.
    for (const size_t number : {index.size(), plain.size(), size_t{Check(index)}})
        WriteNumber(out, static_cast<std::uint32_t>(number));
    out << index;
    // Must follow the same order as the index above, or every offset after the first difference
    // would be wrong.
    for (const auto& asset : assets_) out << asset.bytes;
}

} // namespace engine
