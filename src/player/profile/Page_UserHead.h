#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// One choice among the heads: a frame, with or without a portrait in it.
class Com_UserHead final : public UIBase {
public:
    void Refresh(int frameId, std::optional<int> portraitId);
    void Select(bool on) { Img_Select->SetActive(on); }

private:
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Node> Img_Head{this, "Img_Head"}, Img_Select{this, "Img_Select"};
};

/// Lists the portraits and the frames that the player owns, and lets him wear one of each.
class Page_UserHead final : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

private:
    /// The tabs, counted from 1.
    enum class UserHeadTap { HeadPortriat = 1, HeadFrame = 2 };

    bool ListsFrames() const { return static_cast<UserHeadTap>(tabs_.Selected() + 1) == UserHeadTap::HeadFrame; }
    void Pick(int id);
    void Confirm() const;

    Tabs tabs_{this, "Tran_Tabs"};
    /// The ids of the portraits or of the frames.
    RowList<Com_UserHead, int> heads_{this, "List_Heads", {.cell = {198, 182}, .perLine = 4}};
    PlayerHead preview_{this, "Img_Preview", "Img_PreviewFrame"};
    View<Text> Txt_Title{this, "Txt_Title"};
    View<Node> Btn_Close{this, "Btn_Close"}, Btn_Sure{this, "Btn_Sure"};
};

} // namespace game
