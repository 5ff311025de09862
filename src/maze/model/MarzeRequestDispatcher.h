#pragma once
#include <vector>

#include "net/Dispatcher.h"

namespace game {

struct MarzeCSVDataInfo;
struct MarzeGroup;

/// The requests of the maze. None of them checks anything. MarzeManager gets the answers and lists their events.
class MarzeRequestDispatcher final : public Dispatcher<MarzeRequestDispatcher> {
public:
    void Regist() override;

    /// `cardUids` lists all six positions, as MarzeGroup::CardUids does.
    static void SendSetMarzeGroup(int index, std::int64_t roleId, const std::vector<std::int64_t>& cardUids);
    static void SendStartExplore(int marzeId);
    /// Reports a walk that has been shown. `line` lists its boxes, from the current one to `boxId`.
    void SendMoveToBox(int boxId, const std::vector<int>& line);
    static void SendGiveUpExploreMarze();
    /// Ends the exploration of this maze and takes its rewards.
    static void SendBalanceMarze(const MarzeCSVDataInfo& marzeConf);
    /// Jumps to a box with a portal.
    static void SendTransfer(int boxId);
    static void SendBuyMysteryGoods(const std::vector<int>& goodsIds);
    static void SendSelectBuff(int buffId);
    /// Asks for the fight of the current box, and remembers the team for this maze.
    static void SendEnterMarzeMission(int marzeId, const MarzeGroup& group);
    /// The index of the team that last fought in a maze; 0 when none has.
    static int LastFightingTeam(int marzeId);
    /// `cardId` is the table id of the card.
    static void SendCampDialogue(int cardId, int dialogueId);
    /// `index` is the team and `boxId` the box on which the item is used, where it needs one.
    static void SendUseMarzeItem(int itemId, int index, int boxId);
    static void SendReviveMarzeGroup(int index);
    static void SendUnlockDoor(int boxId);

private:
    /// The latest walk. The answer names only its last box.
    std::vector<int> line_;
};

} // namespace game
