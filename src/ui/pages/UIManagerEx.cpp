/*
 * Opens, closes and stacks the pages. A request changes contexts_ and layers_ at once, but only
 * queues what has to happen to the page; DoAllUIAction then carries the queue out through Carry,
 * Show and Hide. A hook that opens or closes another page therefore just adds to the queue, and
 * the loop that is already running gets to it later. Hence two states: topState of a context is
 * what was last asked for, and state_ of the page is what was last carried out.
 */
#include "ui/pages/UIManagerEx.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "engine/assets/Bundles.h"
#include "engine/assets/Template.h"
#include "engine/base/Hold.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Canvas.h"
#include "framework/objects/SceneObjects.h"
#include "framework/objects/Util.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "tables/CsvDataManager.h"
#include "ui/pages/Hooks.h"

namespace game {
namespace {

constexpr int kOrderStep = 100;

// Takes the first layer above the given one, so the list has to ascend. For StackUI that gives
// 15000 - 100 = 14900, which leaves the orders up to 14999 to the effects of the highest page.
// Nothing lies above TopUI, where the step is kept free so that adding it can't overflow.
int HighestOrder(eUIType layer) {
    using enum eUIType;
    for (const auto next : {StackUI, SuperPositionUI, GuideUI, MaskUI, TopUI})
        if (next > layer) return static_cast<int>(next) - kOrderStep;
    return std::numeric_limits<int>::max() - kOrderStep;
}

bool IsVisible(eUIState state) { return state == eUIState::Open || state == eUIState::Show; }

bool IsWindow(const UIBase& page) {
    return page.UIType() == eUIType::StackUI || page.UIType() == eUIType::SuperPositionUI;
}

void Announce(std::string_view event, const Ref<UIBase>& page) {
    if (page && IsWindow(*page)) RunHook([&] { EventManagerEx::Instance().PostNotification(event, page); });
}

} // namespace

void UIManagerEx::Init() {
    if (root_) return;
    const auto pattern = BuiltIn().Load<Template>("CoreModules/UIRoot");
    if (!pattern) return log::Error("faild to load prefab file CoreModules/UIRoot");
    root_ = pattern->Instantiate();
    root_->ResetPlace();
    root_->SetName("UIRoot");
    root_->SurviveScenes();
    if (const auto events = EventSystem::Current()) events->SetDragThreshold(Screen::Get().Height() / 20);
    camera_ = MiscUtil::FindComponentWithName<Camera>("UICamera", root_);
    canvasRoot_ = root_->Find("RootCanvas");
    effectCamera_ = MiscUtil::FindComponentWithName<Camera>("UIEffCamera", root_);
    GetScal();
    GetRootCanvasScal(canvasRoot_);
}

void UIManagerEx::GetScal() { uiscale = Screen::Get().Factor(); }

void UIManagerEx::GetRootCanvasScal(Ref<Node> root) {
    const Vec2 screen = Screen::Get().Size();
    // The width of the canvas in its own units, relative to the design. With a screen of 2400 x
    // 1080 and a root 720 high, one unit is 1.5 pixels and the canvas 1600 units wide; a design
    // width of 1280 would give 1.25.
    RootScale = screen.x / (screen.y / root->Height()) / kDesignSize.x;
}

// True means that the page was found or made. Inside a hook it is not shown yet, since its opening
// still waits in the queue.
bool UIManagerEx::OpenUI(std::string_view PageName, Opened callback, bool check) {
    if (check && gateRefusesPage(PageName)) return false;
    const auto page = CreatManagerUIBase(PageName);
    openUI(page, std::move(callback));
    return static_cast<bool>(page);
}

Ref<UIBase> UIManagerEx::CreatManagerUIBase(std::string_view className) {
    if (const auto* context = GetContextByName(className)) return context->page;
    Ref<UIBase> page;
    {
        // The OnCreate hooks that run in here may open or close pages. The hold makes those
        // requests wait until this page is complete; the call after the block carries them out,
        // unless an outer hold is still active.
        const Hold hold(holds_);
        page = cache_.GetUI(className);
    }
    DoAllUIAction(false);
    if (page) page->SetDefaultParam();
    return page;
}

void UIManagerEx::openUI(Ref<UIBase> page, Opened callback) {
    if (!page) return;
    log::Info("OpenUI + {}", page->Type().Name());
    auto context = Find(page->Id());
    if (context)
        QueueClose(context, true);
    else
        context = contexts_.emplace_back(std::make_shared<UIContext>(page, page->Type().Name(), page->Id()));
    // Set only after QueueClose, which has to find the context in the layer where it was before.
    context->layer = page->UIType();
    if (IsWindow(*page)) ++windowsOpened_;
    if (!context->callback) context->callback = std::move(callback);

    const bool renumbered = PutOnTop(context);
    // A copy, since the hooks called below may open or close pages and so change the layer during
    // the loop.
    const auto layer = layers_[context->layer];
    Queue(eUIState::Open, context);
    if (context->layer == eUIType::StackUI && layer.size() > 1) Queue(eUIState::Hide, layer[layer.size() - 2]);
    if (renumbered) {
        const Hold hold(holds_);
        for (const auto& other : layer) {
            // Hidden pages are left out, as is the new one: Show gives them their order when their
            // turn comes.
            if (other == context || !other->page || !IsVisible(other->page->state_)) continue;
            other->page->order_ = other->order;
            RunHook([&] { other->page->FreshCanvasOrder(); });
        }
    }
    DoAllUIAction(true);
}

// A part gets no context, so it has no place in a layer or in the queue, and closeUI doesn't find
// it.
Ref<UIBase> UIManagerEx::OnCreatUI(std::string_view comName, AnyNode parent) {
    const auto part = cache_.GetUI(comName);
    if (part) part->SetDefaultParam();
    if (parent) Util::SetParent(part, parent);
    return part;
}

void UIManagerEx::NetWorkMaskUI(bool isShow) {
    constexpr std::string_view kMask = "Page_NetMask";
    // Asked of the queue, not of the page: inside a hook the page doesn't know yet of the last request.
    if (isShow == checkTargetUIActive(kMask)) return;
    if (isShow)
        OpenUI(kMask);
    else
        closeUIInRoot(kMask);
}

void UIManagerEx::closeUIInRoot(std::string_view className) {
    log::Info("closeUIInRoot={}", className);
    if (const auto* context = GetContextByName(className)) closeUI(context->key);
}

void UIManagerEx::closeUI(std::int64_t hash_key) {
    log::Info("closeUI={}", hash_key);
    const auto context = Find(hash_key);
    if (!context || context->topState == eUIState::Close) return; // it is gone, or on its way out
    QueueClose(context, true);
    DoAllUIAction(false);
}

void UIManagerEx::closeAllUI() {
    closeUIInRoot("Page_PlayerGuide");
    // A payment goes on outside the game, whatever happens in it.
    for (const auto& context : contexts_)
        if (context->name != "Page_SDKPayMask") QueueClose(context, false);
    DoAllUIAction(false);
}

void UIManagerEx::closeAllUIByUIType(eUIType layer) {
    // Goes through a copy, because QueueClose erases from the layer.
    for (const auto& context : std::vector(layers_[layer])) QueueClose(context, false);
    DoAllUIAction(false);
}

void UIManagerEx::removeAllUI() {
    for (const auto& context : contexts_)
        if (!context->page || context->page->isSwichSceneDestroy) QueueClose(context, false);
    cache_.RemoveAllCache();
    DoAllUIAction(false);
}

void UIManagerEx::CloseAllSuperPositionUI() {
    // A copy, since each closeUI may erase from contexts_. Its hooks may also close other popups,
    // hence the look at topState before each call.
    const auto contexts = contexts_;
    for (const auto& context : std::views::reverse(contexts))
        if (context->layer == eUIType::SuperPositionUI && context->topState != eUIState::Close) closeUI(context->key);
}

// Goes by the last request, so a page counts as soon as its opening is queued. A covered page
// doesn't count, nor does a name under which two pages are open.
bool UIManagerEx::checkTargetUIActive(std::string_view className) const {
    const auto stays = [&](const Context& c) {
        return c->page && c->name == className && c->topState != eUIState::Close;
    };
    const auto* context = GetContextByName(className);
    return context && IsVisible(context->topState) && std::ranges::count_if(contexts_, stays) == 1;
}

Ref<UIBase> UIManagerEx::GetTopUI() const {
    for (const auto type : {eUIType::SuperPositionUI, eUIType::StackUI})
        if (const auto layer = layers_.find(type); layer != layers_.end())
            for (const auto& context : std::views::reverse(layer->second))
                if (context->page) return context->page;
    return {};
}

const UIManagerEx::UIContext* UIManagerEx::GetContextByName(std::string_view name) const {
    const auto found = std::ranges::find_if(contexts_, [&](const Context& c) { return c->page && c->name == name; });
    return found == contexts_.end() ? nullptr : found->get();
}

std::string UIManagerEx::GetBundleName(std::string_view assetName) {
    for (const auto* row : CsvDataManager::Instance().GetReSourceInfos("uiprefab/", "commonui/"))
        if (row->asset_name == assetName) return row->assetbundle_name;
    return "Resource";
}

Ref<Node> UIManagerEx::InstantiateUI(Ref<Node> instance, Ref<Node> parent) {
    if (!instance)
        log::Error("faild to load prefab file ");
    else if (root_)
        instance->SetParent(parent ? parent : root_, Node::Keep::Local);
    return instance;
}

UIManagerEx::Context UIManagerEx::Find(std::int64_t key) const {
    const auto found = std::ranges::find(contexts_, key, &UIContext::key);
    return found == contexts_.end() ? nullptr : *found;
}

// Returns true when the whole layer got new orders, which the caller must then hand to the visible
// pages. Popups get 15000, 15100 and so on up to 19900; the next would get 20000, so all are
// numbered again from 15000. From the 50th place on they share 19900.
bool UIManagerEx::PutOnTop(const Context& context) {
    auto& layer = layers_[context->layer];
    const int lowest = static_cast<int>(context->layer), highest = HighestOrder(context->layer);
    context->order = layer.empty() ? lowest : layer.back()->order + kOrderStep;
    layer.push_back(context);
    if (context->order <= highest) return false;
    // Pages that are opened again in turn climb without end, and would pass the layers above.
    for (int place = 0; const auto& each : layer) each->order = std::min(lowest + kOrderStep * place++, highest);
    return true;
}

void UIManagerEx::QueueClose(const Context& context, bool uncover) {
    auto& layer = layers_[context->layer];
    // Must come before the erase, which would hide that this page was on top. Closing a page
    // further down uncovers nothing.
    if (uncover && context->layer == eUIType::StackUI && layer.size() > 1 && layer.back() == context)
        Queue(eUIState::Show, layer[layer.size() - 2]);
    std::erase(layer, context);
    Queue(eUIState::Close, context);
}

void UIManagerEx::Queue(eUIState leadsTo, const Context& context) {
    // Drops a request for the state that was asked for last, so a page that is closed twice runs
    // its closing hooks once.
    if (std::exchange(context->topState, leadsTo) != leadsTo) actions_.push_back({leadsTo, context});
}

void UIManagerEx::DoAllUIAction(bool isOpen) {
    if (holds_ > 0) return;
    const Hold hold(holds_);
    while (!actions_.empty()) {
        const auto action = std::move(actions_.front());
        actions_.pop_front();
        // Skips what is left over for a context that has ended. With Open, Close, Open, Close
        // queued for one page, the first Close already ends it, as the last request is Close too;
        // the other two find no context.
        if (Find(action.context->key) == action.context) RunHook([&] { Carry(action, isOpen); });
    }
}

void UIManagerEx::Carry(const UIActionData& action, bool isOpen) {
    const auto& [state, context] = action;
    // Each step looks anew whether the page is there, since any hook may destroy it.
    const auto page = context->page;
    if (page) page->state_ = state;
    if (IsVisible(state)) {
        if (page) Show(*context);
        // Pages that are uncovered by a close are not announced, since only openUI starts the loop
        // with true.
        if (isOpen) Announce(SharedEventMsg::MsgWindowShow, page);
        return;
    }
    if (page) Hide(*page);
    Announce(SharedEventMsg::MsgWindowHide, page);
    // A page that was asked for again while its close was waiting keeps its context, and the
    // queued Open shows it. Otherwise the context goes first, so that a cached page is no longer
    // found by name.
    if (state != eUIState::Close || context->topState != eUIState::Close) return;
    std::erase(contexts_, context);
    cache_.AddToCache(page);
}

void UIManagerEx::Show(UIContext& context) {
    const auto page = context.page;
    page->Owner().SetPosition({});
    SwitchCanvas(*page, true);
    page->order_ = context.order;
    // Taken out before it runs: it may throw, or open this page once more with another one.
    RunHook([&, callback = std::exchange(context.callback, {})] {
        page->FreshCanvasOrder();
        if (callback) callback(*page);
        if (page->state_ == eUIState::Open) page->BeginVisit();
        page->OnOpenUI();
        if (!page) return;
        page->WhileOpen(kReconnected, [this, page] { RunHook([&] { Update(page); }); });
        page->WhileOpen().Listen(Screen::Get().resized, [page] { RunHook([&] { page->Refill(); }); });
        Update(page);
    });
    // Stands outside the hooks, so that a page is enabled even when one of them threw.
    Util::SetEnabled(page, true);
}

void UIManagerEx::Update(const Ref<UIBase>& page) {
    // Asked before each of the two hooks, because OnOpenUI or AskServer may have closed or
    // destroyed the page. A close that is only queued counts as well.
    const auto stays = [&] {
        const auto context = page ? Find(page->Id()) : nullptr;
        return context && IsVisible(context->topState);
    };
    // A page that a lost connection has uncovered asks on the next one.
    if (stays() && LoginDataManager::Instance().MayAsk()) page->AskServer();
    if (stays()) page->Fill();
}

void UIManagerEx::Hide(UIBase& page) {
    SwitchCanvas(page, false);
    page.SetEnabled(false);
    page.Owner().SetPosition(kHidePos);
    // The hooks may destroy the page, after which the plain reference must not be touched. This
    // one tells.
    const Ref ref(page);
    RunHook([&] {
        ref->OnCloseUI();
        ref->OnCloseUIAfter();
    });
    if (!ref) return;
    // Whatever the hooks did or forgot.
    page.SetEnabled(false);
    page.whileOpen_.End();
}

void UIManagerEx::SwitchCanvas(UIBase& page, bool on) {
    Util::SetEnabled(page.Owner().Get<RayCaster>(), on);
    if (const auto canvas = page.Owner().Get<Canvas>()) {
        canvas->SetEnabled(on);
        canvas->SetCamera(on ? camera_ : nullptr);
    }
}

} // namespace game
