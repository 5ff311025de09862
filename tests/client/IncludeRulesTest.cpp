// Holds the floors and the borders between features, by one pass over the includes of src/.
#include <algorithm>
#include <gtest/gtest.h>
#include <sstream>

#include "Sources.h"

namespace {

namespace fs = std::filesystem;

// Ordered from the bottom up: the index of a folder is its floor, so engine is 0 and ui is 6.
constexpr std::array kLowerFloors{"engine", "framework", "tables", "net", "battle", "startup", "ui"};
constexpr int kModels = kLowerFloors.size(), kScreens = kModels + 1, kApp = kModels + 2;

/// Where a file lies, from its path below src/.
struct Place {
    // Needs a path of at least two parts: "cards/model/Card.h" gives cards and model,
    // "shop/Open.h" gives shop and Open.h.
    explicit Place(const fs::path& path) : folder(*path.begin()), part(*std::next(path.begin())) {}

    // A folder that is neither in the list nor app counts as a feature, whose models lie on floor
    // 7 and everything else on floor 8.
    int Floor() const {
        const auto lower = std::ranges::find(kLowerFloors, folder);
        if (lower != kLowerFloors.end()) return static_cast<int>(lower - kLowerFloors.begin());
        if (folder == "app") return kApp;
        return part == "model" ? kModels : kScreens;
    }
    /// Whether other features may include it.
    bool IsShared() const { return part == "model" || part == "widgets" || part == "Open.h"; }

    std::string folder, part;
};

/// The rule that is broken when the first file includes the second; empty when none is.
std::string BrokenRule(const fs::path& file, const fs::path& included) {
    // Place reads a second part of the path, so a bare file name must be turned away first.
    if (!included.has_parent_path()) return "an include names its file from src/";
    // Returns before Place would take proto for a feature and put its headers on floor 8, out of
    // reach for net or battle.
    if (*included.begin() == "proto") return "";

    const Place from(file), to(included);
    if (to.Floor() > from.Floor()) return "a floor includes none above it";
    // Models of different features pass here, as both lie on floor 7. What remains are two
    // screens, of which the included one is not shared.
    if (from.Floor() != kScreens || to.Floor() != kScreens || to.IsShared()) return "";
    if (from.folder != to.folder) return "of another feature only model/, widgets/ and Open.h are included";
    // Within one feature Open.h may not pull in a page, while Open.cpp may, because its part is
    // "Open.cpp" and so not shared.
    return from.IsShared() ? "widgets/ and Open.h include no page" : "";
}

TEST(IncludeRulesTest, EachRuleCatchesItsBreach) {
    struct Case {
        const char *file, *included;
        bool allowed;
    };
    for (const auto& [file, included, allowed] : {
             Case{"ui/kit/Tabs.cpp", "net/Dispatcher.h", true},
             Case{"net/Dispatcher.h", "ui/kit/Tabs.h", false},
             Case{"ui/kit/Tabs.cpp", "cards/model/Card.h", false},
             Case{"shop/model/ShopManager.cpp", "cards/model/Card.h", true},
             Case{"shop/model/ShopManager.cpp", "shop/Open.h", false},
             Case{"shop/stores/Page_Shop.cpp", "shop/tasks/Page_Task.h", true},
             Case{"shop/stores/Page_Shop.cpp", "cards/Open.h", true},
             Case{"shop/stores/Page_Shop.cpp", "roles/widgets/Com_Card.h", true},
             Case{"shop/stores/Page_Shop.cpp", "cards/draw/Page_Extract.h", false},
             Case{"shop/widgets/TaskRow.cpp", "shop/tasks/Page_Task.h", false},
             Case{"shop/Open.h", "shop/tasks/Page_Task.h", false},
             Case{"shop/Open.cpp", "shop/tasks/Page_Task.h", true},
             Case{"app/Tour.cpp", "player/city/Page_MainCity.h", true},
         })
        EXPECT_EQ(BrokenRule(file, included).empty(), allowed) << file << " includes " << included;
}

TEST(IncludeRulesTest, TheSourcesKeepThem) {
    constexpr std::string_view kInclude = "#include \"";
    ForEachSource([&](const fs::path& file, const std::string& text) {
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            if (!line.starts_with(kInclude)) continue;
            // In #include "net/Dispatcher.h" the name starts at 10 and the closing quote is at 26,
            // which leaves 16 characters.
            const auto included = line.substr(kInclude.size(), line.find('"', kInclude.size()) - kInclude.size());
            // The file has to come as a path below src/, since its first part is read as the
            // folder.
            EXPECT_EQ(BrokenRule(file, included), "") << file << " includes " << included;
        }
    });
}

} // namespace
