/*
 * Sends figures across the screen and lets taps knock them down for a score. OnStart ties Tap to
 * the touch surface; once FirstRefTime has passed, a frame adds a figure if one is due, lets an
 * old combo lapse and moves the figures. Kills raise the combo, SetCombo turns it into interval_,
 * and Spawn uses that as the pause between two figures. AddUnit keeps units_ sorted by rising z.
 */
#include "startup/minigame/UpdateBGGame.h"

#include "engine/skeleton/Skeleton.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/input/EventTriggerListener.h"
#include "startup/StartupPorts.h"
#include "startup/effects/ClickParticalMgr.h"

namespace game {

ENGINE_COMPONENT(UpdateBGGame);

// An empty list gives a default value. For RefTypeCfg that is scale 1, one hit and score 1; for a
// kind of figure it has no pattern, and AddUnit then adds nothing.
template <class T>
T UpdateBGGame::AnyOf(const std::vector<T>& list) {
    return list.empty() ? T() : list[random_.Int(0, static_cast<int>(list.size()))];
}

void UpdateBGGame::OnStart() {
    startupPorts::initPages();
    ClickParticalMgr::Instance().Init();
    if (!BGMAssetBundleName.empty())
        GameAudioMgr::Instance().PlayAssetMusic(BGMAssetBundleName, BGMAssetName, 0.1f, true);
    if (!AudioClickAssetBundleName.empty())
        AssetLoadManager::LoadAsset<AudioClip>(AudioClickAssetBundleName, AudioClickAssetName);

    // Its own is needed only where there is no other.
    eventSystem_->SetActive(false);
    // It is off during the search, so that the search can't find this very one.
    eventSystem_->SetActive(!FindActive("EventSystem"));
    EventTriggerListener::Get(surface_)->onDown.Add(Ref(this),
                                                    [this](const PointerEventPtr& event) { Tap(event->position); });
    scoreDisplay_->SetActive(false);
    startTime_ = Engine::Get().RealTime();
}

void UpdateBGGame::OnFrame() {
    const Engine& engine = Engine::Get();
    if (engine.RealTime() - startTime_ < FirstRefTime) return;
    Spawn(engine.DeltaTime());
    if (lastComboTime_ && engine.RealTime() - *lastComboTime_ >= MaxComboTime) {
        SetCombo(0);
        lastComboTime_.reset();
    }
    UpdateUnits(engine.DeltaTime());
}

void UpdateBGGame::Describe(Fields& fields) {
    using Self = UpdateBGGame;
    Component::Describe(fields);
    fields.Add<Self>("D3Camera", &Self::camera_)
        .Add<Self>("D3UnitRoot", &Self::unitRoot_)
        .Add<Self>("Tran_Combo", &Self::scoreDisplay_)
        .Add<Self>("Tran_Combo_Count", &Self::scoreText_)
        .Add<Self>("EventSystem", &Self::eventSystem_)
        .Add<Self>("EventTrigger", &Self::surface_)
        .Add<Self>("BGMAssetBundleName", &Self::BGMAssetBundleName)
        .Add<Self>("BGMAssetName", &Self::BGMAssetName)
        .Add<Self>("AudioClickAssetBundleName", &Self::AudioClickAssetBundleName)
        .Add<Self>("AudioClickAssetName", &Self::AudioClickAssetName)
        .Add<Self>("CardTemplateCfgList", &Self::CardTemplateCfgList)
        .Add<Self>("MonsterTemplateCfgList", &Self::MonsterTemplateCfgList)
        .Add<Self>("EffectHit", &Self::hitEffect_)
        .Add<Self>("RefTypeCfgList", &Self::RefTypeCfgList)
        .Add<Self>("PosYList", &Self::PosYList)
        .Add<Self>("FirstRefTime", &Self::FirstRefTime)
        .Add<Self>("RefCDCfgList", &Self::RefCDCfgList)
        .Add<Self>("MaxCombo", &Self::MaxCombo)
        .Add<Self>("MaxComboTime", &Self::MaxComboTime)
        .Add<Self>("MaxUnitNum", &Self::MaxUnitNum)
        .Add<Self>("MinSpeed", &Self::MinSpeed)
        .Add<Self>("MaxSpeed", &Self::MaxSpeed)
        .Add<Self>("DeadRemoveTime", &Self::DeadRemoveTime);
}

// While the screen is full, the pause starts anew in each frame. When figures leave, UpdateUnits
// sets untilNext_ to 0 and the next frame adds one at once; if two leave together, the second
// place waits out interval_. Fallen figures count until they have faded.
void UpdateBGGame::Spawn(float seconds) {
    if (std::ssize(units_) < MaxUnitNum) {
        untilNext_ -= seconds;
        if (untilNext_ > 0) return;
        AddAnyUnit();
    }
    untilNext_ = interval_;
}

void UpdateBGGame::AddAnyUnit() {
    if (MonsterTemplateCfgList.empty() || random_.Int(0, 2) == 0) {
        AddUnit(AnyOf(CardTemplateCfgList), true);
        return;
    }
    const auto kind = AnyOf(MonsterTemplateCfgList);
    const auto figure = AddUnit(kind, kind.hasWalk);
    if (!figure || kind.skinName.empty()) return;
    for (const auto& skeleton : figure->GetBelow<Skeleton>()) skeleton->SetSkin(kind.skinName);
}

Ref<Node> UpdateBGGame::AddUnit(const TemplateCfg& kind, bool walks) {
    if (!kind.pattern || PosYList.empty()) return {};
    const auto strength = AnyOf(RefTypeCfgList);
    // Measured each time, since a window can be resized.
    const float screenWidth = camera_->ViewportToWorld({1, 0, 0}).x - camera_->ViewportToWorld({0, 0, 0}).x;
    // The figure starts and ends just out of sight if unitRoot_ lies in the middle of the view.
    // With a screen 10 wide and a figure 1 wide at scale 2 the way is 12: it starts at x = -6,
    // where it spans -7 to -5, and ends at 6.
    const float way = screenWidth + kind.width * strength.scale;
    const bool fromRight = random_.Int(0, 2) == 0;
    const float y = AnyOf(PosYList);

    const auto figure = kind.pattern->Instantiate(unitRoot_);
    // The height also sets the depth: the first entry of PosYList gives z 0.01, and one that is
    // 1.5 higher gives 1.51.
    figure->SetLocalPosition({fromRight ? way / 2 : -way / 2, y, y + 0.01f - PosYList.front()});
    if (fromRight) figure->SetLocalRotation({0, 180, 0});

    const float speed = std::lerp(MinSpeed, MaxSpeed, random_.Float());
    // A figure goes after those of equal z. Update moves along x only, so the order lasts.
    const auto behind = std::ranges::upper_bound(units_, figure->Position().z, {}, &UBGGUnit::PosZ);
    units_.emplace(behind, figure, strength, Vec2{kind.width, kind.height}, walks, way, speed);
    return figure;
}

// Destroy empties the Ref, and by that the second pass finds what to erase; erasing within the
// loop would upset its iterators. Figures that got across leave in the same way as those that have
// faded, and both make room for the next one at once.
void UpdateBGGame::UpdateUnits(float seconds) {
    for (auto& unit : units_)
        if (!unit.Update(seconds, DeadRemoveTime)) Destroy(unit.Figure());
    if (std::erase_if(units_, std::not_fn(&UBGGUnit::IsValid)) > 0) untilNext_ = 0;
}

// The sound comes with a miss too. At most one figure takes the tap, and never a fallen one, so a
// kill scores once.
void UpdateBGGame::Tap(Vec2 screen) {
    if (!AudioClickAssetBundleName.empty())
        GameAudioMgr::Instance().PlayAssetSound(AudioClickAssetBundleName, AudioClickAssetName, 0.6f, false);
    const Vec2 point = camera_->ScreenToWorld({screen.x, screen.y, 0}).XY();
    const auto unit = std::find_if(units_.rbegin(), units_.rend(), [&](auto& each) { return each.Covers(point); });
    if (unit == units_.rend()) return;
    unit->Hit(hitEffect_.get());
    if (!unit->IsAlive()) AddScore(unit->Score());
}

// The combo grows by the score of the kill, not by 1, and can pass MaxCombo: 48 + 5 gives 53. From
// then on kills no longer renew lastComboTime_, so the combo is lost MaxComboTime after the kill
// that filled it.
void UpdateBGGame::AddScore(int score) {
    score_ += score;
    scoreDisplay_->SetActive(true);
    scoreText_->SetText(std::to_string(score_));
    if (combo_ >= MaxCombo) return;
    SetCombo(combo_ + score);
    lastComboTime_ = Engine::Get().RealTime();
}

// The search begins at the second row, so the first holds for whatever comes before that. With
// rows 0/3, 10/2 and 20/1, a combo of 12 stops at 20 and takes the row before it, a cd of 2. A
// pause that is already running keeps its length.
void UpdateBGGame::SetCombo(int combo) {
    combo_ = combo;
    if (RefCDCfgList.empty()) return;
    const auto notReached = std::find_if(RefCDCfgList.begin() + 1, RefCDCfgList.end(),
                                         [&](const RefCDCfg& row) { return row.combo > combo; });
    interval_ = std::prev(notReached)->cd;
}

} // namespace game
