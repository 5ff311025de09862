#include "server/Player.h"

#include <fmt/format.h>
#include <google/protobuf/util/json_util.h>

#include "engine/files/Files.h"

namespace server {
namespace {

std::unique_ptr<Message> ReadPush(const std::filesystem::path& file) {
    const auto stem = file.stem().string();
    const auto* type = game::messages::Named(stem.substr(stem.find('-') + 1));
    if (!type || game::messages::FromServer(game::messages::IdOf(*type)) != type)
        throw std::runtime_error(fmt::format("{}: the server has no message of this name", file.string()));

    auto push = game::messages::Make(*type);
    const auto status = google::protobuf::util::JsonStringToMessage(engine::files::Read(file), push.get());
    if (!status.ok()) throw std::runtime_error(fmt::format("{}: {}", file.string(), status.ToString()));
    return push;
}

} // namespace

Player::Player(const std::filesystem::path& folder) {
    for (const auto& file : engine::files::List(folder))
        if (file.extension() == ".json") pushes_.push_back(ReadPush(file));
}

Player::Player(const Player& other) {
    for (const auto& push : other.pushes_) pushes_.emplace_back(push->New())->CopyFrom(*push);
}

Message& Player::Get(const game::MessageType& type) {
    for (const auto& push : pushes_)
        if (push->GetDescriptor() == &type) return *push;
    throw std::runtime_error("the player has no " + type.name());
}

} // namespace server
