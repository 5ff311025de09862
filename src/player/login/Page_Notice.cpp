/*
 * Fetches the notices and shows them as a row of banners with dots and a list of folding texts.
 * NoitceShow sends the request and passes the data to Fresh, which fills both parts. bannerIndex_
 * is the banner in view: FreshBanner slides the row to match it, and FillPoint the dots.
 */
#include "player/login/Page_Notice.h"

#include "framework/base/Prompts.h"
#include "framework/input/EventTriggerListener.h"
#include "framework/util/TimeTexts.h"
#include "net/platform/QXBridge.h"
#include "player/login/BannerCache.h"
#include "tables/system/Localization.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_NoticeBanner);
ENGINE_COMPONENT(Com_NoticeItem);
ENGINE_COMPONENT(Page_Notice);

namespace {

constexpr float kBannerWidth = 1100, kSlideSeconds = 0.1f;

} // namespace

void Com_NoticeBanner::Load(const std::string& address) {
    // Without this, a late picture of the previous address could land in a banner that now stands
    // for another one.
    loading_.End();
    // Has to come before the load, since a kept picture calls back inside it and switches the
    // image on.
    rawImage->SetEnabled(false);
    BannerCache::Load(address, loading_, loading_.Guard([this](auto picture) {
        rawImage->SetTexture(picture);
        rawImage->SetEnabled(true);
    }));
}

void Com_NoticeItem::Refresh(const NoticeItem& notice) {
    Txt_Title->SetText(notice.title);
    Txt_Time->SetText(MiscUtil::TimestampToString(notice.time, LocalizationManager::GetLocalString("UI_YMD_FORMAT")));
    Txt_Text->SetText(notice.content);
    Unfold(false);
}

void Com_NoticeItem::OnCreate() {
    Tap(this, kPlain, [this] { Unfold(!GO_Content->ActiveSelf()); });
}

void Com_NoticeItem::Unfold(bool unfolded) {
    GO_Content->SetActive(unfolded);
    // A height scale of -1 turns the icon upside down while the text is open.
    Tran_Icon->SetLocalScale({1, unfolded ? -1.f : 1.f, 1});
}

void Page_Notice::NoitceShow(Scope& asker) {
    auto show = asker.Guard([](const HttpRequest& request) {
        const auto notices = LoginService::Read<NoticeData>(request);
        // A reply that can't be read is reported as a failed connection instead of opening an
        // empty board.
        if (!notices) return EventManagerEx::Instance().PostNotification(SharedEventMsg::Mgr_HTTP_CONNECT_FAIL);
        UIManagerEx::Instance().OpenUI<Page_Notice>([=](auto& page) { page.Fresh(*notices); });
    });
    prompts::waitMask(true);
    LoginService::RequestAnnounce(QXBridge::Instance().ChannelCode(), [show](const HttpRequest& request) mutable {
        prompts::waitMask(false); // also when nobody wants the notices any more
        show(request);
    });
}

void Page_Notice::OnCreate() {
    Tap(GO_Close, [this] { Close(); });
    // The window takes the swipes, so that they lead past a banner without a picture too.
    EventTriggerListener::Get(GO_Banners)->onEndDrag.Add(Ref(this), [this](const PointerEventPtr& swipe) {
        // A finger pressed at 800 and lifted at 300 went left, which leads to the next banner.
        // FreshBanner drops the step if it would pass either end.
        FreshBanner(bannerIndex_ + (swipe->position.x < swipe->pressPosition.x ? 1 : -1));
    });
}

void Page_Notice::Fresh(const NoticeData& notices) {
    LoadItem(notices.items);
    // Pictures that are still on the new list survive this and can be loaded from disk right
    // after.
    BannerCache::KeepOnly(notices.banners);
    LoadBanner(notices.banners);
}

void Page_Notice::LoadBanner(const std::vector<std::string>& addresses) {
    banners_.Show(addresses, &Com_NoticeBanner::Load);
    // The row goes back to its start to agree with index 0, wherever the last swipe had left it.
    banners_.Parent()->SetAnchoredPosition({});
    bannerIndex_ = 0;
    FillPoint(bannerIndex_);
}

void Page_Notice::LoadItem(const std::vector<NoticeItem>& notices) {
    items_.Show(notices, &Com_NoticeItem::Refresh);
    Scroll_Notices->Stop();
    items_.Parent()->SetAnchoredPosition({});
}

void Page_Notice::FreshBanner(int index) {
    if (index < 0 || index >= banners_.Count() || slide_.Playing()) return;
    bannerIndex_ = index;
    // No dot is filled while the row moves, because an empty optional equals no index; the end of
    // the slide fills the new one.
    FillPoint({});
    // Each banner is 1100 wide, so index 2 moves the row to -2200.
    slide_ =
        WhileOpen().Own(MoveAnchoredXTo(banners_.Parent(), -kBannerWidth * static_cast<float>(index), kSlideSeconds));
    slide_.OnComplete([this] { FillPoint(bannerIndex_); });
}

void Page_Notice::FillPoint(std::optional<int> index) {
    points_.Show(banners_.Count(), [=](auto& point, int i) { point.Refresh(i == index); });
}

} // namespace game
