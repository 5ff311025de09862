/*
 * Runs text commands that a client sends, such as giving resources, reporting a deed or raising
 * the player's level. RunCommand splits the text, looks up the first word among the registered
 * commands and passes the numbers to the action. Commands that give something end in GrantAndShow,
 * and those with a kind or a table id go through GiveByCommand, which checks them first.
 */
#include "engine/base/Log.h"
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"

namespace server {
namespace {

/// Words are separated by blanks or commas. What is wrong with a command is logged, with the right way to write it.
void RunCommand(Player& player, const pb::C2SNotifyGm& notice) {
    auto words = Split(notice.gm(), " ,");
    // A comma followed by a blank leaves an empty word between them, which would spoil the count
    // of words.
    std::erase(words, "");
    const auto& commands = Rules::All().commands;
    const auto found = commands.find(words.empty() ? "" : words.front());
    Rules::Numbers numbers;
    // Words that are no number, or a negative one, are left out here, so "gold -5" arrives without
    // a number and gets the usage text.
    for (size_t i = 1; i < words.size(); ++i)
        if (const auto number = ParseNumber<int>(words[i]); number && *number >= 0) numbers.push_back(*number);
    // Both counts are needed: "card 1001 x" has the one number it should, but a word too many.
    if (found != commands.end() && numbers.size() == found->second.numbers && numbers.size() + 1 == words.size())
        return found->second.action(player, numbers);

    std::string usages;
    for (const auto& [name, command] : commands) usages += "\n  " + command.usage;
    log::Write(log::Level::Warning, "the game-master commands are:" + usages);
    player.Push<pb::S2CNotifyAlert>().set_alert_type(pb::SYSTEM_ERROR);
}

void GiveByCommand(Player& player, int kind, int id, int count) {
    constexpr int kUnknown = 1;
    // The number comes from typed text, so it is checked before it is cast to the enum.
    Require(pb::ResourceType_IsValid(kind), kUnknown);
    if (kind == pb::RESOURCE_CARD) Need(FindRow<CardCSVData>(id), kUnknown);
    // Equipment and grain prints are given as items too, so the id may stand in one of three
    // tables.
    if (kind == pb::RESOURCE_ITEM)
        Require(FindRow<ItemCSVData>(id) || FindRow<EquipCSVData>(id) || FindRow<GrainPrintCSVData>(id), kUnknown);
    GrantAndShow(player, Resource().Add(static_cast<pb::ResourceType>(kind), id, count));
}

const Feature kCommands([](Rules& rules) {
    using Numbers = const Rules::Numbers&;
    rules.Hear(RunCommand);
    // The action reads as many numbers as the usage names, so the two have to be changed together.
    rules.Command("give KIND ID COUNT", [](Player& player, Numbers n) { GiveByCommand(player, n[0], n[1], n[2]); });
    rules.Command("item ID COUNT",
                  [](Player& player, Numbers n) { GiveByCommand(player, pb::RESOURCE_ITEM, n[0], n[1]); });
    rules.Command("card ID", [](Player& player, Numbers n) { GiveByCommand(player, pb::RESOURCE_CARD, n[0], 1); });
    rules.Command("gold AMOUNT", [](Player& player, Numbers n) { GrantAndShow(player, Gold(n[0])); });
    rules.Command("gems AMOUNT", [](Player& player, Numbers n) { GrantAndShow(player, Gems(n[0])); });
    rules.Command("deed TYPE SUBJECT COUNT", [](Player& player, Numbers n) {
        // A number that is no condition type is passed over without a message.
        if (pb::ConditionType_IsValid(n[0])) Report(player, static_cast<pb::ConditionType>(n[0]), {n[1]}, n[2]);
    });
    rules.Command("level LEVEL", [](Player& player, Numbers n) { RaiseToLevel(player, n[0]); });
});

} // namespace
} // namespace server
