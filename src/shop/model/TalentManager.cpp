/*
 * Keeps the active talents of each type and turns their effects into sums of attributes, split
 * over several boxes. Each message from the server first changes the lists and then has RefreshPro
 * rebuild all boxes from them, so the boxes follow from the lists and are not adjusted singly. The
 * event for pages comes last, when both agree.
 */
#include "shop/model/TalentManager.h"

#include "cards/model/Card.h"
#include "framework/base/AtStart.h"
#include "player/model/PlayerDataManager.h"

namespace game {
namespace {

// Others ask through talentProgress and get the points, the level and the active talents as they
// are at that moment, so an answer should not be kept across messages.
const AtStart kAnswerTalentProgress([] {
    talentProgress.Set([](pb::TalentType type) {
        const auto& player = PlayerDataManager::Instance();
        return TalentProgress{player.GetSpecail(pb::SPECIAL_TALENT), player.Level,
                              TalentManager::Instance().Actives(type)};
    });
});

// Ids without a row are skipped, so the result can be shorter than the input and its indexes do
// not match.
std::vector<ProVal> EffectsOf(std::span<const int> talentIds) {
    std::vector<ProVal> effects;
    for (const int id : talentIds)
        if (const auto* talent = TalentCSVData::Instance().getInfoByID(id)) effects.push_back(*talent->Effect);
    return effects;
}

} // namespace

Ints TalentManager::Actives(pb::TalentType type) const {
    // Indexing the map would add an empty entry for a type that was only asked about. The list is
    // returned by value and stays valid when a message changes the original.
    const auto found = actives_.find(type);
    return found == actives_.end() ? Ints() : found->second;
}

bool TalentManager::ActiveTalent(int talentId) const {
    const auto* talent = TalentCSVData::Instance().getInfoByID(talentId);
    return talent && std::ranges::count(Actives(static_cast<pb::TalentType>(talent->TalentType)), talentId) > 0;
}

const TalentCSVDataInfo* TalentManager::GetNextCanActiveTalent(pb::TalentType type) const {
    const auto& table = TalentCSVData::Instance();
    const Ints actives = Actives(type);
    // Looks for an active talent whose successor is not active yet. With 1 and 2 active in a chain
    // 1, 2, 3, the successor of 1 is skipped as active, and that of 2 gives 3. If none is found,
    // as when nothing is active, the table's answer for id 0 is returned.
    for (const int id : actives)
        if (const auto* next = table.GetNext(id, type); next && std::ranges::count(actives, next->ID) == 0) return next;
    return table.GetNext(0, type);
}

bool TalentManager::AvailableTalent() {
    return std::ranges::any_of(TalentCSVData::Instance().mDataInfoList(), &TalentCSVDataInfo::CanActive);
}

// Compares the sums before and after a selection that is not active yet. Ids in `selected` that
// are already active would be counted twice.
std::vector<ProAttribute> TalentManager::ProsView(pb::TalentType type, std::span<const int> selected) const {
    ProBox before;
    for (const ProVal& effect : EffectsOf(Actives(type))) before.Add(effect.Pro, effect.Val);
    ProBox after = before;
    const auto added = EffectsOf(selected);
    for (const ProVal& effect : added) after.Add(effect.Pro, effect.Val);

    std::vector<ProAttribute> rows;
    for (int index = 0; index < pb::Property_ARRAYSIZE; ++index) {
        const auto pro = static_cast<pb::Property>(index);
        // Attributes whose final sum is 0 get no row, and the rest follow the order of the enum.
        if (after.Get(pro) == 0) continue;
        // With 5 from active talents and 3 from selected ones, Val shows 8 and UpVal shows 3. New
        // is set only if the sum was 0 before. UpView asks whether a selected talent names the
        // attribute, not whether the sum grew.
        rows.push_back({.Pro = pro,
                        .Val = ProUtil::ProToString(pro, after.Get(pro)),
                        .UpVal = ProUtil::ProToString(pro, after.Get(pro) - before.Get(pro)),
                        .UpView = std::ranges::count(added, pro, &ProVal::Pro) > 0,
                        .New = before.Get(pro) == 0});
    }
    return rows;
}

void TalentManager::S2CNotifyTalentInit_init(const pb::S2CNotifyTalentInit& data) {
    actives_.clear();
    for (const auto& info : data.info()) SetActives(info.type(), info.id());
    RefreshPro();
}

void TalentManager::RecevActiveTalentResult(const pb::ResActiveTalent& data) {
    // The list in the answer replaces the one held for its type, so it has to name all active
    // talents and not just the new one.
    SetActives(data.type(), data.id());
    RefreshPro();
    EventManager::Instance().PostNotification(SharedEventMsg::RefreshTalentUI);
}

void TalentManager::RecevResetTalentResult(const pb::ResResetTalent& data) {
    actives_.erase(data.type());
    RefreshPro();
    EventManager::Instance().PostNotification(SharedEventMsg::RefreshTalentUI);
}

void TalentManager::SetActives(pb::TalentType type, const google::protobuf::RepeatedField<int>& ids) {
    Ints& actives = actives_[type];
    actives.clear();
    // Unknown ids are dropped, and repeated ones are kept once, since RefreshPro would add their
    // effect twice: 3, 3, 7 becomes 3, 7.
    for (const int id : ids)
        if (TalentCSVData::Instance().getInfoByID(id) && std::ranges::count(actives, id) == 0) actives.push_back(id);
}

void TalentManager::RefreshPro() {
    // All boxes start from empty, so calling this again does not pile up effects, and a reset
    // talent leaves nothing behind.
    CardBox = RoleBox = PlayerBox = PercentPro = {};
    for (const auto& [type, ids] : actives_) {
        for (const int id : ids) {
            const auto* talent = TalentCSVData::Instance().getInfoByID(id);
            if (ProBox* box = talent ? BoxFor(*talent) : nullptr) box->Add(talent->Effect->Pro, talent->Effect->Val);
        }
    }
    // This has to follow the loop, so that whoever reacts finds the boxes complete.
    Card::PowersChanged();
}

// The order of the tests matters. Effects on the player go to PlayerBox even for APP, DPP or HPP.
// For the other kind these three go to PercentPro whatever the unit, and only then does UnitType
// choose between cards and roles. Null means that the effect is in no box.
ProBox* TalentManager::BoxFor(const TalentCSVDataInfo& talent) {
    if (*talent.TalentEffectType == pb::TALENT_PLAYER_ATTRIBUTE) return &PlayerBox;
    if (*talent.TalentEffectType != pb::TALENT_ROLR_OR_CARD_ATTRIBUTE) return nullptr;
    if (const pb::Property pro = talent.Effect->Pro; pro == pb::APP || pro == pb::DPP || pro == pb::HPP)
        return &PercentPro;
    if (talent.UnitType == pb::UNIT_TYPE_CARD) return &CardBox;
    return talent.UnitType == pb::UNIT_TYPE_ROLE ? &RoleBox : nullptr;
}

} // namespace game
