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

/// For backgrounds, rows and texts: the node stays as it is, with a sound or without.
inline const TapStyle kPlain{.shrinks = false}, kSilent{.playSound = false, .shrinks = false};

class TopBarBase;

/// The base of all pages ("Page_...") and of their parts and rows ("Com_..."). UIManagerEx makes them and calls their
/// hooks; src/ui/README.md shows a whole page.
class UIBase : public Component, public OwnsWidgets {
public:
    // --- Hooks, in their order. An override of those that do something here calls the base first ---------------------

    /// Once for each instance. The parts that stand in its template have had theirs.
    virtual void OnCreate() {}
    /// Whenever it is taken for use. The place for SetUIType.
    virtual void SetDefaultParam() { SetUIType(eUIType::SuperPositionUI); }
    /// Its order has changed: effects on it have to follow.
    virtual void FreshCanvas() {}
    /// It was opened, after the callback of the opener, or uncovered. A part is opened when it is made.
    virtual void OnOpenUI();
    /// Asks the server for what the models don't hold by themselves, such as a ranking. UIManagerEx calls it after
    /// OnOpenUI, and again after each lost connection, since the answer may be lost with that.
    virtual void AskServer() {}
    /// Shows what the models hold. UIManagerEx calls it after AskServer, at both times, and when the window has changed
    /// its size; FillAfter adds other times. A new connection replaces all records, so this looks them up by their ids,
    /// and closes the page when its subject is gone.
    virtual void Fill() {}
    /// It was closed or covered; one that is closed while covered hears of both. Ends WhileOpen, closes the top bar.
    virtual void OnCloseUI();
    virtual void OnCloseUIAfter() {}
    /// The cache is about to destroy it.
    virtual void OnRelease();

    /// Closes this page. A part has nothing to close.
    virtual void Close();
    /// What a step of the tutorial may wait for on this page.
    virtual int GetGuideConditionValue() { return -1; }

    /// Hooks that only their own class calls.
    virtual void UpdateUI() {}
    virtual void OnDestory() {}
    virtual void OnEverySecondRefresh() {}
    virtual void InitPreLoadAsset() {}

    /// Calls OnCreate of the parts below and then its own, where that was not done yet, and opens those that are named
    /// as parts. For a clone: what comes from UIManagerEx is ready.
    void Create();

    // --- State -------------------------------------------------------------------------------------------------------

    eUIType UIType() const { return type_; }
    void SetUIType(eUIType type) { type_ = type; }
    eUIState CurrentUIState() const { return state_; }
    /// From OnOpenUI until OnCloseUI.
    bool IsOpen() const { return open_; }
    /// The order of its canvas. The next 99 are free for its effects.
    int UIOrder() const { return order_; }
    /// Gives its canvas that order, and calls FreshCanvas when it is a new one.
    void FreshCanvasOrder();

    /// Off, its instance stays in the cache through a switch of scenes.
    bool isSwichSceneDestroy = true;
    bool mIsMaskUI = false;
    /// Is closed together with the page.
    Ref<TopBarBase> mComTopUI;

    // --- What ends by itself -----------------------------------------------------------------------------------------

    /// Ends when it is closed or covered, so OnOpenUI fills it.
    Scope& WhileOpen() { return whileOpen_; }
    /// Ends when it is destroyed, and goes on while it lies in the cache.
    Scope& WhileAlive() { return whileAlive_; }
    /// Calls Fill after each of these events of the scene, while the page is open.
    void FillAfter(const std::vector<std::string_view>& events) {
        for (const auto event : events) WhileOpen(event, [this] { Fill(); });
    }
    /// Listen to the bus of the scene for that long.
    void WhileOpen(std::string_view event, Scope::Handler handler) { whileOpen_.Listen(event, std::move(handler)); }
    void WhileAlive(std::string_view event, Scope::Handler handler) { whileAlive_.Listen(event, std::move(handler)); }

    // --- Taps. A node keeps its first binding until ReleaseClick; one that is absent is left alone -------------------

    /// Without a style the node is a button, which sounds and shrinks when it is pressed.
    void Tap(AnyNode node, Action action) { Tap(node, {}, std::move(action)); }
    void Tap(AnyNode node, TapStyle style, Action action);

    /// What Tap is built on, for handlers that want to know of the finger or the node: the first shrinks the node while
    /// it is pressed, the second leaves it as it is.
    using ClickHandler = std::function<void(const PointerEventPtr& event, Ref<Node> node)>;
    void SetAnimOnClick(ClickHandler handler, AnyNode node, TapStyle style = {});
    void setOnClick(ClickHandler handler, AnyNode node, TapStyle style = {});
    void ReleaseClick(AnyNode node);
    /// Takes away what listens to the node's own onClick, which no binding uses.
    static void RemoveClick(AnyNode button);
    /// A plain tap on the mask calls Close.
    virtual void SetCloseInfo(AnyNode mask);

    /// What a finger on a bound node leads to: the sound; nothing; the handler, and then "MsgHidenDomritoryUI" on the
    /// bus of the scene.
    void OnDown(const PointerEventPtr& event, Ref<Node> node);
    void OnUp(const PointerEventPtr& /*event*/, Ref<Node> /*node*/) {}
    void OnClick(const PointerEventPtr& event, Ref<Node> node);

    // --- Looks and children ------------------------------------------------------------------------------------------

    /// Fades all of it. Without a duration it is at `to` at once, and `onComplete` is not called.
    void SetAlpha(float from, float to, float duration, Action onComplete = {});
    /// Off, fingers pass through all of it.
    void SetEnableClick(bool isEnable);
    void Active(bool status) { Owner().SetActive(status); }

    /// Hidden ones too.
    template <class T>
    std::vector<Ref<T>> FindChild() const {
        return Owner().GetBelow<T>();
    }
    /// Blanks around the names don't count. None, with an error, when there is no such.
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

    /// Whether the text is refused, which a toast has then told: empty, with four blanks in a row after its start, or
    /// with a sensitive word. With `isCheck` it may hold nothing but digits, Latin letters and Chinese characters.
    static bool CheckIncorrect(std::string_view checkstring, bool isCheck = true, bool allowEmpty = false);
    /// Its width in Latin letters, where all beyond ASCII is twice as wide.
    static int CalculateStringChar(std::string_view text);

    // --- Effects that the tutorial waits for -------------------------------------------------------------------------

    /// Counted only while it runs. The first to start posts "Msg_UE_Begin" on the bus of the scene, the last to end
    /// "Msg_UE_End".
    static void UEStart();
    static void UEEnd();
    static int CurUICount();
    /// The same for its own opening animation, which counts once however often it is started. Its clip calls the end.
    void UIAnimPlayStart();
    void UIAnimPlayEnd();

    /// What else has to happen then goes into WhileAlive().AtEnd.
    void OnDestroyed() final;
    static void Describe(Fields& fields);

private:
    friend class UIManagerEx;
    friend class UICreateAndCache;

    struct EventSoundComp {
        ClickHandler handler;
        TapStyle style;
    };
    /// False when there is nothing to bind.
    bool Bind(ClickHandler handler, Ref<Node> node, const TapStyle& style);

    eUIType type_ = eUIType::SuperPositionUI;
    eUIState state_ = eUIState::Close;
    int order_ = 0, appliedOrder_ = -1;
    bool created_ = false, open_ = false, effectCounted_ = false;
    /// By the id of the node.
    std::map<std::int64_t, EventSoundComp> clicks_;
    std::vector<AssetInfo> preLoadAssets_;
    Scope whileAlive_, whileOpen_;
};

/// What a page knows of the bar along its top edge.
class TopBarBase : public UIBase {
public:
    /// Its page was closed or covered.
    virtual void OnClose() = 0;
};

} // namespace game
