#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "missions/widgets/Com_DifficultySwitch.h"
#include "tables/missions/SandTable.h"

namespace game {

/// The name of an area with its number among the chapters of its difficulty.
std::string ChapterTitle(const SandTableAreaCSVDataInfo& area);
inline pb::MissionDifficultyType DifficultyOf(const SandTableAreaCSVDataInfo& area) {
    return area.Difficulty == pb::MISSION_DIFF_DIFFICULT ? pb::MISSION_DIFF_DIFFICULT : pb::MISSION_DIFF_NORMAL;
}

/// The sign of a chapter on the world map.
class Com_Chapter final : public UIBase {
public:
    /// Moves to the position of the area within its block.
    void Refresh(const SandTableAreaCSVDataInfo& area);

private:
    View<Image> Img_type{this, "Img_type"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_RedDot{this, "Img_RedDot"};
};

/// The world map, on which the player chooses a chapter. It lies over the chapter map.
class Page_SandTableMap final : public UIBase {
public:
    /// The map opens on the difficulty of this area.
    void InitData(int areaId);

private:
    /// A part of the world that can be tapped. Each difficulty has at most one chapter on it.
    struct Block {
        Ref<Com_Chapter> sign;
        const SandTableAreaCSVDataInfo* area = nullptr;
    };

    void OnCreate() override;
    void OnOpenUI() override;
    /// Shows the signs of the chapters.
    void Fill() override;

    /// Zooms into the chapter of a block.
    void OnClickEnterCurMap(const Block& block);
    void Arrive(int areaId);
    /// Begins or ends the zoom. Meanwhile the picture on top of the map takes all touches.
    void SetMoving(bool moving) { Img_Flicker->SetTakesHits(moving); }
    bool IsMoving() const { return Img_Flicker->TakesHits(); }

    View<SkeletonGraphic> SkeG_WorldMap{this, "SkeG_WorldMap"};
    View<Image> Img_2_Cloud{this, "Img_2_Cloud"}, Img_6_Cloud{this, "Img_6_Cloud"}, Img_Flicker{this, "Img_Flicker"};
    View<Node> Tran_maskParent{this, "Tran_maskParent"}, Tran_Back{this, "Tran_Back"};
    View<Com_DifficultySwitch> difficulty_{this, "Difficulty"};

    std::vector<Block> blocks_;
    pb::MissionDifficultyType shown_ = pb::MISSION_DIFF_NORMAL;
};

} // namespace game
