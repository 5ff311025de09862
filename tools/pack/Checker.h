#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/BundleFile.h"
#include "engine/base/Log.h"
#include "pack/Content.h"

namespace pack {

/// Reads assets with the readers of the client itself, so that whatever would be wrong there is found here, and writes
/// down what each one uses. Needs an engine.
class Checker {
public:
    Checker(const Content& content, Problems& problems);
    ~Checker();
    Checker(const Checker&) = delete;
    Checker& operator=(const Checker&) = delete;

    /// What an asset asked for while it was read.
    const std::vector<engine::AssetUse>& UsesOf(const std::string& bundle, const Source& source);
    /// Runs the step; what it logs or throws is a problem of this source.
    void Blame(const Source& source, const std::function<void()>& step);

private:
    struct Checked {
        std::shared_ptr<engine::Asset> asset;
        std::vector<engine::AssetUse> uses;
    };
    Checked& Read(const std::string& bundle, const Source& source);
    std::shared_ptr<engine::Asset> Find(const std::string& bundle, const Source& user, engine::AssetKind kind,
                                        std::string_view name);

    const Content& content_;
    Problems& problems_;
    /// Took the lines of the log before, and takes them again afterwards.
    engine::log::Sink around_;
    std::map<const Source*, Checked> checked_;
    /// What is being read; the last one is to blame for log lines.
    std::vector<const Source*> reading_;
};

} // namespace pack
