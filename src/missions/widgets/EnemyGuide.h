#pragma once
#include "common/widgets/Com_EnemyHead.h"
#include "ui/kit/Strip.h"

namespace game {

/// The icon of a skill of an enemy.
class Com_EnemySkill final : public UIBase {
public:
    void Refresh(int skillId);

private:
    View<Image> Img_Skill{this, "Img_Skill"};
};

/// The heads of a stage's enemies, with a mark at the chosen one and the icons of its skills, which explain themselves
/// when tapped.
///
///     EnemyGuide enemies_{this, "Tran_Heads", "Img_Arrow", "Tran_Skills"};
///
///     enemies_.Show(mission.StageId);
class EnemyGuide {
public:
    using Chosen = std::function<void(const EnemyCSVDataInfo& enemy)>;

    EnemyGuide(UIBase* page, const char* heads, const char* mark, const char* skills)
        : heads_(page, heads), skills_(page, skills), mark_(page, mark) {}
    /// The first enemy is chosen at once.
    void Show(int stageId, Chosen chosen = {});

private:
    void Choose(const EnemyCSVDataInfo& enemy, int index);

    Strip<Com_EnemyHead> heads_;
    Strip<Com_EnemySkill> skills_;
    View<Node> mark_;
    Chosen chosen_;
};

} // namespace game
