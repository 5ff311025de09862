#pragma once
#include <map>
#include <set>

#include "framework/base/DataModel.h"
#include "framework/base/DataWacher.h"
#include "proto/handbook.pb.h"
#include "proto/history.pb.h"
#include "tables/Protocol.h"

namespace game {

/// One group of the equipment collection: the parts that were collected, and the state of its reward.
class HandBookEquipData {
public:
    explicit HandBookEquipData(int group) : group_(group) {}

    int Group() const { return group_; }
    pb::HandBookEquipStatus Status() const { return status_; }
    bool CheckPart(pb::EquipPart part) const { return parts_.contains(part); }

    /// Fires after each change of the parts or the status.
    Signal<> OnDataChange;

private:
    friend class HandBookManager;

    int group_;
    std::set<int> parts_;
    pb::HandBookEquipStatus status_ = pb::HANDBOOK_EQUIP_NOT_COMPLETE;
};

/// The player's collection book: the equipment groups, the unlocked entries, and the history of every card and role
/// that the player has met.
class HandBookManager final : public DataModel<HandBookManager> {
public:
    // --- Equipment. Changes post HANDBOOK_EQUIP_RP_REFRESH_MSG -------------------------------------------------------
    /// The number of collected parts in all groups. Only the manager sets it.
    DataWacher<int> EquipTotal;
    /// Returns null for an unknown group. A reconnect updates the same object, so its listeners stay.
    HandBookEquipData* GetEquipData(int group);
    /// Whether the reward of some group can be claimed.
    bool HasEquipComplete() const;

    // --- Unlocked entries, by the ids of their tables. No event announces them ---------------------------------------
    bool CheckTravel(int id) const { return travels_.contains(id); }
    bool CheckPartner(int id) const { return partners_.contains(id); }
    bool CheckSpecies(int id) const { return species_.contains(id); }

    // --- History -----------------------------------------------------------------------------------------------------
    /// Returns null for a card or role that the player has never met.
    const pb::MsgHistoryUnit* GetHistoryUnitByUnitId(int unitId) const;
    /// Whether the card has ever reached this fetter level.
    bool CheckCardFetterLvCondtion(int cardId, int value) const;
    /// Whether the card has ever reached this level. Card 0 stands for any unit.
    bool CheckCardLevelUpCondition(int cardId, int value) const;
    /// Whether so many gifts were given: to all units (0), to cards (1) or to roles (2).
    bool CheckGiftCountCondition(int receivers, int value) const;

    // --- Messages ----------------------------------------------------------------------------------------------------
    void HandBookInit(const pb::S2CNotifyHandBookInit& init);
    void OnHandBookEquipChange(const pb::S2CNotifyHandBookEquipChange& change);
    void OnHandBookEquipOpenPart(const pb::S2CNotifyHandBookEquipOpenPart& opened);
    void OnHandBookTravelChange(const pb::S2CNotifyUnlockHandBookTravel& unlocked);
    void OnHandBookPartnerChange(const pb::S2CNotifyUnlockHandBookPartner& unlocked);
    void OnHandBookSpeciesChange(const pb::S2CNotifyUnlockHandBookSpecies& unlocked);
    void InitHistoryInfo(const pb::S2CNotifyHistoryInfo& history);
    void OnHistoryUnitAdd(const pb::S2CNotifyHistoryUnitAdd& added);
    void OnHistoryCardLevelChange(const pb::S2CNotifyHistoryUnitLevelChange& change);
    void OnHistoryCardFetterLvChange(const pb::S2CNotifyHistoryUnitFetterLvChange& change);
    void OnHistoryCardGiftCountChange(const pb::S2CNotifyHistoryUnitGiftCountChange& change);

private:
    struct History {
        std::map<int, pb::MsgHistoryUnit> units;
        std::int64_t allGifts = 0, cardGifts = 0, roleGifts = 0;
        int maxLevel = 0;
    };

    HandBookEquipData* ExpectGroup(int group);
    void AddUnit(const pb::MsgHistoryUnit& unit);
    /// Makes an empty record when there is none.
    pb::MsgHistoryUnit& UnitRecord(int unitId);
    /// Adds to the totals, and returns the kind of the unit if the tables know it.
    std::optional<pb::UnitType> CountGifts(int unitId, std::int64_t gifts);

    std::map<int, HandBookEquipData> groups_;
    std::set<int> travels_, partners_, species_;
    History history_;
};

} // namespace game
