#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/kit/Strip.h"

namespace game {

class Role;
struct RoleCSVDataInfo;

/// The tall card of one role. That of a role which the player does not have is dimmed and locked.
class Com_RoleBack final : public UIBase {
public:
    void Refresh(const RoleCSVDataInfo* role);

private:
    View<SkeletonGraphic> SkeG_Lithography{this, "SkeG_Lithography"};
    View<Image> Img_Back{this, "Img_Back"}, Img_Lithography{this, "Img_Lithography"}, Img_NameBG{this, "Img_NameBG"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Like{this, "Txt_Like"};
    View<Node> GO_Like{this, "GO_Like"}, GO_Lock{this, "GO_Lock"};
};

/// The popup in which the player chooses the leader of a line-up. What the choice does is up to the opener.
class Page_RoleSelect final : public UIBase {
public:
    void Refresh(std::function<void(const Role& role)> chosen) { chosen_ = std::move(chosen); }

private:
    void OnCreate() override;
    void Fill() override;
    void Choose(const RoleCSVDataInfo& row);

    Strip<Com_RoleBack> roles_{this, "Tran_Scroll"};
    View<Node> GO_BG{this, "GO_BG"}, GO_Close{this, "GO_Close"};
    std::function<void(const Role&)> chosen_;
};

} // namespace game
