#pragma once
#include <string>

#include "engine/assets/Asset.h"

namespace engine {

/// A file as it is: tables, stories, behaviour trees. The bytes are those of the file, whatever they mean.
class TextAsset final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Text;

    explicit TextAsset(std::string bytes) : bytes_(std::move(bytes)) {}
    const std::string& Bytes() const { return bytes_; }

private:
    std::string bytes_;
};

} // namespace engine
