#pragma once
#include <span>

#include "net/Dispatcher.h"

namespace game {

/// The messages of the book of a new player.
class NewPlayerBookDispatcher final : public Dispatcher<NewPlayerBookDispatcher> {
public:
    void Regist() override;

    /// Asks whether these tabs, whose time has come, are open.
    void SendReqNewPlayerBookTapCheck(std::span<const int> tapIds);
    void SendReqReceiveNewPlayerBookTaskReward(int taskId);
    /// Asks for the closing time anew.
    void SendReqNewPlayerBookCheck();
    /// Takes the chip of a row of NewPlayerChipExchangeCSVData.
    void SendReqExchangeNewPlayerChip(int chipId);
    /// Spends a chip to uncover a chunk.
    void SendResOpenNewPuzzleChunck(int chunkId);
};

} // namespace game
