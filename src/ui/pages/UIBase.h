#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/Pointer.h"
#include "engine/ui/View.h"
#include "framework/assets/AssetInfo.h"
#include "framework/audio/SoundTypes.h"
#include "framework/base/Port.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/objects/AnyNode.h"
#include "ui/kit/Scope.h"

namespace game {

/// Whether any step of the tutorial is active. The manager of the tutorial answers.
inline Port<bool()> tutorialRuns;

/// The layers of pages. Each is also the order of the canvas of its lowest page.
enum class eUIType {
    None = 0,
    StackUI = 2000,          ///< full-screen pages, of which only the topmost is shown
    SuperPositionUI = 15000, ///< popups, laid over whatever is open
    GuideUI = 20000,         ///< the tutorial
    MaskUI = 25000,          ///< what covers the screen for a while
    TopUI = 30000,           ///< toasts and the message box
};

/// What was last done to a page. Hide and Show are for one that was covered, and uncovered again.
enum class eUIState { Open, Close, Show, Hide };

/// How a node answers a finger that goes down on it.
struct TapStyle {
    bool playSound = true;
    std::string soundName = "ui_sound_effect_click";
    float volume = 0.6f;
    bool isloop = false;
    soundType type = soundType::Other;
    /// Whether it moves while it is pressed: how far it shrinks, unless its own UIAnimation is to be played instead.
    bool shrinks = true;
    float scalsize = 0.9f;
    bool useUIAnimation = false;
};

/// The styles for backgrounds, rows and texts, which stay as they are when they are pressed. The second has no sound.
inline const TapStyle kPlain{.shrinks = false}, kSilent{.playSound = false, .shrinks = false};

class TopBarBase;

/// The base of all pages ("Page_...") and of their parts and rows ("Com_..."). UIManagerEx makes them and calls their
/// hooks; src/ui/README.md shows a whole page.
class UIBase : public Component, public OwnsWidgets {
public:
    // --- Hooks, in their order. An override of those that do something here calls the base first ---------------------

    /// Runs once for each instance, after the OnCreate of the parts in its template.
    virtual void OnCreate() {}
    /// Runs each time the page is going to be opened. A page that is no popup calls SetUIType here.
    virtual void SetDefaultParam() { SetUIType(eUIType::SuperPositionUI); }
    /// Runs when the order of its canvas has changed, so that it can put its effects above the canvas again.
    virtual void FreshCanvas() {}
    /// Runs when the page was opened, after the callback of the opener, but not when it was uncovered. What the player
    /// chooses begins anew here, so that it outlasts another page: tabs, selections, marks and typed texts. Parts don't
    /// hear it.
    virtual void BeginVisit() {}
    /// Runs after BeginVisit, and when the page was uncovered. A part is opened when it is made.
    virtual void OnOpenUI();
    /// Asks the server for what the models don't hold by themselves, such as a ranking. UIManagerEx calls it after
    /// OnOpenUI, and again after each lost connection, since the answer may be lost with that. Without a connection it
    /// is called on the next one.
    virtual void AskServer() {}
    /// Shows what the models hold. UIManagerEx calls it after AskServer, at both times, and when the window has changed
    /// its size; FillAfter adds other times. A new connection replaces all records, so this looks them up by their ids,
    /// and closes the page when its subject is gone.
    virtual void Fill() {}
    /// Runs when the page was closed or covered, and for a page that is closed while it is covered both times. Ends
    /// WhileOpen and closes the top bar.
    virtual void OnCloseUI();
    virtual void OnCloseUIAfter() {}
    /// Runs before the cache destroys the page.
    virtual void OnRelease();

    /// Closes this page. A part has nothing to close.
    virtual void Close();
    /// What a step of the tutorial may wait for on this page.
    virtual int GetGuideConditionValue() { return -1; }

    /// Calls OnCreate of the parts below and then its own, where that was not done yet, and opens those that are named
    /// as parts. Only clones need it, since UIManagerEx does it for all that it makes.
    void Create();

    // --- State -------------------------------------------------------------------------------------------------------

    eUIType UIType() const { return type_; }
    void SetUIType(eUIType type) { type_ = type; }
    eUIState CurrentUIState() const { return state_; }
    /// Returns true from OnOpenUI until OnCloseUI.
    bool IsOpen() const { return open_; }
    /// Returns the order of its canvas. The next 99 orders are free for its effects.
    int UIOrder() const { return order_; }
    /// Gives its canvas that order, and calls FreshCanvas when the order has changed.
    void FreshCanvasOrder();

    /// Whether a switch of scenes destroys its instance. Otherwise that stays in the cache.
    bool isSwichSceneDestroy = true;
    /// Set by pages that cover the screen. Nothing reads it.
    bool mIsMaskUI = false;
    /// The bar along its top edge, which is closed together with the page.
    Ref<TopBarBase> mComTopUI;

    // --- What ends by itself -----------------------------------------------------------------------------------------

    /// Owns what ends when the page is closed or covered. OnOpenUI starts such things.
    Scope& WhileOpen() { return whileOpen_; }
    /// Owns what ends when the page is destroyed, and goes on while it lies in the cache.
    Scope& WhileAlive() { return whileAlive_; }
    /// Calls Refill after each of these events of the scene, while the page is open.
    void FillAfter(const std::vector<std::string_view>& events) {
        for (const auto event : events) WhileOpen(event, [this] { Refill(); });
    }
    /// Calls Fill, but not while a new connection brings the records: until then the models are half empty.
    void Refill();
    /// These two listen to an event of the scene until that scope ends.
    void WhileOpen(std::string_view event, Scope::Handler handler) { whileOpen_.Listen(event, std::move(handler)); }
    void WhileAlive(std::string_view event, Scope::Handler handler) { whileAlive_.Listen(event, std::move(handler)); }

    // --- Taps. A node keeps its first binding until ReleaseClick. Binding an absent node does nothing ----------------

    /// Calls the action when the node is tapped. Without a style it sounds and shrinks like a button when it is
    /// pressed.
    void Tap(AnyNode node, Action action) { Tap(node, {}, std::move(action)); }
    void Tap(AnyNode node, TapStyle style, Action action);

    /// Tap is built on these two. Call them for a handler that needs the finger or the node. The first shrinks the node
    /// while it is pressed, the second doesn't.
    using ClickHandler = std::function<void(const PointerEventPtr& event, Ref<Node> node)>;
    void SetAnimOnClick(ClickHandler handler, AnyNode node, TapStyle style = {});
    void setOnClick(ClickHandler handler, AnyNode node, TapStyle style = {});
    void ReleaseClick(AnyNode node);
    /// Removes the handlers of the node's own onClick, which no binding here uses.
    static void RemoveClick(AnyNode button);
    /// Makes a tap on the mask call Close.
    virtual void SetCloseInfo(AnyNode mask);

    /// Bound nodes call these three. OnDown plays the sound. OnUp does nothing. OnClick calls the handler, and then
    /// posts "MsgHidenDomritoryUI" on the bus of the scene.
    void OnDown(const PointerEventPtr& event, Ref<Node> node);
    void OnUp(const PointerEventPtr& /*event*/, Ref<Node> /*node*/) {}
    void OnClick(const PointerEventPtr& event, Ref<Node> node);

    // --- Looks and children ------------------------------------------------------------------------------------------

    /// Fades the whole page. With a duration of 0 it is at `to` at once, and `onComplete` is not called.
    void SetAlpha(float from, float to, float duration, Action onComplete = {});
    /// Says whether fingers hit the page. When they don't, they reach what lies behind it.
    void SetEnableClick(bool isEnable);
    void Active(bool status) { Owner().SetActive(status); }

    /// Returns all components of a class on the page and below it, also those that are hidden.
    template <class T>
    std::vector<Ref<T>> FindChild() const {
        return Owner().GetBelow<T>();
    }
    /// Finds a component by the name of its node, without the blanks around it. Logs an error and returns null when
    /// there is none.
    template <std::derived_from<Component> T>
    Ref<T> GetChildObj(std::string_view name) const {
        for (const auto& child : FindChild<T>())
            if (Trimmed(child->Owner().Name()) == Trimmed(name)) return child;
        log::Error("未找到名字为{}的对象", name);
        return {};
    }

    void AddPreloadAsset(std::string assetName, std::string bundleName);
    const std::vector<AssetInfo>& PreLoadAssets() const { return preLoadAssets_; }

    // --- What players type -------------------------------------------------------------------------------------------

    /// Returns true, after a toast that says why, when the text is refused: when it is empty, has four blanks in a row
    /// after its start, or has a sensitive word. With `isCheck` it may hold only digits, Latin letters and Chinese
    /// characters.
    static bool CheckIncorrect(std::string_view checkstring, bool isCheck = true, bool allowEmpty = false);
    /// Returns the width of the text in Latin letters. Characters beyond ASCII count as two.
    static int CalculateStringChar(std::string_view text);

    // --- Effects that the tutorial waits for -------------------------------------------------------------------------

    /// They count the effects that run, but only during the tutorial. The first one to start posts "Msg_UE_Begin" on
    /// the bus of the scene, and the last one to end posts "Msg_UE_End".
    static void UEStart();
    static void UEEnd();
    static int CurUICount();
    /// Count the opening animation of this page as such an effect, once however often it is started. Its clip calls
    /// UIAnimPlayEnd.
    void UIAnimPlayStart();
    void UIAnimPlayEnd();

    /// Derived classes can't override it. They pass to WhileAlive().AtEnd what has to happen at the end.
    void OnDestroyed() final;
    static void Describe(Fields& fields);

    // --- Hooks that nothing calls. New pages don't override them -----------------------------------------------------

    virtual void UpdateUI() {}
    virtual void OnDestory() {}
    virtual void OnEverySecondRefresh() {}
    virtual void InitPreLoadAsset() {}

private:
    friend class UIManagerEx;
    friend class UICreateAndCache;

    struct EventSoundComp {
        ClickHandler handler;
        TapStyle style;
    };
    /// Returns false when the node is absent or bound already.
    bool Bind(ClickHandler handler, Ref<Node> node, const TapStyle& style);

    eUIType type_ = eUIType::SuperPositionUI;
    eUIState state_ = eUIState::Close;
    int order_ = 0, appliedOrder_ = -1;
    bool created_ = false, open_ = false, effectCounted_ = false;
    /// The bindings, by the ids of their nodes.
    std::map<std::int64_t, EventSoundComp> clicks_;
    std::vector<AssetInfo> preLoadAssets_;
    Scope whileAlive_, whileOpen_;
};

/// The base of the bar along the top edge of a page, as far as the page knows it.
class TopBarBase : public UIBase {
public:
    /// Runs when its page was closed or covered.
    virtual void OnClose() = 0;
};

} // namespace game
