/*
 * Checks the life of pages from creation to release: how they cover each other, in which order
 * their hooks run, and what ends along with them. The probe pages write each hook into the shared
 * Script, and a test compares that text word for word through Heard, which also empties it. With
 * On a test plants an action that runs inside a hook, for instance to open, close or throw at an
 * awkward moment. Notes that were not collected count in the next comparison, so tests call Heard
 * before the part that they measure.
 */
#include "FakeServer.h"
#include "RecordedPrompts.h"
#include "UITest.h"
#include "engine/ui/Canvas.h"
#include "framework/audio/GameAudioMgr.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

/// What the pages of a test have heard, and what they do on hearing it, once.
struct Script : Singleton<Script> {
    std::string heard;
    std::map<std::string, Action> on;

    static void Note(const std::string& what) {
        // The note is written before the action runs, so whatever the action causes stands after
        // it.
        Instance().heard += what + " ";
        // Taking the action out of the map before the call makes it run once, even if it throws or
        // leads to the same note again.
        if (const auto action = Instance().on.extract(what)) action.mapped()();
    }
};

/// Tells of its hooks with the last letter of its name: "+A" is an OnOpenUI, "-A" an OnCloseUI.
template <eUIType kLayer>
class Probe : public UIBase {
public:
    int freshCanvases = 0;
    View<Node> Btn{this, "Btn"};

    void OnCreate() override { Note("new"); }
    void SetDefaultParam() override { SetUIType(kLayer); }
    void FreshCanvas() override { ++freshCanvases; }
    // The base goes first, so an action planted on "+A" or "-A" finds its part already done.
    void OnOpenUI() override { UIBase::OnOpenUI(), Note("+"); }
    void OnCloseUI() override { UIBase::OnCloseUI(), Note("-"); }
    void OnRelease() override { UIBase::OnRelease(), Note("end"); }

private:
    // Only the last letter tells the pages apart, so each probe needs its own.
    void Note(const char* what) const { Script::Note(what + std::string(1, Type().Name().back())); }
};

class Page_A final : public Probe<eUIType::StackUI> {};
class Page_B final : public Probe<eUIType::StackUI> {};
class Page_C final : public Probe<eUIType::StackUI> {};
class Page_P final : public Probe<eUIType::SuperPositionUI> {};
class Page_Q final : public Probe<eUIType::SuperPositionUI> {};
class Page_M final : public Probe<eUIType::MaskUI> {};
class Page_W final : public Probe<eUIType::StackUI> {};
class Com_X final : public Probe<eUIType::None> {};
// It has no template in any test, so opening it has to fail.
class Page_Undrawn final : public UIBase {};
/// Asks and fills itself.
class Page_F final : public Probe<eUIType::StackUI> {
    void BeginVisit() override { Script::Note("visit"); }
    // FillAfter fills the page now and again at each "change". It comes after the probe's own
    // hook, which is why "+F" stands before "fill".
    void OnOpenUI() override { Probe::OnOpenUI(), FillAfter({"change"}); }
    void AskServer() override { Script::Note("ask"); }
    void Fill() override { Script::Note("fill"); }
};
ENGINE_COMPONENT(Page_F);
ENGINE_COMPONENT(Page_A);
ENGINE_COMPONENT(Page_B);
ENGINE_COMPONENT(Page_C);
ENGINE_COMPONENT(Page_P);
ENGINE_COMPONENT(Page_Q);
ENGINE_COMPONENT(Page_M);
ENGINE_COMPONENT(Page_W);
ENGINE_COMPONENT(Com_X);

constexpr std::string_view kButton =
    R"([{"name": "Btn", "rect": {"delta": [200, 100]}, "components": [{"type": "Image", "sprite": "white"}]}])";

class PagesTest : public UITest {
protected:
    // Page_F, Page_W and Com_X are left out here, and the tests that use them add their templates
    // first.
    PagesTest() {
        AddTemplate<Page_A>(kButton), AddTemplate<Page_B>(), AddTemplate<Page_C>();
        AddTemplate<Page_P>(kButton), AddTemplate<Page_Q>(), AddTemplate<Page_M>();
    }
    static std::string Heard() { return std::exchange(Script::Instance().heard, {}); }
    static void On(std::string what, Action action) { Script::Instance().on[what] = action; }
    static int OrderOf(Ref<UIBase> page) { return page->Owner().Get<Canvas>()->Order(); }

    void HearAnnouncements() {
        for (const auto event : {SharedEventMsg::MsgWindowShow, SharedEventMsg::MsgWindowHide})
            scope_.Listen(EventManagerEx::Instance(), event, [](const Event& e) {
                // Cutting the 9 letters of "MsgWindow" leaves "Show" or "Hide", and with the last
                // letter of the page this gives "ShowA".
                Script::Note(std::string(e.Name().substr(9)) + e.Data<Ref<UIBase>>()->Type().Name().back());
            });
    }
    void Hear(std::string_view event) {
        scope_.Listen(event, [event] { Script::Note(std::string(event)); });
    }

    Scope scope_;
};

TEST_F(PagesTest, FullScreenPagesCoverEachOtherAndComeBack) {
    HearAnnouncements();
    const auto a = Open<Page_A>([](auto&) { Script::Note("callback"); });
    EXPECT_EQ(Heard(), "newA callback +A ShowA ");
    EXPECT_TRUE(player_.WaitFor("Page_A/Btn"));
    const auto b = Open<Page_B>();
    const auto c = Open<Page_C>();
    // The new page is fully open before the old one hides, so there is no moment without a page.
    EXPECT_EQ(Heard(), "newB +B ShowB -A HideA newC +C ShowC -B HideB ");
    EXPECT_EQ(std::tuple(OrderOf(a), OrderOf(b), OrderOf(c)), std::tuple(2000, 2100, 2200));
    EXPECT_FALSE(player_.Sees("Page_A/Btn") || a->IsOpen() || a->Enabled() || IsOpen<Page_A>());
    EXPECT_EQ(a->CurrentUIState(), eUIState::Hide);

    pages_.TryCloseUIInRoot<Page_B>();
    EXPECT_EQ(Heard(), "");
    // B is hidden already, but closing it still runs its hooks and takes it out of the stack.
    // Closing C therefore uncovers A, which opens again without a new "ShowA".
    b->Close();
    EXPECT_EQ(Heard(), "-B HideB ");
    c->Close();
    EXPECT_EQ(Heard(), "+A -C HideC ");
    EXPECT_EQ(a->CurrentUIState(), eUIState::Show);
    EXPECT_TRUE(player_.WaitFor("Page_A/Btn"));
    EXPECT_EQ(a->freshCanvases, 1);

    // A closed page is kept: the same instance returns and there is no "newC".
    EXPECT_EQ(Open<Page_C>(), c);
    EXPECT_EQ(Heard(), "+C ShowC -A HideA ");
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PagesTest, TheTopIsTheNewestPopupElseTheNewestFullScreenPage) {
    HearAnnouncements();
    Open<Page_M>();
    EXPECT_EQ(Heard(), "newM +M ");
    // A mask counts neither as the top nor as a window to be announced.
    EXPECT_FALSE(pages_.GetTopUI());
    const Ref<UIBase> p = Open<Page_P>(), q = Open<Page_Q>(), a = Open<Page_A>();
    EXPECT_EQ(pages_.GetTopUI(), q);
    Heard();
    pages_.TryOpenUI<Page_P>();
    // TryOpenUI leaves an open page alone, while Open closes it and opens it again on top. After P
    // at 15000 and Q at 15100 it lands on 15200.
    Open<Page_P>();
    EXPECT_EQ(Heard(), "-P HideP +P ShowP ");
    EXPECT_EQ(pages_.GetTopUI(), p);
    EXPECT_EQ(OrderOf(p), 15200);
    pages_.CloseAllSuperPositionUI();
    // The popups close from the lowest to the highest, so Q goes before P, which was raised last.
    EXPECT_EQ(Heard(), "-Q HideQ -P HideP ");
    EXPECT_EQ(pages_.GetTopUI(), a);
}

TEST_F(PagesTest, PopupsThatAreOpenedInTurnStayBelowTheTutorial) {
    Ref<UIBase> below = Open<Page_Q>();
    for (int i = 0; i < 120; ++i) {
        const auto top = i % 2 ? Ref<UIBase>(Open<Page_Q>()) : Open<Page_P>();
        // With 100 more for each opening, 120 of them would climb from 15000 to 27000. The order
        // of the page below is therefore read anew after each opening, since the remaining popup
        // has to move down for the top to stay under 20000.
        ASSERT_EQ(OrderOf(top), OrderOf(below) + 100);
        ASSERT_LT(OrderOf(top), 20000);
        below = top;
    }
}

TEST_F(PagesTest, RequestsFromHooksWaitForTheirTurn) {
    HearAnnouncements();
    // The popup is created at once but opened only when A is finished, so "asked" and "ShowA" come
    // before "+P".
    On("+A", [&] { Open<Page_P>(), Script::Note("asked"); });
    Open<Page_A>();
    EXPECT_EQ(Heard(), "newA +A newP asked ShowA +P ShowP ");

    // This request is made while B is still being created, before B's own opening is in the queue,
    // so Q opens first.
    On("newB", [&] { Open<Page_Q>(), Script::Note("asked"); });
    Open<Page_B>();
    EXPECT_EQ(Heard(), "newB newQ asked +Q +B ShowB -A HideA ");

    On("+M", [&] {
        pages_.closeUIInRoot<Page_P>();
        // A page counts as closed from the moment of the request, although its hook "-P" runs only
        // after M is done.
        EXPECT_FALSE(IsOpen<Page_P>());
        Open<Page_P>([](auto&) { Script::Note("first"); });
        // The second request finds P open and so closes and opens it once more. Its callback is
        // not called.
        Open<Page_P>([](auto&) { Script::Note("second"); });
    });
    Open<Page_M>();
    EXPECT_EQ(Heard(), "newM +M -P HideP first +P ShowP -P HideP +P ShowP ");
    EXPECT_TRUE(IsOpen<Page_P>());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PagesTest, APageOnItsWayOutMayBeClosedAgain) {
    const auto a = Open<Page_A>();
    // The action runs in the middle of the first Close, so the second one meets a page that is
    // half closed and must pass without an error.
    On("-A", [a] { a->Close(); });
    a->Close();
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(PagesTest, AVisitGoesOnBelowAnotherPage) {
    AddTemplate<Page_F>();
    Open<Page_F>([](auto&) { Script::Note("callback"); });
    EXPECT_EQ(Heard(), "newF callback visit +F fill ");
    Open<Page_A>()->Close();
    // Coming back from under another page opens and fills F again but begins no new visit. Opening
    // it anew does, even while it is open.
    EXPECT_EQ(Heard(), "newA +A -F +F fill -A ");
    Open<Page_F>();
    EXPECT_EQ(Heard(), "-F visit +F fill ");
}

TEST_F(PagesTest, WhatAPageShowsFollowsItsEventsAndEachNewConnection) {
    const auto post = [](std::string_view event) { EventManager::Instance().PostNotification(event); };
    AddTemplate<Page_F>();
    const auto page = Open<Page_F>();
    EXPECT_EQ(Heard(), "newF visit +F fill ") << "there is no server to ask";
    FakeServer server;
    server.Connect();
    post("change");
    EXPECT_EQ(Heard(), "fill ");
    // A new connection makes the page ask first and then fill. Before the server was there it
    // filled without asking.
    post(kReconnected);
    EXPECT_EQ(Heard(), "ask fill ");

    Open<Page_A>();
    Heard();
    // A covered page hears nothing of the new connection. It fills again when it comes back.
    post(kReconnected);
    EXPECT_EQ(Heard(), "");
    // The page closes itself in the hook of its return, and then it must not be filled any more:
    // there is no "fill" after "+F".
    On("+F", [&] { page->Close(); });
    pages_.closeUIInRoot<Page_A>();
    EXPECT_EQ(Heard(), "+F -A -F ");
    // A fill that throws is logged and leaves the page open, as the next part needs it.
    On("fill", [&] { throw std::runtime_error("broken"); });
    Open<Page_F>();
    EXPECT_EQ(TakeLog(), "error: Exceptionbroken\n");
    // Closed while it is asking, the page must not go on to fill.
    On("ask", [&] { page->Close(); });
    Heard();
    post(kReconnected);
    EXPECT_EQ(Heard(), "ask -F ");
}

TEST_F(PagesTest, APageWaitsForAllRecordsOfANewConnection) {
    AddTemplate<Page_F>();
    Open<Page_F>();
    Heard();
    auto& login = LoginDataManager::Instance();
    login.SetEnterGame(true);
    // From here on the login counts as under way, and a "change" must not fill the page from
    // records that are only partly there. Once the server is left, the next event fills it again,
    // and only once.
    login.WatchLogin();
    EventManager::Instance().PostNotification("change");
    EXPECT_EQ(Heard(), "");
    login.LeaveServer();
    EventManager::Instance().PostNotification("change");
    EXPECT_EQ(Heard(), "fill ");
}

TEST_F(PagesTest, NothingThatThrowsStopsTheQueue) {
    HearAnnouncements();
    for (const char* where : {"newP", "+P", "ShowP", "-P", "HideP", "endP"}) {
        SCOPED_TRACE(where);
        // The action is used up by its throw, so each round breaks one hook and the other five
        // must still be heard in their usual order.
        On(where, [] { throw std::runtime_error("broken"); });
        const auto page = Open<Page_P>();
        EXPECT_TRUE(page->Enabled() && IsOpen<Page_P>());
        page->Close();
        EXPECT_FALSE(pages_.GetUI<Page_P>());
        // Releasing the page empties the reference and makes the next round start from a new
        // instance.
        pages_.removeAllUI();
        EXPECT_EQ(Heard(), "newP +P ShowP -P HideP endP ");
        EXPECT_FALSE(page);
        // Errors from creation and release are logged as they are, those from the hooks and
        // announcements in between with "Exception" in front. The keys of the first kind start
        // with a small letter.
        EXPECT_EQ(TakeLog(), std::islower(*where) ? "error: broken\n" : "error: Exceptionbroken\n");
    }
}

TEST_F(PagesTest, APageThatIsLockedMissingOrDestroyedLeavesTheManagerUsable) {
    const auto never = [](auto&) { FAIL(); };
    gateRefusesPage.Set([](std::string_view page) { return page == "Page_P"; });
    EXPECT_FALSE(Open<Page_P>(never));
    EXPECT_FALSE(Open<Page_Undrawn>(never));
    EXPECT_NE(TakeLog().find("faild to load prefab file "), std::string::npos);
    EXPECT_FALSE(pages_.OpenUI<Page_P>());
    // The false skips the gate, so a locked page can still be opened on purpose.
    EXPECT_TRUE(pages_.OpenUI<Page_P>({}, false));
    EXPECT_TRUE(IsOpen<Page_P>());

    // The page is destroyed inside its own opening. The caller gets nothing, the popup below is
    // the top again, and the next request builds a new instance.
    On("+Q", [&] { Destroy(AnyNode(pages_.GetUI<Page_Q>())); });
    EXPECT_FALSE(Open<Page_Q>());
    EXPECT_EQ(pages_.GetTopUI(), Ref<UIBase>(pages_.GetUI<Page_P>()));
    EXPECT_TRUE(Open<Page_Q>());
}

TEST_F(PagesTest, ASwitchOfScenesLeavesOnlyThosePagesThatSurviveIt) {
    const auto a = Open<Page_A>();
    Open<Page_B>();
    // The callback runs before the page opens and marks it as one that survives.
    const auto mask = Open<Page_M>([](auto& page) { page.isSwichSceneDestroy = false; });
    Heard();
    pages_.closeAllUI();
    pages_.removeAllUI();
    // Each page is closed, even A, which was hidden already, but the mask is not released. That is
    // why the same instance opens again afterwards.
    EXPECT_EQ(Heard(), "-A -B -M endA endB ");
    EXPECT_FALSE(a || pages_.GetTopUI());
    EXPECT_EQ(Open<Page_M>(), mask);
}

TEST_F(PagesTest, TheCacheKeepsOneInstanceOfAClass) {
    const auto first = Open<Page_P>();
    // This makes an instance besides the one in the cache. On closing, the cached one is kept and
    // the extra one is released at once, which gives the single "endP".
    const auto second = pages_.OnCreatUI<Page_P>();
    pages_.openUI(second, {});
    EXPECT_FALSE(IsOpen<Page_P>());
    first->Close();
    second->Close();
    EXPECT_EQ(Heard(), "newP +P newP +P -P -P endP ");
    EXPECT_TRUE(first && !second);
}

TEST_F(PagesTest, PartsAreReadyBeforeTheirPage) {
    AddTemplate<Page_W>(R"([{"name": "Part", "active": false, "components": [{"type": "Com_X"}]}])");
    AddTemplate<Com_X>();
    const auto page = Open<Page_W>();
    // The hooks of a part run before those of its page, even if its node is switched off, so the
    // page can use its parts in OnCreate.
    EXPECT_EQ(Heard(), "newX +X newW +W ");
    EXPECT_EQ(pages_.OnCreatUI<Com_X>(page)->Owner().Parent(), AnyNode(page));
    EXPECT_EQ(Heard(), "newX +X ");
}

TEST_F(PagesTest, APartThatWasNeverShownEndsItsScopesWithItsPage) {
    AddTemplate<Page_W>(R"([{"name": "Part", "active": false, "components": [{"type": "Com_X"}]}])");
    const auto page = Open<Page_W>();
    page->FindChild<Com_X>().front()->WhileAlive().AtEnd([] { Script::Note("over"); });
    page->Close();
    Heard();
    pages_.removeAllUI();
    // A part that was never active gets no "endX", yet its scope still ends when the page is
    // released.
    EXPECT_EQ(Heard(), "endW over ");
}

TEST_F(PagesTest, ANodeKeepsItsFirstTapUntilThatIsReleased) {
    // Notes the name of each sound that is asked for, which shows when a sound plays, and gives
    // back an empty bundle name.
    bundleOfSound.Set([](std::string_view name) { return Script::Note(std::string(name)), std::string(); });
    Hear(SharedEventMsg::MsgHidenDomritoryUI);
    const auto page = Open<Page_A>();
    // The handler releases its own tap while it is running, so it must stay valid until it
    // returns.
    page->Tap(page->Btn, [&] { Script::Note("first"), page->ReleaseClick(page->Btn); });
    // The node is taken, so neither this action nor its sound is ever heard. Only after
    // ReleaseClick does a new Tap on it count.
    page->Tap(page->Btn, {.soundName = "other"}, [] { Script::Note("second"); });
    Heard();
    player_.Down("Btn");
    player_.Wait(0.25);
    // The sound and the shrinking belong to the press, the action and the message to the release.
    EXPECT_EQ(Heard(), "ui_sound_effect_click ");
    EXPECT_FLOAT_EQ(page->Btn->LocalScale().x, 0.9f);
    player_.Up();
    player_.Wait(0.25);
    EXPECT_EQ(Heard(), "first MsgHidenDomritoryUI ");
    EXPECT_FLOAT_EQ(page->Btn->LocalScale().x, 1);

    player_.Down("Btn"), player_.Frames(), player_.Up(), player_.Frames();
    EXPECT_EQ(Heard(), "");
    page->Tap(page->Btn, kSilent, [] { Script::Note("third"); });
    player_.Tap("Btn");
    EXPECT_EQ(Heard(), "third MsgHidenDomritoryUI ");
}

Routine NoteLater() {
    co_await Seconds(1);
    Script::Note("routine");
}

TEST_F(PagesTest, WhatAPageStartsEndsWithItsScope) {
    const auto page = Open<Page_A>();
    Signal<int> signal;
    std::function<void(int)> lateLoad;
    const auto fill = [&](Scope& scope) {
        scope.Listen("event", [] { Script::Note("event"); });
        scope.Listen("event", [] { Script::Note("newer"); });
        scope.Listen(signal, [](int) { Script::Note("signal"); });
        // Guard wraps a callback that may come late, such as one for a finished load. Once the
        // scope has ended, calling it does nothing.
        lateLoad = scope.Guard([](int) { Script::Note("load"); });
        scope.After(0.2f, [] { Script::Note("after"); });
        scope.Every(0.7f, [] { Script::Note("every"); });
        scope.Own(Sequence().Interval(0.4f).OnComplete([] { Script::Note("tween"); }));
        scope.Own(page->StartRoutine(NoteLater()));
        scope.AtEnd([] { Script::Note("over"); });
    };
    const auto whatComes = [&] {
        Heard();
        EventManager::Instance().PostNotification("event"), signal(0), lateLoad(0), player_.Wait(1.5);
        return Heard();
    };
    // The listener added last is called first, hence "newer" before "event". The rest follows the
    // clock: 0.2 after, 0.4 tween, 0.7 every, 1.0 routine and 1.4 every again, all within the 1.5
    // seconds.
    const std::string all = "newer event signal load after tween every routine every ";

    fill(page->WhileOpen());
    Open<Page_B>();
    // Being covered is enough to end WhileOpen, and its scope ends before the page's own "-A".
    EXPECT_EQ(Heard(), "newA +A newB +B over -A ");
    EXPECT_EQ(whatComes(), "");
    pages_.closeUIInRoot<Page_B>();
    fill(page->WhileOpen());
    EXPECT_EQ(whatComes(), all);

    // WhileAlive lasts beyond Close and ends only when the page is released.
    fill(page->WhileAlive());
    page->Close();
    EXPECT_EQ(whatComes(), all);
    pages_.removeAllUI();
    EXPECT_EQ(Heard(), "endA over endB ");
    EXPECT_EQ(whatComes(), "");
}

TEST_F(PagesTest, AFadeWithoutDurationTellsNothing) {
    const auto page = Open<Page_A>();
    Heard();
    // Without a duration the target value is set at once and the callback is left out. Otherwise
    // the fade begins at its first value straight away.
    page->SetAlpha(1, 0.5f, 0, [] { Script::Note("at once"); });
    EXPECT_EQ(page->Owner().Get<FadeGroup>()->Alpha(), 0.5f);
    page->SetAlpha(0, 1, 0.3f, [] { Script::Note("faded"); });
    EXPECT_EQ(page->Owner().Get<FadeGroup>()->Alpha(), 0);
    player_.Wait(0.4);
    EXPECT_EQ(Heard(), "faded ");
}

TEST_F(PagesTest, TheOpeningOfATopBarCountsOnceAndEndsWithItsPage) {
    struct Bar final : TopBarBase {
        void OnClose() override { Script::Note("bar"); }
    };
    bool runs = true;
    tutorialRuns.Set([&] { return runs; });
    Hear(SharedEventMsg::Msg_UE_Begin), Hear(SharedEventMsg::Msg_UE_End);
    const auto page = Open<Page_A>();
    // Setting the bar as mComTopUI ties it to the page, so that closing the page also ends the
    // bar's opening and calls its OnClose.
    const auto bar = page->mComTopUI = page->Btn->Add<Bar>();
    Heard();
    // The second start is not counted, so a single end is enough to finish the opening.
    bar->UIAnimPlayStart(), bar->UIAnimPlayStart(), bar->UIAnimPlayEnd();
    EXPECT_EQ(Heard(), "Msg_UE_Begin Msg_UE_End ");
    bar->UIAnimPlayStart();
    // The end is announced even though the tutorial has stopped meanwhile, because its beginning
    // was. A later UIAnimPlayEnd finds nothing left to end.
    runs = false;
    page->Close();
    bar->UIAnimPlayEnd();
    EXPECT_EQ(Heard(), "Msg_UE_Begin Msg_UE_End bar -A ");

    UIBase::UEStart();
    runs = true;
    UIBase::UEEnd();
    // The start was not counted as no tutorial ran, but the end was, which gives -1. The next
    // start brings the shared count only to 0 and so announces nothing.
    EXPECT_EQ(UIBase::CurUICount(), -1);
    UIBase::UEStart();
    EXPECT_EQ(Heard(), "");
}

TEST_F(PagesTest, TypedTextsAreRefusedByTheFirstRuleThatTheyBreak) {
    const RecordedPrompts prompts;
    // A name may hold letters, digits and Chinese characters but no blank, line break or accent,
    // and it may not be empty even where that is allowed. Other texts may hold blanks, as "
    // Wren   7" shows. A refused word is found in capitals too, and also behind a run of blanks,
    // which has its own message.
    const struct {
        const char* text;
        bool isName, allowEmpty;
        const char* key;
    } cases[]{
        {"", false, false, "ui_base_checkStrIsNullOrEmpty"},
        {"", true, true, "ui_base_input_incorrect"},
        {"", false, true, nullptr},
        {"Wren7一龥", true, false, nullptr},
        {"Wren 7", true, false, "ui_base_input_incorrect"},
        {"Wren\n", true, false, "ui_base_input_incorrect"},
        {"Wrén", true, false, "ui_base_input_incorrect"},
        {"    Wren   7", false, false, nullptr},
        {"an    idiot", false, false, "ui_base_input_Space"},
        {"anIDIOT", false, false, "ui_base_input_incorrect"},
    };
    for (const auto& [text, isName, allowEmpty, key] : cases) {
        const size_t before = prompts.toasts.size();
        // True means refused. Each refusal shows exactly one message, so a text that breaks
        // several rules reports the first alone.
        EXPECT_EQ(UIBase::CheckIncorrect(text, isName, allowEmpty), key != nullptr) << text;
        ASSERT_EQ(prompts.toasts.size(), before + (key != nullptr)) << text;
        if (!key) continue;
        EXPECT_EQ(prompts.toasts.back(), LocalizationManager::GetLocalString(key)) << text;
    }
    // A Chinese character counts double: 1 + 1 + 2.
    EXPECT_EQ(UIBase::CalculateStringChar("ab一"), 4);
    EXPECT_EQ(TakeLog(), "");
}

} // namespace
} // namespace game
