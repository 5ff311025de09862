#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

class Role;

/// The leader of a line-up: its portrait, its name and its liking.
class LeaderTile final : public UIBase {
public:
    /// With `canChoose` it has the sign that a tap leads to another leader, and without a leader an empty place. The
    /// page binds that tap.
    void Refresh(const Role* leader, bool canChoose = true);

private:
    View<Image> Img_Head{this, "Img_Head"};
    View<Text> Txt_RoleName{this, "Txt_RoleName"}, Txt_Friend{this, "Txt_Friend"};
    View<Node> Tran_Leader{this, "Tran_Leader"}, GO_HeadAdd{this, "GO_HeadAdd"}, Img_Swap{this, "Img_Swap"};
};

} // namespace game
