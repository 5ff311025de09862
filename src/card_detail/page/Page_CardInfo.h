#pragma once
#include <map>

#include "card_detail/page/CardTabs.h"
#include "roles/model/Group.h"
#include "ui/widgets/ToggleGroup.h"

namespace game {

class Com_CardInfoHeader;
class Com_CardInfoStage;
struct CardSkinCSVDataInfo;

/// The page about one card that the player owns. It is only the frame: the card's figure and header on the left, the
/// tab bar on the right, and the turning from card to card. The content of each tab is a CardTab.
class Page_CardInfo final : public UIBase {
public:
    /// With a line-up, the arrows lead through its cards (`inGroup`) or through those that are offered for it.
    void InitData(CardPtr card, CardInfoTapType locate, std::optional<IGroup> group = {}, bool inGroup = false);

    /// Shows the header, the figure and the present tab anew.
    void refresh();
    /// Shows the locks and red points of the tab bar anew. This also happens with each refresh of a tab.
    void RefreshTabBar();
    /// The figure on the left, with its speech bubble.
    Com_CardInfoStage& Stage() const;

    /// Celebrates a new liking level: the figure steps to the middle and greets the player, while the rest of the page
    /// gives way. `continued` runs at the player's next tap, and the page stays like that until Rewind.
    void PlayLikingUp(Action continued);
    /// Brings the page back, and then runs `done`.
    void Rewind(Action done = {});
    /// From PlayLikingUp until the page is back.
    bool IsLikingUpPlaying() const { return likingSeqPlaying_; }

private:
    bool likingSeqPlaying_ = false;
};

} // namespace game
