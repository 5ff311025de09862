/*
 * Drives a scroll view by finger, wheel, code and bar and checks where its content ends up. The
 * content hangs from the top of the frame, so its anchored y is the distance scrolled, from 0 to
 * 1800 - 600 = 1200, while the position that is told runs the other way, from 1 at the top to 0 at
 * the end. The view follows and tells changes with the frames, which is why frames pass between an
 * act and its check. The player's moves are in pixels, distances in units.
 */
#include "engine/draw/Screen.h"
#include "engine/ui/ContentFitter.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/PageTest.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"

namespace engine {
namespace {

/// A list of 1,800 units in a frame of 600. One pixel is two units.
class ScrollViewTest : public PageTest {
protected:
    void SetUp() override {
        content_->SetAnchors({0, 1}, {1, 1});
        content_->SetPivot({0.5f, 1});
        content_->SetSizeDelta({0, 1800});
        view_ = frame_->Add<ScrollView>();
        view_->SetContent(content_);
        // A frame passes before the handler is added, so what the setting up changes isn't noted.
        player_.Frames();
        view_->changed.Add([this](Vec2 position) { told_ += fmt::format("{:.2f} ", position.y); });
    }

    float Scrolled() const { return content_->AnchoredPosition().y; }
    void ScrollTo(float y) { content_->SetAnchoredPosition({0, y}); }

    Ref<Node> frame_ = Make("list", {400, 600}), content_ = Node::Create("content", frame_);
    Ref<ScrollView> view_;
};

TEST_F(ScrollViewTest, ContentFollowsTheFinger) {
    player_.Down("list");
    player_.Frames();
    // The first 27 pixels are not made up for when the drag begins. Later, 100 pixels lead from
    // 1100 to 1300, and of the 100 units beyond 1200 half is shown: 1250. The last move leads to
    // 1200 - 1400 = -200 and shows -100.
    const struct {
        Vec2 way;
        float scrolled;
    } cases[] = {
        {{0, 27}, 0},                                          // not yet a drag
        {{10, 50}, 100},  {{5, 500}, 1100},                    // only along the list
        {{0, 100}, 1250}, {{0, -50}, 1200}, {{0, -700}, -100}, // half the way beyond both ends
    };
    for (const auto& [way, scrolled] : cases) {
        player_.MoveBy(way);
        player_.Frames();
        EXPECT_NEAR(Scrolled(), scrolled, 0.01f);
    }
    EXPECT_EQ(content_->AnchoredPosition().x, 0);
    player_.Wait(0.2);
    EXPECT_NEAR(Scrolled(), -100, 0.01f); // as long as it is held
    player_.Up();
    player_.Wait(0.1);
    EXPECT_LT(Scrolled(), -30);
    EXPECT_GT(Scrolled(), -40);
    player_.Wait(1);
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
}

TEST_F(ScrollViewTest, TheWheelMovesWhatIsUnderTheMouseAsFarAsItsEnds) {
    const Vec2 middle = Screen::Get().Size() / 2;
    // One notch moves 160 units, and unlike a drag the wheel stops right at 0 and 1200.
    for (const auto& [notches, scrolled] : {std::pair{-2.f, 320.f}, {1.f, 160.f}, {-50.f, 1200.f}, {50.f, 0.f}}) {
        TurnWheel(middle, notches);
        EXPECT_NEAR(Scrolled(), scrolled, 0.01f);
    }
    TurnWheel({1, 1}, -1);
    EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollViewTest, CodeMayPlaceTheContentDuringADrag) {
    player_.Down("list");
    player_.Frames();
    player_.MoveBy({0, 40});
    player_.Frames();
    ScrollTo(700);
    player_.Frames();
    player_.MoveBy({0, 10});
    player_.Frames();
    // The drag goes on from where the code put the content: 700 + 2 * 10.
    EXPECT_NEAR(Scrolled(), 720, 0.01f);
    player_.Wait(0.2);
    player_.Up();
    player_.Wait(0.5);
    EXPECT_NEAR(Scrolled(), 720, 0.01f); // the jump gave it no speed
}

TEST_F(ScrollViewTest, LetGoItCoastsAtAnyFrameRate) {
    float ends[2];
    for (const double frame : {1 / 60.0, 1 / 15.0}) {
        ScrollTo(0);
        view_->SetVelocity({0, 2000});
        for (double time = 0; time < 4; time += frame) engine_.Step(frame);
        ends[frame > 0.05] = Scrolled();
    }
    // The speed halves every quarter of a second, which adds up to 2000 * 0.25 / ln 2, about 721
    // units, whatever the frame length. That is short of the end at 1200, so the end plays no
    // part.
    EXPECT_NEAR(ends[0], 2000 * 0.25f / std::log(2.f), 1);
    EXPECT_NEAR(ends[1], ends[0], 1);

    ScrollTo(0);
    player_.Drag("list", {0, 100}, 0.1);
    const float before = Scrolled();
    player_.Wait(0.1);
    EXPECT_GT(Scrolled(), before + 50);
    player_.Down("list"); // a finger stops it
    player_.Frames();
    const float stopped = Scrolled();
    player_.Wait(0.2);
    EXPECT_EQ(Scrolled(), stopped);
    player_.Up();

    ScrollTo(1100); // towards the end it runs a little too far and comes back
    view_->SetVelocity({0, 2000});
    float farthest = 0;
    // The overshoot is over before the time is up, so the farthest point is looked for frame by
    // frame.
    for (int i = 0; i < 90; ++i) {
        player_.Frames();
        farthest = std::max(farthest, Scrolled());
    }
    EXPECT_GT(farthest, 1210);
    EXPECT_LT(farthest, 1300);
    EXPECT_NEAR(Scrolled(), 1200, 0.01f);
    EXPECT_EQ(view_->Velocity(), Vec2{});
}

TEST_F(ScrollViewTest, ItComesBackFromBeyondItsEnds) {
    // The far end is the length less 600, but not below 0: 900 leaves 300, and 200 or 0 leave no
    // way to go.
    const struct {
        float length, at, end;
    } cases[] = {
        {1800, -300, 0}, {1800, 1500, 1200}, {1800, 77, 77}, {900, 1200, 300}, // the list has become shorter
        {200, 120, 0},   {0, 50, 0},                                           // it hangs by its pivot
    };
    for (const auto& [length, at, end] : cases) {
        content_->SetSizeDelta({0, length});
        ScrollTo(at);
        player_.Wait(1.5);
        EXPECT_NEAR(Scrolled(), end, 0.01f) << length << " at " << at;
    }
}

TEST_F(ScrollViewTest, ContentThatIsStillToBeLaidOutStaysWhereItWasPut) {
    // While the height is still 0, a place of 700 lies beyond the end. The view has to wait for
    // the rows, 20 * 90 = 1800, or it would pull the content back.
    page_->SetActive(false);
    content_->SetSizeDelta({0, 0});
    content_->Add<VerticalGroup>();
    content_->Add<ContentFitter>()->SetFitsWidth(false);
    for (int i = 0; i < 20; ++i) Node::Create("row", content_)->SetSize({400, 90});
    ScrollTo(700);
    page_->SetActive(true);
    player_.Frames(20);
    EXPECT_EQ(content_->Height(), 1800);
    EXPECT_EQ(Scrolled(), 700);
}

TEST_F(ScrollViewTest, PositionsRunFromEndToEnd) {
    view_->SetHorizontal(true);
    content_->SetAnchors({0, 1}, {0, 1});
    content_->SetPivot({0, 1});
    content_->SetSizeDelta({1400, 1800});
    // The ways are 1400 - 400 = 1000 across and 1800 - 600 = 1200 down. y counts from the bottom,
    // so 0.75 is a quarter of the way, 300, and values outside 0..1 are not clamped.
    const struct {
        Vec2 position, place;
    } cases[] = {
        {{0, 1}, {0, 0}}, {{1, 0}, {-1000, 1200}}, {{0.25f, 0.75f}, {-250, 300}}, {{-0.1f, 1.1f}, {100, -120}}};
    for (const auto& [position, place] : cases) {
        view_->SetPosition(position);
        EXPECT_EQ(content_->AnchoredPosition(), place);
        EXPECT_NEAR(view_->Position().x, position.x, 1e-6f);
        EXPECT_NEAR(view_->Position().y, position.y, 1e-6f);
    }
    content_->SetSizeDelta({400, 600}); // all fits
    ScrollTo(0);
    EXPECT_EQ(view_->Position(), Vec2{});
}

TEST_F(ScrollViewTest, ChangesAreToldOncePerFrameWhoeverMadeThem) {
    // 300 of 1200 scrolled gives 0.75. The shorter content leaves a way of 600, so 0.50, and the
    // higher frame one of 500, so 0.40. While disabled the view is silent; it tells the missed
    // change once it is enabled.
    const struct {
        std::function<void()> change;
        std::string_view told;
    } cases[] = {
        {[] {}, ""},
        {[&] { ScrollTo(100), ScrollTo(300); }, "0.75 "},
        {[&] { content_->SetSizeDelta({0, 1200}); }, "0.50 "},
        {[&] { frame_->SetHeight(700); }, "0.40 "},
        {[&] { frame_->SetLocalPosition({5, 5}); }, ""},
        {[&] {
             view_->SetEnabled(false);
             ScrollTo(0);
         },
         ""},
        {[&] { view_->SetEnabled(true); }, "1.00 "},
    };
    for (const auto& [change, told] : cases) {
        change();
        EXPECT_EQ(Told(), "");
        player_.Frames();
        EXPECT_EQ(Told(), told);
    }
}

TEST_F(ScrollViewTest, WhatHandlersChangeIsToldInTheNextFrame) {
    // At 900 the handler writes the same place again, and without a change the telling ends.
    const Token token = view_->changed.Add([this](Vec2) { ScrollTo(std::min(Scrolled() + 300, 900.f)); });
    ScrollTo(300);
    for (const char* told : {"0.75 ", "0.50 ", "0.25 ", ""}) {
        player_.Frames();
        EXPECT_EQ(Told(), told);
    }
    view_->changed.Remove(token);
    view_->changed.Add([this](Vec2) { Destroy(page_); });
    ScrollTo(0);
    player_.Frames(2);
    EXPECT_FALSE(view_);
}

TEST_F(ScrollViewTest, DragsMayComeFromAnyone) {
    const auto event = std::make_shared<PointerEvent>(), other = std::make_shared<PointerEvent>();
    // Hands the event to the view directly, without player or frames; 50 pixels make 100 units.
    const auto drag = [&](float pixels) {
        event->position.y += pixels;
        view_->Drag(event);
        return std::lround(Scrolled());
    };
    EXPECT_EQ(drag(50), 0); // nothing has begun
    view_->BeginDrag(event);
    EXPECT_EQ(drag(50), 100);
    view_->Drag(other); // of another finger
    view_->EndDrag(other);
    EXPECT_EQ(drag(50), 200);
    view_->EndDrag(event); // the finger left the row, but goes on
    EXPECT_EQ(drag(50), 200);
    view_->BeginDrag(event);
    EXPECT_EQ(drag(50), 300);
    view_->SetEnabled(false);
    EXPECT_EQ(drag(50), 300);
    view_->SetEnabled(true);

    // A row that was destroyed under the finger can't tell the end.
    auto lost = std::make_shared<PointerEvent>();
    view_->BeginDrag(lost);
    ScrollTo(-100);
    player_.Wait(1);
    EXPECT_EQ(Scrolled(), -100);
    // While the event lives, the drag counts as held and the content stays at -100. With its last
    // owner gone the view lets go.
    lost.reset();
    player_.Wait(1);
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
}

/// A row that takes taps, hands its drags on to the list, and ends them when the finger leaves it.
class Row final : public Component, public PointerHandler {
public:
    bool Handles(PointerKind) const override { return true; }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override {
        const auto view = Owner().GetInParents<ScrollView>();
        if (kind == PointerKind::BeginDrag) view->BeginDrag(event);
        if (kind == PointerKind::Drag) view->Drag(event);
        // A fast finger leaves the row before the content has caught up, so Exit can end a drag
        // that is still going on, and the list has to follow all the same.
        if (kind == PointerKind::EndDrag || kind == PointerKind::Exit) view->EndDrag(event);
    }
};

TEST_F(ScrollViewTest, RowsHandTheirDragsOnHoweverFastTheFingerIs) {
    frame_->Add<RectMask>();
    for (int i = 0; i < 18; ++i) {
        const auto row = Node::Create(std::to_string(i), content_);
        row->SetAnchors({0, 1}, {1, 1});
        row->SetPivot({0.5f, 1});
        row->SetSizeDelta({0, 90});
        row->SetAnchoredPosition({0, -100.f * static_cast<float>(i)});
        row->Add<Image>();
        row->Add<Row>();
    }
    // 140 pixels, or 280 units, below the middle: just inside the frame, with room for the way up.
    const Vec2 low{1171 / 2.f, 270 - 140};
    for (const float pixelsPerFrame : {2.f, 9.f, 40.f, 110.f})
        for (float start = 0; start < 50; start += 7) {
            // Rows lie 100 units, or 50 pixels, apart, so the starts spread over one row and the
            // gap of 10 units beside it.
            ScrollTo(0);
            player_.Down(low + Vec2{0, start});
            player_.Frames();
            for (float way = 0; way < 220; way += pixelsPerFrame) {
                player_.MoveBy({0, pixelsPerFrame});
                player_.Frames();
            }
            // Up to 27 pixels may go by before the drag begins; the rest counts two units each.
            EXPECT_GE(Scrolled(), 2 * (220 - 27)) << pixelsPerFrame << " from " << start;
            player_.Up();
            player_.Frames();
            view_->Stop();
        }
}

TEST_F(ScrollViewTest, BarsAndContentMoveEachOther) {
    const auto bar = Node::Create("bar", page_)->Add<ScrollBar>();
    std::string told;
    bar->changed.Add([&](float value) { told += fmt::format("{:.2f} ", value); });
    view_->SetVerticalBar(bar);
    EXPECT_NEAR(bar->Size(), 1 / 3.f, 1e-6f);
    EXPECT_EQ(bar->Value(), 1);
    ScrollTo(300);
    player_.Frames(3);
    EXPECT_EQ(bar->Value(), 0.75f);
    bar->SetValue(0.1f);
    player_.Frames(3);
    EXPECT_NEAR(Scrolled(), 1080, 0.01f);
    // The three frames after each step would show an echo between bar and view, but each value
    // appears just once.
    EXPECT_EQ(std::exchange(told, {}), "1.00 0.75 0.10 ");
    EXPECT_EQ(Told(), "0.75 0.10 ");

    ScrollTo(1300); // beyond its ends the bar has no more to show
    player_.Wait(1);
    EXPECT_EQ(told, "0.00 ");
    EXPECT_NEAR(Scrolled(), 1200, 0.01f);

    told.clear();
    for (int i = 1; i <= 200; ++i) { // rounding makes no changes of its own
        // Dividing by 203 gives values that a float can't hold exactly, so the count of 200 only
        // comes out if the way to the content and back adds no change.
        bar->SetValue(static_cast<float>(i) / 203);
        player_.Frames(3);
    }
    EXPECT_EQ(std::ranges::count(told, ' '), 200);

    view_->SetVerticalBar({});
    const float before = Scrolled();
    bar->SetValue(0);
    player_.Frames();
    EXPECT_EQ(Scrolled(), before);
}

} // namespace
} // namespace engine
