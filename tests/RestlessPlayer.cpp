/*
 * Plays the client with random touches until something breaks. Each step picks the least used
 * control that can be touched, then taps, holds, drags or types, lets the surroundings settle, and
 * fails if they report findings. The counts of use in `uses_` steer later choices, and one seeded
 * source of chance drives them all, so the seed in the trail tells which run it was. A failure
 * carries the last moves with it.
 */
#include "RestlessPlayer.h"

#include <sanitizer/common_interface_defs.h>

#include "PageWatch.h"
#include "engine/draw/Screen.h"
#include "engine/input/HitArea.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"

namespace game {
namespace {

constexpr size_t kMovesRemembered = 25;
/// After so many moves among the same pages it waits for them to go by themselves, as a fight does in these seconds.
constexpr int kMostMovesOnAScreen = 250;
constexpr double kLongestFight = 300;
/// What it adds to the uses of a control when it has closed a page, and when it has closed all of them.
constexpr int kCostOfLeaving = 2, kCostOfLeavingAll = 6;

// The long number exceeds 64 bits, the tags don't match, and the braces and percent sign look like
// format placeholders.
constexpr const char* kThingsToType[] = {
    "Ann",
    "7",
    "0",
    "-1",
    "99999999999999999999",
    " ",
    "<size=200>x</b>",
    "{0} {1} %s",
    "灯火之岛",
    "A very long line that goes on and on, far beyond the room that anybody would have left for it on a page"};

// The sanitizer's callback is a plain function without captures, so it reaches the player through
// this pointer. That allows for one player at a time.
const RestlessPlayer* playing = nullptr;

void CallAtSanitizerReport([[maybe_unused]] void (*callback)()) {
#ifdef SANITIZED
    __sanitizer_set_death_callback(callback);
#endif
}

bool TakesDrags(const Node& node) {
    return std::ranges::any_of(node.GetAll<PointerHandler>(),
                               [](const auto& handler) { return handler->Handles(PointerKind::Drag); });
}

/// All that is shown and listens to fingers, be it covered.
std::vector<Ref<Node>> Listeners() {
    std::vector<Ref<Node>> nodes;
    for (const auto& root : RootNodes())
        root->Visit([&](Node& node) {
            // Returning false skips everything below a node, so the children of an inactive node
            // or a disabled canvas aren't offered either.
            const auto canvas = node.Get<Canvas>();
            if (!node.Active() || (canvas && !canvas->Enabled())) return false;
            if (sight::TakesTaps(node) || TakesDrags(node) || node.Get<HitArea>()) nodes.emplace_back(node);
            return true;
        });
    return nodes;
}

/// The full-screen pages and popups, the lowest first.
std::vector<std::string> WindowsShown() {
    std::vector<std::string> names;
    for (const auto& page : PageWatch::ShownPages())
        if (page->UIType() <= eUIType::SuperPositionUI) names.push_back(page->Type().Name());
    return names;
}

} // namespace

RestlessPlayer::RestlessPlayer(Driver& driver, int seed, Surroundings surroundings)
    : driver_(driver), seed_(seed), surroundings_(std::move(surroundings)), chance_(seed) {
    playing = this;
    CallAtSanitizerReport([] { fmt::print(stderr, "{}", playing->Trail()); });
}

RestlessPlayer::~RestlessPlayer() {
    // The callback goes first, since it would follow the pointer that is cleared next.
    CallAtSanitizerReport(nullptr);
    playing = nullptr;
}

void RestlessPlayer::Play(int moves) {
    const int width = Screen::Get().Width(), height = Screen::Get().Height();
    try {
        for (int move = 0; move < moves; ++move) Step();
        // Moves may have resized the window, so the size from before the first move is put back.
        Screen::Get().Resize(width, height);
        surroundings_.settle();
    } catch (const std::exception& error) {
        throw MoveFailed(fmt::format("{}\n{}", error.what(), Trail()));
    }
}

std::string RestlessPlayer::Trail() const {
    return fmt::format("The last moves of the restless player with SEED={}:\n{}\n", seed_, fmt::join(trail_, "\n"));
}

void RestlessPlayer::Step() {
    ++moves_;
    if (surroundings_.beforeMove) surroundings_.beforeMove();
    CheckProgress();

    // Some things, like the buildings of a scene, read the fingers themselves and can't be found by their handlers.
    const auto control = AwaitControl();
    const bool aimless = chance_.Int(0, 12) == 0;
    const auto before = PageWatch::ShownPages();
    aimless ? TouchAnywhere() : Use(control);
    if (chance_.Int(0, 15) == 0) ResizeWindow();
    surroundings_.settle();

    // A page that has been destroyed leaves an empty reference, whose type can't be asked for. It
    // counts as a closed window.
    const auto closed = [](const auto& page) { return !page || page->CurrentUIState() == eUIState::Close; };
    const auto closedWindow = [&](const auto& page) {
        return closed(page) && (!page || page->UIType() <= eUIType::SuperPositionUI);
    };
    if (std::ranges::any_of(before, closedWindow)) {
        movesOnThisScreen_ = 0;
        // A control that closes one of several pages on its first use ends at 1 + 2 = 3 uses, and
        // one that closes the last page at 1 + 6 = 7. The player thus tries the rest of a page
        // before it leaves.
        if (!aimless) uses_[control.key] += std::ranges::all_of(before, closed) ? kCostOfLeavingAll : kCostOfLeaving;
    }

    if (const auto findings = surroundings_.findings(); !findings.empty())
        Thing("The restless player").Fail("has found:\n" + findings);
}

std::optional<RestlessPlayer::Control> RestlessPlayer::Choose() {
    // The least used come first, with enough chance that no order repeats itself.
    std::multimap<float, Control> ranked;
    for (const auto& node : Listeners()) {
        auto key = node->Path();
        // An unused control ranks between 0.5 and 1.5, one used once between 1.5 and 4.5, and one
        // used twice between 2.5 and 7.5. The ranges overlap from the first use on, which varies
        // the order. Without the added half, all unused controls would tie at zero.
        const float rank = (static_cast<float>(uses_[key]) + 0.5f) * (1 + 2 * chance_.Float());
        ranked.emplace(rank, Control{node, std::move(key), {}});
    }
    std::string why;
    // Listeners may be covered, so the first in rank that has a point to touch wins.
    for (auto& [rank, control] : ranked)
        if (const auto point = sight::PointOf(*control.node, sight::Aim::Itself, why))
            return Control{control.node, control.key, *point};
    return {};
}

RestlessPlayer::Control RestlessPlayer::AwaitControl() {
    for (int seconds = 0; seconds < kLongestFight; ++seconds) {
        if (const auto control = Choose()) return *control;
        driver_.Wait(1);
        surroundings_.settle();
    }
    Thing("The screen").Fail("has nothing that takes a touch");
}

void RestlessPlayer::Use(const Control& control) {
    ++uses_[control.key];
    const int dice = chance_.Int(0, 10);
    // A control that takes only drags is always dragged, and one that takes both is dragged for 0
    // to 4, half of the time. One that takes neither, having just a hit area, is tapped.
    if (!sight::TakesTaps(*control.node) ? TakesDrags(*control.node) : TakesDrags(*control.node) && dice < 5) {
        Note("drags " + control.key);
        return Swipe(control.point);
    }
    Note((dice == 9 ? "holds " : "taps ") + control.key);
    Press(control.point, dice == 9 ? 1.2 : Driver::kFrame);
    if (Keyboard::Get().Focused()) return Write();
    if (dice != 8) return;
    Note("and at once again");
    // Nothing settles between the two taps, so the second meets whatever the first has opened
    // there.
    Press(control.point, Driver::kFrame);
}

void RestlessPlayer::TouchAnywhere() {
    const float x = chance_.Float(), y = chance_.Float();
    const Vec2 point = Vec2{x, y} * Screen::Get().Size();
    const bool swipes = chance_.Int(0, 2) == 0;
    Note(fmt::format("{} at {:.0f}, {:.0f}", swipes ? "drags" : "taps", point.x, point.y));
    swipes ? Swipe(point) : Press(point, Driver::kFrame);
}

void RestlessPlayer::ResizeWindow() {
    constexpr std::pair<int, int> kScreens[] = {{1171, 540}, {1560, 650}, {1280, 720}, {1024, 768}};
    const auto [width, height] = kScreens[chance_.Int(0, std::ssize(kScreens))];
    Note(fmt::format("makes the window {} by {}", width, height));
    Screen::Get().Resize(width, height);
    driver_.Frames();
}

void RestlessPlayer::Press(Vec2 point, double seconds) {
    driver_.Down(point);
    driver_.Wait(seconds);
    driver_.Up();
    driver_.Frames();
}

void RestlessPlayer::Swipe(Vec2 from) {
    constexpr int kSteps = 8;
    constexpr Vec2 kWays[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    const Vec2 direction = kWays[chance_.Int(0, 4)];
    // The way is a tenth to a half of the screen: 128 to 640 pixels sideways on a width of 1280,
    // in steps of 16 to 80.
    const Vec2 way = direction * Screen::Get().Size() * (0.1f + 0.4f * chance_.Float());
    driver_.Down(from);
    for (int step = 0; step < kSteps; ++step) {
        driver_.Frames();
        driver_.MoveBy(way / static_cast<float>(kSteps));
    }
    driver_.Frames();
    driver_.Up();
    driver_.Frames();
}

void RestlessPlayer::Write() {
    const char* const text = kThingsToType[chance_.Int(0, std::ssize(kThingsToType))];
    Note(fmt::format("types \"{}\"", text));
    if (const auto field = Keyboard::Get().Focused()->Owner().Get<InputField>()) field->SetText({});
    driver_.Type(text);
    // Use takes a focused field after a press as a call to type, so a focus left here would make
    // the next tap write again.
    Keyboard::Get().DropFocus();
}

void RestlessPlayer::CheckProgress() {
    const auto shown = WindowsShown();
    pagesSeen_.insert(shown.begin(), shown.end());
    // A changed list of windows starts the count anew. Step also resets it when a window has
    // closed, even if the same list is back by now.
    if (std::exchange(screen_, shown) != shown) movesOnThisScreen_ = 0;
    if (++movesOnThisScreen_ <= kMostMovesOnAScreen) return;
    for (int seconds = 0; seconds < kLongestFight; ++seconds) {
        driver_.Wait(1);
        if (WindowsShown() != shown) return surroundings_.settle();
    }
    Thing("The screen").Fail(fmt::format("leads nowhere in {} moves", kMostMovesOnAScreen));
}

void RestlessPlayer::Note(std::string move) {
    // Moves are noted before they are carried out, so after a crash the last line names the one
    // under way.
    if (trail_.size() == kMovesRemembered) trail_.pop_front();
    trail_.push_back(fmt::format("{:5} {}", moves_, move));
}

} // namespace game
