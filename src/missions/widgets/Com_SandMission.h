#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/Protocol.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The sound of a tap on a building.
inline constexpr auto kBuildingSound = "ui_sound_effect_shapan_click";

/// A mission as a map shows it.
struct MapMission {
    int id = 0;
    Vec2 position;
    std::string name;
    /// The picture of its building.
    std::string bundle, picture;
    /// Stands out among the others, as that of a boss does.
    bool prominent = false;
    bool hard = false;
    /// DEFAULT while it is locked.
    pb::MissionStatus status{};
    int stars = 0;
    /// The only element that may fight there, or none.
    pb::AtkElement element{};
    /// The sound of a tap on its name.
    std::string nameSound = "ui_sound_effect_click";

    /// Makes a mission from a row of the chapter map or of an activity's map. It is locked until the caller sets its
    /// status.
    static MapMission Of(const auto& row) {
        return {row.ID,
                row.PositionFloats(),
                fmt::format("{} {}", row.MissionName, std::string(row.Name)),
                row.BundleMissionBgPicture,
                row.MissionBgPicture,
                row.ImgType != 1};
    }
};

/// The building of a mission on a map, with its name and its stars. Its node is named by the mission's id.
class Com_SandMission final : public UIBase {
public:
    /// Called for a tap, unless the mission is locked.
    std::function<void(const MapMission& mission)> onEnter;

    void Refresh(const MapMission& mission);

private:
    void OnCreate() override;

    bool IsLocked() const { return mission_.status == pb::MISSION_STATUS_DEFAULT; }
    void ShowName();
    void OnEnterMission() const;

    View<Image> Img_build{this, "Img_build"}, Img_Board{this, "Img_Board"}, Img_AtkEle{this, "Img_AtkEle"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Tran_stars{this, "Tran_stars"}, Tran_starbg{this, "Tran_starbg"};
    View<Node> Tran_MissionMark{this, "Tran_MissionMark"};
    View<Node> Img_Aura{this, "Img_Aura"}, Img_Locked{this, "Img_Locked"}, GO_Click{this, "GO_Click"};
    MapMission mission_;
};

} // namespace game
