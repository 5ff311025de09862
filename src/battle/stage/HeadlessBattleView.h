#pragma once
#include "battle/stage/BattleView.h"

namespace game {

/// A figure that has done everything as soon as it is asked.
class HeadlessUnitView : public UnitView {
public:
    void OnEnter(Action done) override { done(); }
    void OnSkill(std::shared_ptr<SkillPerformance> performance) override;
};

/// Screens without a picture: they give every answer at once. With them a whole fight takes a few hundred frames, which
/// may be as long as one likes.
class HeadlessBattleView : public BattleView {
public:
    HeadlessBattleView();

    void LoadStage(const StageCSVDataInfo& stage, Action done) override;
    void LoadCard(CardDataEx& card, std::function<void(std::unique_ptr<UnitView>)> done) override;
    std::unique_ptr<UnitView> LoadEnemy(EnemyDataEx& enemy) override;
    void PlayCutin(SkillDataEx& skill) override;

protected:
    virtual std::unique_ptr<UnitView> MakeFigure(EntityTemplateEx& unit);
    /// Sends the result.
    virtual void OnBattleOver(bool won);

private:
    /// The owner of the handlers on the bus, which end with it.
    struct Ear : std::enable_shared_from_this<Ear> {};
    std::shared_ptr<Ear> ear_ = std::make_shared<Ear>();
};

} // namespace game
