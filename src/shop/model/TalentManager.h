#pragma once
#include <map>
#include <span>
#include <vector>

#include "cards/model/ProBoxes.h"
#include "framework/base/DataModel.h"
#include "proto/talents.pb.h"
#include "tables/ProBox.h"
#include "tables/roles/Talent.h"

namespace game {

/// The talents that the player has taken, and what they add to his cards, his roles and himself. RefreshTalentUI is
/// posted on the bus of the scene when he has taken or reset some.
class TalentManager final : public DataModel<TalentManager> {
public:
    /// The sums of all active talents. Only the manager writes them.
    ProBox CardBox, RoleBox, PlayerBox;
    /// The percentages APP, DPP and HPP for cards and roles, which are in neither of their boxes.
    ProBox PercentPro;

    /// Returns the ids of the active talents of a type.
    Ints Actives(pb::TalentType type) const;
    bool ActiveTalent(int talentId) const;
    int TalentCount(pb::TalentType type) const { return static_cast<int>(Actives(type).size()); }
    /// Returns the first talent of the chain that is not active. When all are, it is the first of the chain.
    const TalentCSVDataInfo* GetNextCanActiveTalent(pb::TalentType type) const;
    /// Tells whether the player can take any talent now.
    static bool AvailableTalent();
    /// Returns a row for each attribute that the active talents of the type and the selected ones raise, with the total
    /// and with what the selection adds.
    std::vector<ProAttribute> ProsView(pb::TalentType type, std::span<const int> selected = {}) const;

    void S2CNotifyTalentInit_init(const pb::S2CNotifyTalentInit& data);
    /// This and RecevResetTalentResult take the answers to successful requests.
    void RecevActiveTalentResult(const pb::ResActiveTalent& data);
    void RecevResetTalentResult(const pb::ResResetTalent& data);

private:
    void SetActives(pb::TalentType type, const google::protobuf::RepeatedField<int>& ids);
    void RefreshPro();
    ProBox* BoxFor(const TalentCSVDataInfo& talent);

    std::map<pb::TalentType, Ints> actives_;
};

} // namespace game
