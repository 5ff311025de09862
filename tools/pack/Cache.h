#pragma once
#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "engine/files/Files.h"
#include "pack/Source.h"

namespace pack {

/// A short text that changes with everything that is added to it.
class Fingerprint {
public:
    Fingerprint& Add(std::string_view bytes);
    /// Adds all that decides how the source is stored.
    Fingerprint& Add(const Source& source);
    std::string Text() const;

private:
    /// Raise it when the packer makes something else of the same content.
    static constexpr std::uint64_t kVersion = 2;
    std::uint64_t value_ = kVersion;
};

/// Keeps what is costly to make, pictures, sounds and expanded layouts, from one packing to the next.
class Cache {
public:
    /// Keeps nothing when it has no folder.
    explicit Cache(engine::files::Path folder = {}) : folder_(std::move(folder)) {}

    /// Calls `make` unless its result for these inputs is known. Nothing is kept when it throws.
    std::string Get(const Fingerprint& inputs, const std::function<std::string()>& make);
    /// Marks a result as still in use without reading it.
    void Keep(const Fingerprint& inputs) { used_.insert(inputs.Text()); }
    /// Deletes the results that neither Get nor Keep has named.
    void DropUnused() const;

private:
    engine::files::Path folder_;
    std::set<std::string> used_;
};

} // namespace pack
