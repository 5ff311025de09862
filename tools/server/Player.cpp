/*
 * Keeps one account's game as protobuf records, found by type and name, with named counters beside
 * them. Get, Kept, assignment and Load all obtain a record through Record, which makes it when it
 * is missing. The counters also drive new ids and random rolls, so both go on where they stopped
 * after Save and Load.
 */
#include "server/Player.h"

#include <google/protobuf/text_format.h>
#include <random>

#include "engine/base/Json.h"

namespace server {

Player& Player::operator=(const Player& other) {
    std::erase_if(records_, [&](const auto& record) { return !other.records_.contains(record.first); });
    // Filling records in place, not replacing them, is what keeps references to them valid when
    // Realm::Run rolls a player back.
    for (const auto& [key, record] : other.records_) Record(*record->GetDescriptor(), key.second).CopyFrom(*record);
    counters_ = other.counters_;
    tallies = other.tallies;
    fight = other.fight;
    return *this;
}

std::int64_t Player::NewUid() {
    // Far from the ids of the tables, so that one taken for the other finds nothing.
    constexpr std::int64_t kFirstUid = 700'000;
    return kFirstUid + ++Counter("uids");
}

int Player::Roll(int count) {
    // Each roll seeds a fresh generator with its own number, 1 for the first, so the saved counter
    // is the whole state of chance. A count of 0 or less gives 0 but still uses up a roll.
    std::mt19937_64 chance(static_cast<std::uint64_t>(++Counter("rolls")));
    return count > 0 ? static_cast<int>(chance() % static_cast<std::uint64_t>(count)) : 0;
}

std::vector<const Message*> Player::LogInPushes() const {
    std::vector<const Message*> pushes;
    for (const auto& [key, record] : records_)
        if (key.second.empty()) pushes.push_back(record.get());
    return pushes;
}

std::string Player::Save() const {
    auto records = engine::Json::array();
    for (const auto& [key, record] : records_)
        records.push_back({{"type", key.first}, {"name", key.second}, {"fields", record->ShortDebugString()}});
    return engine::Json{{"records", records}, {"counters", counters_}, {"tallies", tallies}}.dump(1);
}

Player Player::Load(std::string_view text) {
    const auto saved = engine::ParseJson(text);
    Player player;
    saved.at("counters").get_to(player.counters_);
    saved.at("tallies").get_to(player.tallies);

    google::protobuf::TextFormat::Parser parser;
    parser.AllowPartialMessage(true);
    for (const auto& record : saved.at("records")) {
        const std::string typeName = record.at("type");
        const auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(typeName);
        if (!type || !parser.ParseFromString(record.at("fields"), &player.Record(*type, record.at("name"))))
            throw std::runtime_error("can't read its " + typeName);
    }
    return player;
}

Message& Player::Record(const MessageType& type, const std::string& name) {
    auto& record = records_[{type.full_name(), name}];
    if (!record) record = messages::Make(type);
    return *record;
}

} // namespace server
