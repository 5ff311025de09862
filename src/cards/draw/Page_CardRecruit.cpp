/*
 * Works through a queue of gained cards, one for each tap on the background. Fresh appends cards
 * and callbacks, and ShowNext takes the front card, draws it, fades the cover away and then types
 * the phrase. A tap after the last card closes the page. Close actions run only on that path,
 * whereas rewards actions run from OnCloseUI, however the page was closed.
 */
#include "cards/draw/Page_CardRecruit.h"

#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "framework/audio/GameAudioMgr.h"
#include "tables/system/Quality.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Page_CardRecruit);

void Page_CardRecruit::Fresh(const std::vector<CardViewData>& datas, Action closeAction, Action rewardsAction) {
    queues_.insert(queues_.end(), datas.begin(), datas.end());
    if (closeAction) closeActions_.push_back(std::move(closeAction));
    if (rewardsAction) rewardsActions_.push_back(std::move(rewardsAction));
}

void Page_CardRecruit::OnCreate() {
    Tap(Raw_Bg, kPlain, [this] { ShowNext(); });
    Tap(GO_Skip, [this] { Skip(); });
    Tap(GO_Lock, [this] { CardRequestDispatcher::Instance().ReqLockCard(curCardView_.Uid); });
    Tap(GO_Enlarge, [this] { OpenDrawnCardArt(curCardView_.CardId); });
}

void Page_CardRecruit::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::CardLockMsgResult, SharedEventMsg::CARD_ADD_CHANGE_UI});
    WhileOpen().Own(TurnTo(Raw_Ring->Owner(), {0, 0, 360}, 30).FullTurns().Relative().Loops(kEndless, Loop::Onward));
    // The fade starts from the current alpha, so without this reset a reopened page would pulse
    // from wherever the last one stopped.
    Raw_Light->SetAlpha(1);
    WhileOpen().Own(FadeTo(Ref<Node>(Raw_Light->Owner()), 0.3f, 2).Loops(kEndless, Loop::BackAndForth));
    isSkip_ = false;
    // The queue must be filled by now, since an empty one closes the page at once.
    ShowNext();
}

void Page_CardRecruit::OnCloseUI() {
    UIBase::OnCloseUI();
    showing_.End();
    queues_.clear();
    closeActions_.clear();
    // The list is emptied before the calls, so an action that adds to it through Fresh neither
    // disturbs the loop nor loses its entry.
    for (const auto& action : std::exchange(rewardsActions_, {})) action();
}

void Page_CardRecruit::ShowNext() {
    if (queues_.empty()) {
        // Taken out before Close, because OnCloseUI clears the list.
        const auto closeActions = std::exchange(closeActions_, {});
        Close();
        for (const auto& action : closeActions) action();
        return;
    }
    // Ends the fade and typing of the previous card, whose completion would otherwise start the
    // phrase on this one.
    showing_.End();
    curCardView_ = queues_.front();
    queues_.pop_front();
    ShowCard();

    Tran_Phrase->SetActive(false);
    Img_Cover->Owner().SetActive(true);
    Img_Cover->SetAlpha(1);
    showing_.Own(FadeTo(Ref<Node>(Img_Cover->Owner()), 0, 1).OnComplete([this] {
        Img_Cover->Owner().SetActive(false);
        SayPhrase();
    }));
    GameAudioMgr::Instance().Play("ui_sound_effect_extract", 1, false, soundType::Cv);
}

void Page_CardRecruit::ShowCard() {
    const auto& card = *CardCSVData::Instance().getInfoByID(curCardView_.CardId);
    if (const auto* quality = QualityCSVData::Instance().getInfoByID(card.Rank)) {
        LoadInto(Raw_Bg, quality->BundleCardRecuitBg, quality->CardRecuitBg);
        LoadInto(Raw_Ring, quality->BundleCardQuanBg, quality->CardQuanBg);
        LoadInto(Raw_Light, quality->BundleCardLightBg, quality->CardLightBg);
    }
    showcase_.Show(card);
    funcs_.Show(card.FuncTypeInts(), &Com_CardRecruitFunc::Refresh);
    GO_New->SetActive(curCardView_.New);
    // The button is offered only while nobody waits with a close action and the player has not
    // skipped yet.
    GO_Skip->SetActive(!isSkip_ && closeActions_.empty());
    ShowLock();
}

void Page_CardRecruit::ShowLock() {
    const auto card = CardManager::Instance().GetCard(curCardView_.Uid);
    // A card that the manager doesn't have is shown as locked if it is new. A Uid of 0 has nothing
    // to lock, so the button goes away.
    const bool locked = card ? card->Lock : curCardView_.New;
    GO_Lock->SetActive(curCardView_.Uid != 0);
    LoadInto(Img_Lock, atlas::kCommon, locked ? "00_icon_lock02" : "00_icon_lock01");
}

void Page_CardRecruit::SayPhrase() {
    constexpr float kSecondsPerLetter = 0.05f;
    Tran_Phrase->SetActive(true);
    Tran_Phrase->SetLocalScale(0);
    Txt_Phrase->SetText("");
    showing_.Own(ScaleTo(Tran_Phrase, 1, 1).Ease(Ease::OutBack));

    const std::string phrase = LocalizationManager::GetLocalString("UI_NEW_CARD_VIEW_PHRASE");
    // Typing time grows with the text: 40 letters take 2 s, after a delay of 0.5 s in which the
    // bubble is already growing.
    const float typing = kSecondsPerLetter * static_cast<float>(utf8::Count(phrase));
    showing_.Own(TypeText(Txt_Phrase, phrase, typing).Delay(0.5f));
}

void Page_CardRecruit::Skip() {
    // Set before ShowNext, as ShowCard reads it. Of the waiting cards only new ones of purple or
    // better remain; if there are none, ShowNext closes the page.
    isSkip_ = true;
    std::erase_if(queues_, [](const CardViewData& card) {
        return !card.New || CardCSVData::Instance().getInfoByID(card.CardId)->Rank < pb::QUALITY_PURPLE;
    });
    ShowNext();
}

} // namespace game
