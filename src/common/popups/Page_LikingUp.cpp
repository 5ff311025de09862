/*
 * Compares a unit at two liking levels and shows the difference. InitData stores the unit and both
 * levels and must run before the page opens, because OnOpenUI reads them to build a stage for each
 * level. From the two stages come the titles and the attribute gains; for a role the skills
 * unlocked between the levels are added. PlayAni then brings the parts in, and closing runs the
 * two actions of the caller.
 */
#include "common/popups/Page_LikingUp.h"

#include "cards/model/ProBoxes.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/ui/Canvas.h"
#include "tables/cards/CardLiking.h"
#include "tables/roles/Role.h"
#include "tables/roles/RoleLiking.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_LikingAttrValue);
ENGINE_COMPONENT(Page_LikingUp);

namespace {

/// What a unit is called and has at a liking level.
struct LikingStage {
    std::string title;
    std::vector<ProVal> pros;
};

// The title depends on the level alone, the attributes on card and level together. A missing row
// gives an empty title or no attributes instead of an error.
LikingStage CardStage(int cardId, int level) {
    const auto* row = CardLikingLevelExpCSVData::Instance().getInfoByID(level);
    const auto* pros = CardLikingLevelExpAttributeCSVData::Instance().Lookup(CompositeKey(cardId, level));
    return {row ? row->Des.Text() : "", As<ProInfo>(pros).value_or(ProInfo()).Pros};
}

LikingStage RoleStage(int roleId, int level) {
    // Titles are stored for every tenth level, so the level is rounded down: 27 looks up 20, and 9
    // looks up 0.
    const auto* band = RoleLikingUpgradeCSVData::Instance().Find(
        [&](const auto& row) { return row.RoleId == roleId && row.Level == level / 10 * 10; });
    const auto* pros = RoleLevelAttributeCSVData::Instance().Lookup(CompositeKey(roleId, level));
    return {band ? band->Name.Text() : "", As<ProInfo>(pros).value_or(ProInfo()).Pros};
}

/// The first attribute that has not changed ends the list. One that the unit didn't have before counts from 0.
std::vector<ProVal> LikingGains(const LikingStage& before, const LikingStage& after) {
    std::vector<ProVal> gains;
    // Walks the attributes of the new level, so one that exists only at the old level is not
    // listed. From {A 10} to {A 15, B 3} the gains are A 5 and B 3.
    for (const auto& [property, value] : after.pros) {
        const auto old = std::ranges::find(before.pros, property, &ProVal::Pro);
        const float gain = value - (old == before.pros.end() ? 0 : old->Val);
        if (gain == 0) break;
        gains.push_back({property, gain});
    }
    return gains;
}

/// The skills, and the levels of skills, that the role didn't have before.
std::vector<SkillInfo> UnlockedSkills(int roleId, int oldLv, int nowLv) {
    const auto& levels = RoleLevelAttributeCSVData::Instance();
    const auto* before = levels.Lookup(CompositeKey(roleId, oldLv));
    const auto known = before ? before->Skills() : std::vector<SkillInfo>();
    std::vector<SkillInfo> unlocked;
    for (const auto* row : levels.OfRole(roleId)) {
        // The old level is excluded and the new one included: going from 3 to 5 looks at the rows
        // of 4 and 5. A jump over several levels thus misses none between them.
        if (row->Level <= oldLv || row->Level > nowLv) continue;
        // Checking the unlocked list as well keeps a skill that several rows repeat from appearing
        // twice.
        for (const SkillInfo& skill : row->Skills())
            if (std::ranges::count(known, skill) + std::ranges::count(unlocked, skill) == 0) unlocked.push_back(skill);
    }
    return unlocked;
}

} // namespace

void Com_LikingAttrValue::Refresh(const ProVal& gain) {
    Txt_Name->SetText(PropertyCSVData::Instance().NameOf(gain.Pro));
    Txt_Add->SetText("+" + ProUtil::ProToString(gain.Pro, gain.Val));
}

void Page_LikingUp::InitData(int unitId, int oldLikingLv, int nowLikingLv) {
    unitId_ = unitId;
    oldLikingLv_ = oldLikingLv;
    nowLikingLv_ = nowLikingLv;
}

void Page_LikingUp::OnCreate() {
    Tap(Owner(), kPlain, [this] { Close(); });
}

void Page_LikingUp::OnOpenUI() {
    UIBase::OnOpenUI();
    // The role table decides what the ID means. An ID found there is treated as a role, even if a
    // card had the same one.
    const bool isRole = RoleCSVData::Instance().Lookup(unitId_) != nullptr;
    const auto stageAt = isRole ? RoleStage : CardStage;
    const LikingStage before = stageAt(unitId_, oldLikingLv_), after = stageAt(unitId_, nowLikingLv_);
    const int maxLevel = DormitoryManager::GetUnitLiking(unitId_).maxLevel;

    unit_.Show(unitId_);
    oldHeart_->Fresh(oldLikingLv_, maxLevel);
    nowHeart_->Fresh(nowLikingLv_, maxLevel);
    Txt_OldName->SetText(before.title);
    Txt_NowName->SetText(after.title);
    gains_.Show(LikingGains(before, after), &Com_LikingAttrValue::Refresh);
    unlocks_.Show(isRole ? UnlockedSkills(unitId_, oldLikingLv_, nowLikingLv_) : std::vector<SkillInfo>(),
                  [](Com_likingUnlock& line, const SkillInfo& skill) { line.Refresh(LikingUnlockType::SKILL, skill); });
    // The strip must be filled first, since its count decides whether the section shows. For a
    // card it is always empty.
    Tran_Lock->SetActive(unlocks_.Count() > 0);
    PlayAni();
}

void Page_LikingUp::OnCloseUI() {
    UIBase::OnCloseUI();
    // Both members are emptied before their action runs, so neither runs again at the next
    // closing. The delayed one hangs on the life of the page, because what belongs to WhileOpen
    // ends with the closing.
    if (auto delayed = std::exchange(OnDelayCloseAction, {})) WhileAlive().After(DelayTime, std::move(delayed));
    if (const auto closed = std::exchange(OnCloseAction, {})) closed();
}

void Page_LikingUp::PlayAni() {
    // The banner opens in the middle of the screen and rises to its place. Then the rest appears.
    constexpr float kBannerDrop = 330, kShineTime = 0.7333f;
    // The resting place has to be read before the banner is moved. Closing in mid-animation puts
    // it back; otherwise the next opening would take the lowered position for home and start
    // another 330 below it.
    const Vec2 home = Tran_BgTop->AnchoredPosition();
    WhileOpen().AtEnd([banner = Ref<Node>(Tran_BgTop), home] {
        if (banner) banner->SetAnchoredPosition(home);
    });
    Tran_BgTop->SetAnchoredPosition({home.x, home.y - kBannerDrop});
    Tran_BgTop->SetLocalScale({0.5f, 1, 1});
    Tran_BgTop->GetOrAdd<FadeGroup>()->SetAlpha(0);
    Tran_Content->GetOrAdd<FadeGroup>()->SetAlpha(0);
    Tran_Shine->SetLocalScale(0);
    // The banner unfolds until 0.1 s, rests, and rises from 0.4 to 0.6 s. The content fades in
    // from 0.5 to 0.7 s, and the shine follows at 0.7333 s. Get finds the fade groups here because
    // GetOrAdd has run above.
    WhileOpen().Own(Sequence()
                        .Insert(0, ScaleXTo(Tran_BgTop, 1, 0.1f))
                        .Insert(0, FadeTo(Tran_BgTop->Get<FadeGroup>(), 1, 0.1f))
                        .Insert(0.4f, MoveAnchoredYTo(Tran_BgTop, home.y, 0.2f))
                        .Insert(0.5f, FadeTo(Tran_Content->Get<FadeGroup>(), 1, 0.2f))
                        .Insert(kShineTime, ScaleTo(Tran_Shine, 1.f, 0.25f).Ease(Ease::OutBack)));
}

} // namespace game
