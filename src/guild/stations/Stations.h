#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Text.h"
#include "tables/Descriptions.h"
#include "ui/pages/UIBase.h"

/// What the forts and the floating islands have in common.
namespace game {

inline constexpr int kStationsPerPage = 6;

/// How many pages so many stations fill. It is also the page of the station with that number.
constexpr int StationPagesFor(int stations) { return (stations + kStationsPerPage - 1) / kStationsPerPage; }
/// Pages count from 1, and a place without any station still has its first page.
constexpr int ClampStationPage(int page, int pages) { return std::clamp(page, 1, std::max(1, pages)); }

bool IsOwnStation(std::int64_t playerId);
/// Always false for a player without a guild.
bool IsOwnGuildId(std::int64_t guildId);
/// The name of the server to which the player has logged in.
std::string LoggedInServerName();

/// The pictures of another player's unit. A card wears its default skin.
std::optional<IAssetInfo> DefaultLookOf(int unitId);
/// The pictures of the player's own assistant, in the skin that it wears.
std::optional<IAssetInfo> OwnAssistantLook();

/// Shows the text of the key, with the time left until the moment in its place.
void ShowCountdown(Text& label, std::string_view key, std::int64_t moment);

/// A small figure that stands idle on a map or a station.
class IdleFigure {
public:
    IdleFigure(UIBase* page, const char* name) : figure_(page, name) {}
    /// The newest request wins. The look that is shown already goes on undisturbed.
    void Show(const std::optional<IAssetInfo>& look);

private:
    View<SkeletonGraphic> figure_;
    std::string shown_;
};

/// The popups over the map of a contest, which would also lie over whatever covers the map, such as the page of the own
/// line-up. So they close with the map, and come back when it is uncovered.
class MapPopups {
public:
    /// The classes of the popups, from the lowest to the highest.
    MapPopups(std::initializer_list<const char*> pages) : pages_(pages) {}

    /// The map calls this in OnCloseUI.
    void Leave(const UIBase& map);
    /// The map calls this in OnOpenUI.
    void Return();
    void Close() const;

private:
    std::vector<const char*> pages_, covered_;
};

} // namespace game
