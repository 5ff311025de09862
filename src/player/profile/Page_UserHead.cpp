/*
 * Uses one list for two kinds of ids, portraits and frames, and asks the selected tab which kind
 * it holds. A tap only selects and previews an id; Confirm sends it.
 */
#include "player/profile/Page_UserHead.h"

#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_UserHead);
ENGINE_COMPONENT(Page_UserHead);

// Without a portrait the 0 is only a filler, since the portrait's node is hidden right after.
void Com_UserHead::Refresh(int frameId, std::optional<int> portraitId) {
    head_.Show(portraitId.value_or(0), frameId);
    Img_Head->SetActive(portraitId.has_value());
    Select(false);
}

void Page_UserHead::OnCreate() {
    Tap(Btn_Close, [this] { Close(); });
    Tap(Btn_Sure, [this] { Confirm(); });
    tabs_.Load([this](int) {
        // The selection must be cleared before Fill, or an id from the other tab would be taken
        // for one of this kind.
        heads_.Select({});
        Fill();
        heads_.ScrollTo(0);
    });
    heads_.OnTap([this](int id) { Pick(id); });
    heads_.Bind([this](Com_UserHead& head, int id) {
        if (ListsFrames())
            head.Refresh(id, std::nullopt);
        else
            head.Refresh(PlayerDataManager::Instance().HeadFrame, id);
        head.Select(heads_.Selected() == id);
    });
}

void Page_UserHead::OnOpenUI() {
    UIBase::OnOpenUI();
    tabs_.Select(0);
}

void Page_UserHead::Fill() {
    const auto& player = PlayerDataManager::Instance();
    LocalizationManager::SetTextDesc(Txt_Title, ListsFrames() ? "UI_HEAD_KUANG" : "UI_MY_HEAD");
    heads_.Show(ListsFrames() ? player.HeadFrames : player.HeadPortraits, std::identity());
    // A refill keeps what was picked; without a pick, the one being worn is selected.
    Pick(heads_.SelectedRecord().value_or(ListsFrames() ? player.HeadFrame : player.PortraitId));
}

void Page_UserHead::Pick(int id) {
    const auto& player = PlayerDataManager::Instance();
    heads_.Select(id);
    // The picked id is shown together with the worn piece of the other kind.
    preview_.Show(ListsFrames() ? player.PortraitId : id, ListsFrames() ? id : player.HeadFrame);
}

void Page_UserHead::Confirm() const {
    const auto picked = heads_.SelectedRecord();
    if (!picked) return;
    auto& dispatcher = PlayerDataDispatcher::Instance();
    ListsFrames() ? dispatcher.SendModifyHeadFrame(*picked) : dispatcher.SendModifyHeadPortriat(*picked);
}

} // namespace game
