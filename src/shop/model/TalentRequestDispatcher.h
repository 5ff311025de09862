/*
 * Declares the requests that take or reset talents of one type, and the hook that binds the
 * incoming messages.
 */
#pragma once
#include <span>

#include "net/Dispatcher.h"
#include "tables/Protocol.h"

namespace game {

/// The messages of the talents.
class TalentRequestDispatcher final : public Dispatcher<TalentRequestDispatcher> {
public:
    void Regist() override;

    void SendActiveTalent(pb::TalentType type, std::span<const int> talents);
    void SendResetTalent(pb::TalentType type);
};

} // namespace game
