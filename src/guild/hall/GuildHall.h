#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guild/hall/GuildChatPannel.h"
#include "guild/hall/GuildPage.h"
#include "guild/hall/GuildScene.h"
#include "guild/hall/GuildUnitMenu.h"
#include "guild/widgets/GuildLooks.h"
#include "ui/kit/PlayerHead.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The beginning of a new line of the chat, shown for a moment while the chat panel is closed.
class Com_ChatTip final : public UIBase {
public:
    /// `faded` is called when nothing of it is left to see.
    void Fresh(const pb::MsgGuildChatRecord& record, Action faded);

private:
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Image> Img_PlayerTag{this, "Img_PlayerTag"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Content{this, "Txt_Content"};
};

/// The first tab: the guild's name and emblem, the ways to its chat and its store, and the menu of a tapped figure.
class GuildHall final : public GuildPage {
public:
    /// Stops the figure and opens the menu beside it. The leader has none for himself.
    void SelectUnit(GuildUnit& unit);

private:
    void OnCreate() override;
    void OnOpen() override;
    void OnClose() override;
    void Fill() override;

    /// Puts the menu on the side of its figure that has more room, clear of the top bar.
    void PlaceMenu();
    /// Closes the menu and lets its figure walk on.
    void FreeUnit();
    void ShowChatPannel(bool shown);
    /// Shows the tip of the next new record, and goes on while there are records and room for them.
    void ShowChatTip();
    void ClearChatTips();

    GuildSignet signet_{this};
    View<Text> Txt_GuildName{this, "Txt_GuildName"}, Txt_GuildId{this, "Txt_GuildId"}, Txt_Count{this, "Txt_Count"};
    View<Node> GO_Title{this, "GO_Title"}, GO_Edit{this, "GO_Edit"}, GO_Shop{this, "GO_Shop"};
    View<Node> GO_Chat{this, "GO_Chat"}, GO_ChatDonateRed{this, "GO_ChatDonateRed"}, Tran_ChatTip{this, "Tran_ChatTip"};
    View<GuildChatPannel> chatPannel_{this, "GO_ChatPannel"};
    View<Node> GO_SelectTip{this, "GO_SelectTip"};
    View<GuildUnitMenu> menu_{this, "Tran_UnitMenu"};
    Ref<GuildUnit> selectUnit_;
    std::int64_t selectedId_ = 0;
    std::vector<Ref<Com_ChatTip>> chatTips_;
};

} // namespace game
