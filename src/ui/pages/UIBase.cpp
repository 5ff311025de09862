/*
 * Gives pages and their parts a common life cycle, click handling, text checks and a count of
 * running effects. Create makes the parts before it runs the page's own hook, and closing or
 * destruction ends the matching scopes. Bind stores each click handler in clicks_ under the id of
 * its node, and OnDown and OnClick look it up when the listener reports an event. The effect count
 * is shared by all pages: a message goes out when it leaves 0 and another when it returns there.
 */
#include "ui/pages/UIBase.h"

#include <algorithm>

#include "engine/scene/Life.h"
#include "engine/ui/Canvas.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/Prompts.h"
#include "framework/input/EventTriggerListener.h"
#include "net/login/LoginDataManager.h"
#include "tables/system/Localization.h"
#include "tables/system/Words.h"
#include "ui/pages/Hooks.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/widgets/ClickWrapper.h"

namespace game {
namespace {

// A type of its own gives the count its own Singleton instance.
struct RunningEffects {
    int count = 0;
};
int& EffectCount() { return Singleton<RunningEffects>::Instance().count; }

void EndEffect() {
    // Only the last effect to end is announced: from 2 to 1 nothing is posted, from 1 to 0 the
    // message goes out.
    if (--EffectCount() == 0) EventManager::Instance().PostNotification(SharedEventMsg::Msg_UE_End);
}

/// The engine tells only those components of their end that have woken. A part that was hidden all its life has been
/// created nevertheless, and its scopes must end while it is still whole.
struct HiddenParts final : System {
    HiddenParts() {
        Life::Get().componentDestroyed.Add([](Component& component) {
            if (auto* const part = dynamic_cast<UIBase*>(&component)) part->OnDestroyed();
        });
    }
};

// Accepts digits, unaccented Latin letters and the Chinese characters from U+4E00 to U+9FA5.
// Spaces and punctuation fail.
bool FitsInName(char32_t c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= 0x4E00 && c <= 0x9FA5);
}

/// The key of the text that says why; null when it is accepted.
const char* Refusal(std::string_view text, bool isName, bool allowEmpty) {
    if (text.empty() && !allowEmpty) return "ui_base_checkStrIsNullOrEmpty";
    if (text.find("    ", 1) != text.npos) return "ui_base_input_Space";
    if (SensitiveWordCSVData::Instance().OccursIn(text)) return "ui_base_input_incorrect";
    // A name can't be empty even where allowEmpty let it past the first check.
    if (isName && (text.empty() || !std::ranges::all_of(utf8::Decode(text), FitsInName)))
        return "ui_base_input_incorrect";
    return nullptr;
}

} // namespace

void UIBase::OnOpenUI() { open_ = true; }

void UIBase::OnCloseUI() {
    open_ = false;
    whileOpen_.End();
    if (mComTopUI) mComTopUI->UIAnimPlayEnd();
    // Checked again, because ending the effect may post a message, and its listeners may remove
    // the part.
    if (mComTopUI) mComTopUI->OnClose();
}

void UIBase::OnRelease() {
    open_ = false;
    if (mComTopUI) mComTopUI->UIAnimPlayEnd();
}

void UIBase::Close() { UIManagerEx::Instance().closeUI(Id()); }

void UIBase::Refill() {
    // The model that tells of its change has more to do, whatever becomes of a page.
    if (!LoginDataManager::Instance().Reconnecting()) Fenced("page", [this] { Fill(); });
}

void UIBase::Create() {
    // Marked before the search below, so that a part reached more than once is still created only
    // once.
    if (std::exchange(created_, true)) return;
    if (!Owner().Active()) Engine::Get().Part<HiddenParts>();
    // Parts come first, so that the page's OnCreate finds them ready.
    for (const auto& part : FindChild<UIBase>())
        if (part) part->Create();
    RunHook([this] { OnCreate(); }, "");
    // Parts named this way count as open from their creation. OnCreate may have destroyed the
    // part, hence the test.
    if (Alive() && Type().Name().starts_with("Com_")) RunHook([this] { OnOpenUI(); });
}

void UIBase::FreshCanvasOrder() {
    if (const auto canvas = Owner().Get<Canvas>())
        canvas->SetOrder(order_);
    else
        log::Error("{}不存在_mCanvas", Owner().Name());
    // Stores the new order and compares the old one with it, so FreshCanvas runs only on a change:
    // from 10 to 20 it does, from 20 to 20 it doesn't.
    if (std::exchange(appliedOrder_, order_) != order_) FreshCanvas();
}

void UIBase::Tap(AnyNode node, TapStyle style, Action action) {
    ClickHandler handler;
    // Without an action the handler stays empty. The node is bound all the same, so a press still
    // plays its sound, and OnClick skips the call.
    if (action) handler = [action = std::move(action)](const auto&...) { action(); };
    style.shrinks ? SetAnimOnClick(std::move(handler), node, style) : setOnClick(std::move(handler), node, style);
}

void UIBase::SetAnimOnClick(ClickHandler handler, AnyNode node, TapStyle style) {
    // A node that is already bound keeps its first handler and gets no second press animation.
    if (!Bind(std::move(handler), node, style)) return;
    const ClickWrapper press({}, style.scalsize, style.useUIAnimation);
    const auto listener = EventTriggerListener::Get(node);
    // Added after Bind, which clears this event and puts the sound on it. Up and exit are set
    // instead, which replaces what was there.
    listener->onObjDown.Add(std::bind_front(&ClickWrapper::ClickDown, press));
    listener->onObjUp.Set(std::bind_front(&ClickWrapper::ClickUp, press));
    listener->onObjExit.Set(std::bind_front(&ClickWrapper::Exit, press));
}

void UIBase::setOnClick(ClickHandler handler, AnyNode node, TapStyle style) { Bind(std::move(handler), node, style); }

void UIBase::ReleaseClick(AnyNode node) {
    // A node that this page hasn't bound is left alone, since its listener may serve another page.
    // After the erase the node can be bound anew.
    if (!node || !clicks_.erase(node->Id())) return;
    const auto listener = EventTriggerListener::Get(node);
    listener->onObjClick.Clear();
    listener->onObjDown.Clear();
    listener->onObjUp.Clear();
}

void UIBase::RemoveClick(AnyNode button) {
    if (button) EventTriggerListener::Get(button)->onClick.Clear();
}

void UIBase::SetCloseInfo(AnyNode mask) {
    Tap(mask, kPlain, [this] { Close(); });
}

void UIBase::OnDown(const PointerEventPtr&, Ref<Node> node) {
    const auto bound = node ? clicks_.find(node->Id()) : clicks_.end();
    if (bound == clicks_.end()) return;
    if (const auto& style = bound->second.style; style.playSound)
        GameAudioMgr::Instance().Play(style.soundName, style.volume, style.isloop, style.type);
}

void UIBase::OnClick(const PointerEventPtr& event, Ref<Node> node) {
    if (const auto bound = node ? clicks_.find(node->Id()) : clicks_.end(); bound != clicks_.end())
        if (const auto handler = bound->second.handler) handler(event, node); // a copy: it may release itself
    // Posted for each click that arrives here, even when no handler was found.
    EventManager::Instance().PostNotification(SharedEventMsg::MsgHidenDomritoryUI);
}

void UIBase::SetAlpha(float from, float to, float duration, Action onComplete) {
    const auto group = Owner().GetOrAdd<FadeGroup>();
    if (duration == 0) return group->SetAlpha(to);
    group->SetAlpha(from);
    FadeTo(group, to, duration).Ease(Ease::OutQuad).OnComplete(std::move(onComplete));
}

void UIBase::SetEnableClick(bool isEnable) { Owner().GetOrAdd<FadeGroup>()->SetBlocksHits(isEnable); }

void UIBase::AddPreloadAsset(std::string assetName, std::string bundleName) {
    preLoadAssets_.push_back(AssetInfo::Creat(std::move(assetName), std::move(bundleName)));
}

bool UIBase::CheckIncorrect(std::string_view checkstring, bool isCheck, bool allowEmpty) {
    const char* const key = Refusal(checkstring, isCheck, allowEmpty);
    if (key) prompts::toast(LocalizationManager::GetLocalString(key));
    // True means refused: the pointer to the key turns into a bool, and null into false.
    return key;
}

int UIBase::CalculateStringChar(std::string_view text) {
    int width = 0;
    // ASCII characters count 1, all others 2, and a zero character 0, so two Latin letters and one
    // Chinese character make 4.
    for (const char32_t c : utf8::Decode(text)) width += (c > 0) + (c > 127);
    return width;
}

void UIBase::UEStart() {
    if (!tutorialRuns()) return;
    // Posted before the count goes up, so a listener that asks CurUICount at this moment still
    // gets 0.
    if (EffectCount() == 0) EventManager::Instance().PostNotification(SharedEventMsg::Msg_UE_Begin);
    ++EffectCount();
}

void UIBase::UEEnd() {
    if (tutorialRuns()) EndEffect();
}

int UIBase::CurUICount() { return EffectCount(); }

void UIBase::UIAnimPlayStart() {
    // The flag keeps a page from being counted twice, however often its animation starts. It's set
    // only while the tutorial runs, so UIAnimPlayEnd takes back just what was counted.
    if (tutorialRuns() && !std::exchange(effectCounted_, true)) UEStart();
}

void UIBase::UIAnimPlayEnd() {
    // Also when the tutorial has ended meanwhile, or the next one would wait for this effect for ever.
    if (std::exchange(effectCounted_, false)) EndEffect();
}

void UIBase::OnDestroyed() {
    whileOpen_.End();
    whileAlive_.End();
    // A page destroyed in the middle of its effect still gives back its count.
    UIAnimPlayEnd();
}

void UIBase::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.AddCall<UIBase>("UIAnimPlayEnd", &UIBase::UIAnimPlayEnd);
}

bool UIBase::Bind(ClickHandler handler, Ref<Node> node, const TapStyle& style) {
    // try_emplace leaves an existing entry as it is, so a second Bind of a node returns false
    // until ReleaseClick has removed the first.
    if (!node || !clicks_.try_emplace(node->Id(), EventSoundComp{std::move(handler), style}).second) return false;
    // A row that comes back from the pool may still have the handlers of another page.
    const auto listener = EventTriggerListener::Get(node);
    listener->onObjClick.Clear();
    listener->onObjDown.Clear();
    listener->onObjClick.Add(Ref(this), [this](const PointerEventPtr& event, Ref<Node> on) { OnClick(event, on); });
    listener->onObjDown.Add(Ref(this), [this](const PointerEventPtr& event, Ref<Node> on) { OnDown(event, on); });
    return true;
}

} // namespace game
