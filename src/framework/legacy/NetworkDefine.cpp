/*
 * Holds one token and one uid for the whole program. Saving passes over an empty argument, so
 * either can be renewed alone, but neither can be cleared this way.
 */
#include "framework/legacy/NetworkDefine.h"

#include "framework/base/Singleton.h"

namespace game::Tarnex::ClientNetwork::NetworkDefine {
namespace {

struct Account {
    std::string token, uid;
};

Account& Saved() { return Singleton<Account>::Instance(); }

} // namespace

void PersistenceSave(std::string_view token, std::string_view uid) {
    if (!token.empty()) Saved().token = token;
    if (!uid.empty()) Saved().uid = uid;
}

const std::string& Token() { return Saved().token; }

const std::string& UID() { return Saved().uid; }

} // namespace game::Tarnex::ClientNetwork::NetworkDefine
