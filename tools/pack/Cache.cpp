/*
 * Results are files named by the fingerprint of their inputs, so changed inputs lead to a new file
 * and the old one stays until DropUnused. That call belongs after the last Get or Keep, or it
 * deletes what is still to be asked for.
 */
#include "pack/Cache.h"

#include <fmt/format.h>

namespace pack {

namespace files = engine::files;

Fingerprint& Fingerprint::Add(std::string_view bytes) {
    // The old value is multiplied before the new hash goes in, so the order of the parts counts.
    value_ = value_ * 1099511628211u ^ std::hash<std::string_view>()(bytes);
    return *this;
}

Fingerprint& Fingerprint::Add(const Source& source) {
    const auto& [pivot, border, scale, ownTexture] = source.picture;
    Add(fmt::format("{} {} {} {} {} {} {} {} {} {}", NameOf(source.kind), source.name, pivot.x, pivot.y, border.x,
                    border.y, border.z, border.w, scale, ownTexture));
    return Add(source.bytes);
}

std::string Fingerprint::Text() const { return fmt::format("{:016x}", value_); }

std::string Cache::Get(const Fingerprint& inputs, const std::function<std::string()>& make) {
    if (folder_.empty()) return make();
    // Comes before the lookup, so that a hit counts as used too.
    Keep(inputs);
    const auto file = folder_ / inputs.Text();
    if (files::Exists(file)) return files::Read(file);
    auto bytes = make();
    files::Write(file, bytes);
    return bytes;
}

void Cache::DropUnused() const {
    if (folder_.empty()) return;
    for (const auto& file : files::List(folder_))
        if (!used_.contains(file.filename())) std::filesystem::remove(file);
}

} // namespace pack
