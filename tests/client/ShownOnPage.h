#pragma once
#include <regex>
#include <set>

#include "engine/testing/Sight.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/lists/ListView.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A list need not make a row of which only the edge would show.
inline bool IsInSight(const ListViewItemBase& row) {
    constexpr float kEdge = 2;
    const auto part = engine::sight::VisiblePart(row.Owner());
    return part && part->Width() > kEdge && part->Height() > kEdge;
}

/// Returns the texts and pictures of an open page, without those that change by themselves: times, what a figure says,
/// the offers that take turns in the city, the health of those who hold an island, the power of guild members, which
/// the server renews at a log-in, the red point of friend requests, which each connection raises again, the arrow that
/// comes when a line of a talk is written out, and stamina, which comes back with time.
inline std::multiset<std::string> ShownOn(const UIBase& page) {
    static const std::regex kTime(R"(\d+(:\d\d)+|\d+ ?[dhms]\b)"),
        kChanging(
            "(Tran|Txt)_(Liking)?[Pp]hrase|Img_(AddfriendRP|Next)|Txt_Time(Extract|2)|Txt_(Blood|HpPercent|Fight|"
            "Strength)");
    std::multiset<std::string> shown;
    const auto add = [&](const Component& widget, const std::string& what) {
        const auto row = widget.Owner().GetInParents<ListViewItemBase>();
        if ((!row || IsInSight(*row)) && !std::regex_match(widget.Owner().Name(), kChanging))
            shown.insert(widget.Owner().Name() + ": " + what);
    };
    for (const auto& text : page.Owner().GetBelow<Text>(Node::Which::Active))
        add(*text, std::regex_replace(text->GetText(), kTime, "TIME"));
    for (const auto& image : page.Owner().GetBelow<Image>(Node::Which::Active))
        if (const auto sprite = image->GetSprite()) add(*image, sprite->Name());
    return shown;
}

} // namespace game
