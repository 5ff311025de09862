#pragma once
#include <deque>
#include <memory>

#include "engine/draw/Camera.h"
#include "ui/pages/UICreateAndCache.h"

namespace game {

/// Whether the page of this class is still locked, which the player has then been told. ModelManager answers.
inline Port<bool(std::string_view page)> gateRefusesPage;

/// Opens, stacks and closes all pages; a class is open at most once.
///
///     UIManagerEx::Instance().OpenUI<Page_GuildDonateItem>([=](auto& page) { page.InitData(request); });
///
/// A request is carried out inside its call, unless it comes from a hook: then it waits until the pages before it are
/// done. So callbacks capture by value. What a hook throws is logged, and all else goes on.
///
/// For pages of StackUI and SuperPositionUI it posts "MsgWindowShow" and "MsgWindowHide" on the bus of the application,
/// with the page as Ref<UIBase>. The first is left out for what opens or is uncovered in the course of a close, or from
/// the OnCreate of a page.
class UIManagerEx final : public TSingleton<UIManagerEx> {
public:
    using eUIState = game::eUIState;
    using Opened = std::function<void(UIBase& page)>;

    /// What is known of an open page.
    struct UIContext {
        Ref<UIBase> page;
        std::string name;
        /// The id of the page.
        std::int64_t key = 0;
        eUIType layer = eUIType::None;
        int order = 0;
        /// The state that the page will have after all actions that wait for it.
        eUIState topState = eUIState::Close;
        Opened callback{};
    };

    // --- The root ----------------------------------------------------------------------------------------------------

    /// Makes the root of all pages, which survives the scenes, unless there is one already.
    void Init();
    Ref<Node> UIRoot() const { return root_; }
    Ref<Camera> UICamera() const { return camera_; }
    Ref<Camera> UIEffCamera() const { return effectCamera_; }
    /// Returns a node that is as large as a page. It serves for converting points.
    Ref<Node> UICanvasRoot() const { return canvasRoot_; }

    /// Pixels for each unit of a page, and how much wider a page is than the design. The next two work them out.
    float uiscale = 1, RootScale = 1;
    void GetScal();
    void GetRootCanvasScal(Ref<Node> root);

    // --- Opening -----------------------------------------------------------------------------------------------------

    /// Returns whether the page opens. It doesn't when its template is missing, or when the gate refuses it, which is
    /// asked unless `check` is off. The callback comes before OnOpenUI, and never when this returns false: whoever has
    /// covered the screen or waits for the callback must go on without it. A page that is open is closed first, and
    /// comes to the top of its layer.
    template <std::derived_from<UIBase> T>
    bool OpenUI(std::function<void(T&)> callback = {}, bool check = true) {
        Opened opened;
        if (callback) opened = [callback = std::move(callback)](UIBase& page) { callback(static_cast<T&>(page)); };
        return OpenUI(NameOf<T>(), std::move(opened), check);
    }
    bool OpenUI(std::string_view PageName, Opened callback = {}, bool check = true);
    /// Opens the page unless it is active already.
    template <std::derived_from<UIBase> T>
    void TryOpenUI(std::function<void(T&)> callback = {}, bool check = true) {
        if (!checkTargetUIActive<T>()) OpenUI<T>(std::move(callback), check);
    }

    /// These are the two steps of OpenUI. The first returns the instance that is open or cached, or makes one. The
    /// second opens it. A callback is dropped while an earlier one still waits.
    Ref<UIBase> CreatManagerUIBase(std::string_view className);
    void openUI(Ref<UIBase> page, Opened callback);

    /// Makes a part for a page, on the origin of the parent if there is one. The manager doesn't keep it. Logs an error
    /// and returns null when there is no template.
    template <std::derived_from<UIBase> T>
    Ref<T> OnCreatUI(AnyNode parent = {}) {
        return static_cast<T*>(OnCreatUI(NameOf<T>(), parent).Get());
    }
    Ref<UIBase> OnCreatUI(std::string_view comName, AnyNode parent = {});

    /// Raises or drops the mask of Page_NetMask. One call drops it, however often it was raised.
    void NetWorkMaskUI(bool isShow);

    // --- Closing. Closing a page that is not open does nothing -------------------------------------------------------

    template <std::derived_from<UIBase> T>
    void closeUIInRoot() {
        closeUIInRoot(NameOf<T>());
    }
    void closeUIInRoot(std::string_view className);
    void removeUI(std::string_view className) { closeUIInRoot(className); }
    /// Closes the page unless it is covered.
    template <std::derived_from<UIBase> T>
    void TryCloseUIInRoot() {
        if (checkTargetUIActive<T>()) closeUIInRoot<T>();
    }
    /// Closes the page with this id.
    void closeUI(std::int64_t hash_key);

    /// These three close many pages, and uncover none in between. The tutorial goes first, the rest follow in the order
    /// of their opening.
    void closeAllUI();
    void closeAllUIByUIType(eUIType layer);
    /// Destroys the cached pages that don't survive a switch of scenes, and then closes the open ones. After closeAllUI
    /// none of them is left.
    void removeAllUI();
    /// Closes the popups one by one, the newest first.
    void CloseAllSuperPositionUI();

    // --- Questions ---------------------------------------------------------------------------------------------------

    /// Returns the page, also while it is covered, and null when it is not open.
    template <std::derived_from<UIBase> T>
    Ref<T> GetUI() const {
        const auto* context = GetContextByName(NameOf<T>());
        return context ? static_cast<T*>(context->page.Get()) : nullptr;
    }
    /// Returns whether the page will be open and not covered once all requests so far are carried out.
    template <std::derived_from<UIBase> T>
    bool checkTargetUIActive() const {
        return checkTargetUIActive(NameOf<T>());
    }
    bool checkTargetUIActive(std::string_view className) const;
    /// Returns the topmost popup, else the topmost full-screen page, else null.
    Ref<UIBase> GetTopUI() const;
    /// Returns null when the page is not open. The pointer is valid until the next request.
    const UIContext* GetContextByName(std::string_view name) const;
    /// Counts the full-screen pages and popups that were asked for, also those that still wait to open.
    std::int64_t WindowsOpened() const { return windowsOpened_; }

    // --- Effects -----------------------------------------------------------------------------------------------------

    /// Draws the renderers below `particle` so many steps of 10 above the canvas of `root`, in the order that they have
    /// among themselves. A `layer` from -9 to -1 puts them below it; or below `parent`, which is lifted for that.
    static void setParticleOrder(int layer, AnyNode parent, AnyNode root, AnyNode particle);

    // --- Templates ---------------------------------------------------------------------------------------------------

    /// Returns the bundle that the resource table names for a template, under "uiprefab/" or "commonui/". Otherwise it
    /// is "Resource", which holds the layouts that lie directly in content/layouts/.
    static std::string GetBundleName(std::string_view assetName);
    /// Hangs a new instance below the parent, or the root. Logs an error when there is no instance.
    Ref<Node> InstantiateUI(Ref<Node> instance, Ref<Node> parent = {});

private:
    using Context = std::shared_ptr<UIContext>;
    struct UIActionData {
        /// What the action makes of the page.
        eUIState leadsTo;
        Context context;
    };

    template <class T>
    static const std::string& NameOf() {
        return ComponentType::Of<T>().Name();
    }
    Context Find(std::int64_t key) const;

    /// Gives the page the order above the top of its layer. Returns true when the others had to move down for that.
    bool PutOnTop(const Context& context);
    /// Takes the page out of its layer and queues its close. With `uncover` it also queues the return of the page
    /// below.
    void QueueClose(const Context& context, bool uncover);
    void Queue(eUIState leadsTo, const Context& context);
    /// Carries out all that is queued. `isOpen` says whether pages that appear are announced.
    void DoAllUIAction(bool isOpen);
    void Carry(const UIActionData& action, bool isOpen);
    void Show(UIContext& context);
    /// Makes the page ask and fill itself, unless it is on its way out.
    void Update(const Ref<UIBase>& page);
    void Hide(UIBase& page);
    void SwitchCanvas(UIBase& page, bool on);

    Ref<Node> root_, canvasRoot_;
    Ref<Camera> camera_, effectCamera_;

    /// The pages in the order of their first opening. Each stays until its close has been carried out.
    std::vector<Context> contexts_;
    /// The pages of each layer, from bottom to top. Each leaves as soon as its close is asked for.
    std::map<eUIType, std::vector<Context>> layers_;
    std::deque<UIActionData> actions_;
    /// The queue waits while it is being carried out further up, and while a page is being made.
    int holds_ = 0;
    std::int64_t windowsOpened_ = 0;
    UICreateAndCache cache_;
};

} // namespace game
