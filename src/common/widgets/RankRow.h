#pragma once
#include <algorithm>
#include <limits>

#include "common/widgets/RewardStrip.h"
#include "ui/kit/PlayerHead.h"

namespace game {

/// Returns the place, from 1 on, for a rank of the server, which counts from 0. Who is not ranked has place 0.
inline int PlaceOf(int rank) { return rank < 0 ? 0 : std::min(rank, std::numeric_limits<int>::max() - 1) + 1; }

/// One line of a ranking.
struct RankEntry {
    /// The place, from 1 on. Who is not ranked has 0 or less.
    int place = 0;
    /// Written by a player. It is shown as plain text, as are `detail` and `value`.
    std::string name{};
    /// The small line below the name, such as the level or the guild.
    std::string detail{};
    /// The ids of the rows of his head.
    int portrait = 0, frame = 0;
    /// The value by which the list is ranked, such as a power or a time.
    std::string value{};
    ResourceItems rewards{};
    /// Whether the first three places are medals.
    bool medals = true;
    /// What stands in the place of a missing number.
    std::string unranked = "-";
};

/// The base of the rows of all rankings: place or medal, head, name, value and rewards. A row's layout is the theme's
/// piece RankRow with a size, and with `rewardWidth` if it shows rewards. The list binds the head:
///
///     ranks_.OnTap(&RankRow::Tran_Head, [](const Rank& rank) { ShowProfile(rank.PlayerId); });
class RankRow : public UIBase {
public:
    void Show(const RankEntry& entry);

    View<Node> Tran_Head{this, "Tran_Head"};

private:
    View<Image> Img_Medal{this, "Img_Medal"};
    View<Text> Txt_Place{this, "Txt_Place"}, Txt_Name{this, "Txt_Name"};
    View<Text> Txt_Detail{this, "Txt_Detail"}, Txt_Value{this, "Txt_Value"};
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    RewardStrip rewards_{this, "Tran_Rewards", {.size = 96}};
};

} // namespace game
