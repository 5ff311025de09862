#pragma once
#include <regex>
#include <set>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/lists/ListView.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Returns the texts and pictures of an open page, without those that change by themselves: times, what a figure says,
/// the offers that take turns in the city, the health of those who hold an island, the power of guild members, which
/// the server renews at a log-in, and the red point of friend requests, which each connection raises again.
inline std::multiset<std::string> ShownOn(const UIBase& page) {
    static const std::regex kTime(R"(\d+(:\d\d)+|\d+ ?[dhms]\b)"),
        kChanging("(Tran|Txt)_[Pp]hrase|Img_AddfriendRP|Txt_Time(Extract|2)|Txt_(Blood|HpPercent|Fight)");
    constexpr float kReserve = 9999; // where a ListView keeps the rows that it doesn't need
    std::multiset<std::string> shown;
    const auto add = [&](const Component& widget, const std::string& what) {
        const auto row = widget.Owner().GetInParents<ListViewItemBase>();
        const bool parked = row && row->Owner().LocalPosition().x == kReserve;
        if (!parked && !std::regex_match(widget.Owner().Name(), kChanging))
            shown.insert(widget.Owner().Name() + ": " + what);
    };
    for (const auto& text : page.Owner().GetBelow<Text>(Node::Which::Active))
        add(*text, std::regex_replace(text->GetText(), kTime, "TIME"));
    for (const auto& image : page.Owner().GetBelow<Image>(Node::Which::Active))
        if (const auto sprite = image->GetSprite()) add(*image, sprite->Name());
    return shown;
}

} // namespace game
