/*
 * Turns a piece of equipment and its table rows into the texts that the views show. Of looks up
 * the row and gathers the main attribute, the secondary lines, the suit and the sale price, each
 * from its own source. A missing row leaves its part absent or skips its line, and without the
 * piece's own row the result is empty. A compared piece affects only the main attribute and the
 * secondary lines, and a wearer only the suit.
 */
#include "roles/widgets/EquipFacts.h"

#include "framework/util/MiscUtil.h"
#include "roles/model/Role.h"
#include "tables/items/Equip.h"
#include "tables/items/Suit.h"
#include "tables/system/Localization.h"
#include "tables/system/Property.h"

namespace game {
namespace {

std::optional<EquipFacts::Main> MainAttributeOf(const Equip& equip, const Equip* compared) {
    const auto* level = equip.LevelConfig();
    const auto* property = level ? PropertyCSVData::Instance().OfProperty(level->MainAttributeAttr()) : nullptr;
    if (!property) return {};
    // Both values and their difference are formatted by this piece's attribute, whatever attribute
    // the compared piece has.
    const auto format = [level](float value) { return ProUtil::ProToString(level->MainAttributeAttr(), value); };
    const float value = level->MainAttribute->Val;
    EquipFacts::Main main{property->Name, property->EquipMainAttrPic, format(value)};
    if (const auto* other = compared ? compared->LevelConfig() : nullptr) {
        const float before = other->MainAttribute->Val;
        main.comparedValue = format(before);
        main.difference = format(value - before);
        // The comparisons count as 1 or 0, so 120 against 100 gives 1 - 0 = 1, 80 against 100
        // gives -1, and equal values give 0.
        main.trend = (value > before) - (value < before);
    }
    return main;
}

std::vector<AttributeLine> SecondAttributeLines(const EquipCSVDataInfo& conf, int level, int comparedLevel) {
    std::vector<AttributeLine> lines;
    const Ints &ids = conf.SecondAttributesInts(), &unlockLevels = conf.SecondUnlockLvInts();
    // The two lists are paired by index, and entries beyond the shorter one are dropped.
    for (std::size_t index = 0; index < std::min(ids.size(), unlockLevels.size()); ++index) {
        const auto* row = EquipSecondAttributeCSVData::Instance().Lookup(ids[index]);
        if (!row || row->Attribute->empty()) continue;
        const ProVal& attribute = row->Attribute->front();
        const auto* property = PropertyCSVData::Instance().OfProperty(attribute.Pro);
        if (!property) continue;

        AttributeLine line{property->Name, ProUtil::ProToString(attribute.Pro, attribute.Val)};
        // For a line that unlocks at 10, level 8 makes it Inactive and adds the needed level to
        // its name. Level 12 makes it Gained against a level of 8, but leaves it Active against
        // 11.
        if (level < unlockLevels[index]) {
            line.state = AttributeLine::State::Inactive;
            line.name += fmt::format(
                " ({})", LocalizationManager::GetFormatLocalString("UI_EQUIP_SEC_ATTR_ACTIVE", unlockLevels[index]));
        } else if (comparedLevel < unlockLevels[index]) {
            line.state = AttributeLine::State::Gained;
        }
        lines.push_back(std::move(line));
    }
    return lines;
}

std::optional<EquipFacts::Suit> SuitFactsOf(const Equip& equip, const Role* wearer) {
    // Relies on Of having returned early for a piece without a table row.
    const auto* row = SuitCSVData::Instance().Lookup(equip.Config()->SuitId);
    if (!row) return {};
    const auto worn = wearer ? Role::SuitAttrList(*wearer, equip) : SuitState();
    EquipFacts::Suit suit{row->Name, row->SuitImg};
    for (const auto* bonus : SuitAttributeCSVData::Instance().SuitItems(row->ID)) {
        const int needed = bonus->ActiveItem;
        const bool active = std::ranges::count(worn.items, needed) > 0;
        // Each bonus overwrites the count, so the last one stays. With 3 pieces worn and bonuses
        // at 2 and 4, the suit shows (3/4), while the lines show (2/2) and (3/4) because they are
        // capped at their need.
        suit.count = fmt::format("({}/{})", worn.count, needed);
        // A description with several effects gives a line for each, all with the state and count
        // of the one bonus.
        for (const auto& effect : MiscUtil::ToArray(std::string(bonus->Desc), ";"))
            suit.lines.push_back({effect, fmt::format("({}/{})", std::min(worn.count, needed), needed),
                                  active ? AttributeLine::State::Active : AttributeLine::State::Inactive});
    }
    if (const auto* highest = SuitCSVData::Instance().GetMaxEffectTypeLevel(row->ID))
        suit.replacement =
            LocalizationManager::GetFormatLocalString("UI_EQUIP_SUIT_REPLACE_DESC", std::string(highest->Name));
    return suit;
}

} // namespace

EquipFacts EquipFacts::Of(const Equip& equip, const Role* wearer, const Equip* compared) {
    EquipFacts facts;
    const auto* conf = equip.Config();
    if (!conf) return facts;
    facts.name = std::string(conf->Name);
    if (const auto* part = EquipPartCSVData::Instance().getInfoByID(conf->EquipPart))
        facts.part = LocalizationManager::GetFormatLocalString("UI_EQUIP_ROLE_DESC", std::string(part->Name));
    facts.main = MainAttributeOf(equip, compared);
    // Without a compared piece its own level stands in, so no line can come out as Gained.
    facts.seconds = SecondAttributeLines(*conf, equip.Level, (compared ? *compared : equip).Level);
    facts.suit = SuitFactsOf(equip, wearer);
    // A piece that yields no resource gets an empty one, whose list is expected to have no first
    // entry, and then the price stays absent.
    if (const auto proceeds = equip.GetResolveResource().value_or(Resource()).ToViewListItem(); !proceeds.empty())
        facts.price = proceeds.front();
    return facts;
}

} // namespace game
