#pragma once
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "net/http/LoginService.h"
#include "player/city/Com_AdertPoint.h"
#include "ui/kit/Strip.h"

namespace game {

/// One picture of the board. Its place stays empty while the picture is not there.
class Com_NoticeBanner final : public UIBase {
public:
    /// Loads the picture. A load that is still under way is dropped.
    void Load(const std::string& address);

private:
    View<RawImage> rawImage{this, "rawImage"};
    Scope loading_;
};

/// One text of the board. A tap unfolds it, and the next one folds it.
class Com_NoticeItem final : public UIBase {
public:
    void Refresh(const NoticeItem& notice);

private:
    void OnCreate() override;
    void Unfold(bool unfolded);

    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Time{this, "Txt_Time"}, Txt_Text{this, "Txt_Text"};
    View<Node> GO_Content{this, "GO_Content"}, Tran_Icon{this, "Tran_Icon"};
};

/// The notice board: banners to swipe through, and a list of texts.
class Page_Notice final : public UIBase {
public:
    /// Fetches the notices behind the wait mask and opens the board, unless the scope has ended by then.
    static void NoitceShow(Scope& asker);

private:
    void OnCreate() override;

    void Fresh(const NoticeData& notices);
    void LoadBanner(const std::vector<std::string>& addresses);
    void LoadItem(const std::vector<NoticeItem>& notices);
    /// Slides to that banner, if there is one and no slide is under way.
    void FreshBanner(int index);
    /// Fills only that dot.
    void FillPoint(std::optional<int> index);

    View<Node> GO_Close{this, "GO_Close"}, GO_Banners{this, "GO_Banners"};
    View<ScrollView> Scroll_Notices{this, "Scroll_Notices"};
    Strip<Com_NoticeBanner> banners_{this, "Tran_BannerContent"};
    Strip<Com_AdertPoint> points_{this, "Tran_points"};
    Strip<Com_NoticeItem> items_{this, "Tran_Content"};
    int bannerIndex_ = 0;
    Tween slide_;
};

} // namespace game
