/*
 * Reads the cells of the draw pools and sums up their weights. The ReadCell overloads parse the
 * text and throw on a malformed card or preview entry; parseData then works on the parsed cards,
 * marks the raised ones and adds up the weights by quality and in total, once per row.
 */
#include "tables/cards/Summon.h"

#include "framework/util/MiscUtil.h"

namespace game {
namespace {

const bool kSummonTables = RegisterTables<SummonCSVData, PayExtractCSVData>();

Ints NumbersOf(std::string_view entry, size_t wanted) {
    auto numbers = MiscUtil::ToIntArray(entry, MiscUtil::leve1split);
    if (numbers.size() < wanted) throw std::invalid_argument(fmt::format("<{}> needs {} numbers", entry, wanted));
    return numbers;
}

} // namespace

void ReadCell(const CellText& cell, CardRatios& ratios) {
    if (StringUtil::IsEmpty(cell.text)) return;
    // Runs across all groups in 64 bits, so that a sum too large for int is noticed before it is
    // used.
    std::int64_t total = 0;
    for (const auto& group : MiscUtil::ToArray(cell.text, MiscUtil::leve6split)) {
        if (group.empty()) continue;
        const auto parts = MiscUtil::ToArray(group, MiscUtil::leve4split);
        const auto quality = parts.size() == 2 ? ParseNumber<int>(parts[0]) : std::nullopt;
        if (!quality) throw std::invalid_argument(fmt::format("<{}> is not a quality and its cards", group));
        for (const auto& entry : MiscUtil::ToArray(parts[1], MiscUtil::leve2split)) {
            const Ints numbers = NumbersOf(entry, 2);
            total += numbers[1];
            // As no weight is negative and the whole sum fits an int, the int sums in parseData
            // can't overflow.
            if (numbers[1] < 0 || !std::in_range<int>(total))
                throw std::invalid_argument(fmt::format("the weight of <{}> is out of range", entry));
            ratios[*quality].push_back({.CardId = numbers[0], .Ratio = numbers[1]});
        }
    }
}

void ReadCell(const CellText& cell, PreviewCard& card) {
    const Ints numbers = NumbersOf(cell.text, 4);
    // The numbers are card, x, y and the limit mark, which only 1 sets: "1001,120,-40,1" puts card
    // 1001 at (120, -40) as limited.
    card = {numbers[0], {static_cast<float>(numbers[1]), static_cast<float>(numbers[2])}, numbers[3] == 1};
}

void ReadCell(const CellText& cell, DrawCosts& costs) {
    // An empty entry is no way to pay: it would make the draw free.
    for (const auto& entry : MiscUtil::ToArray(cell.text, MiscUtil::leve2split))
        if (auto cost = MiscUtil::ParseResource(entry)) costs.push_back(std::move(*cost));
}

const SummonCSVDataInfo::Chances& SummonCSVDataInfo::parseData() const {
    return chances_.Get([this] {
        Chances chances;
        // A copy, because the marks set below must not change the cell's own value.
        chances.cards = *CardRatio;
        for (auto& [quality, cards] : chances.cards) {
            for (auto& card : cards) {
                card.Up = std::ranges::count(UpCards(), card.CardId) > 0;
                // With "5:1001,10;1002,10|4:2001,80" quality 5 gets 20, quality 4 gets 80 and the
                // total is 100.
                chances.qualities[quality] += card.Ratio;
                chances.total += card.Ratio;
            }
        }
        return chances;
    });
}

} // namespace game
