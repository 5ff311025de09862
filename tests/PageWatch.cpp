#include "PageWatch.h"

#include <cstdio>
#include <gtest/gtest.h>

#include "GameTest.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/testing/Flaws.h"
#include "engine/testing/Meant.h"
#include "engine/testing/Sight.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr double kSecondsBetweenLooks = 0.05;
/// A flaw has to last this long, since an animation may wait with its widgets beyond the edge or without pictures.
constexpr double kSecondsOfDoubt = 1.5;
/// A screen that never rests, like a fight, is inspected this often.
constexpr double kMostSecondsUninspected = 2;

/// A page that means every flaw is one that a test has made up.
bool IsMadeUp(const Ref<UIBase>& page) {
    return std::ranges::all_of(EnumNames(Flaw{}),
                               [&](const auto& flaw) { return Meant::Is(flaw.second, page->Owner()); });
}

std::vector<Ref<UIBase>> PagesToInspect() {
    auto pages = PageWatch::ShownPages();
    std::erase_if(pages, IsMadeUp);
    return pages;
}

/// Tells one state of a page from another: by the widgets that are shown, whatever they say and however many rows
/// there are.
size_t StateOf(const UIBase& page) {
    std::set<std::string> widgets;
    page.Owner().Visit([&](const Node& node) {
        if (node.Active()) widgets.insert(node.Name());
        return node.Active();
    });
    return std::hash<std::string>()(fmt::format("{}", fmt::join(widgets, "/")));
}

/// Makes the first of NAME.png, NAME-2.png and so on that isn't there. Several test programs may be at it at once.
std::string ClaimPictureFile(const files::Path& folder, const std::string& name) {
    for (int number = 1;; ++number) {
        const auto file = number == 1 ? name + ".png" : fmt::format("{}-{}.png", name, number);
        if (auto* made = std::fopen((folder / file).c_str(), "wx")) return std::fclose(made), file;
        if (errno != EEXIST) throw std::runtime_error("can't write " + (folder / file).string());
    }
}

/// A state keeps its file from run to run; the folder ".states" remembers which.
void SavePicture(const files::Path& folder, const UIBase& page) {
    static std::set<std::string> saved;
    const auto& name = page.Type().Name();
    const auto state = fmt::format("{}-{:x}", name, StateOf(page));
    if (!saved.insert(state).second) return;

    const auto note = folder / ".states" / state;
    std::filesystem::create_directories(note.parent_path());
    Renderer::Get().Draw();
    try {
        if (!files::Exists(note)) files::Write(note, ClaimPictureFile(folder, name));
        files::Write(folder / files::Read(note), Screen::Get().Picture().ToPng());
    } catch (const std::system_error& error) {
        // Another test program may be saving the same state just now.
        const bool taken = error.code() == std::errc::resource_unavailable_try_again ||
                           error.code() == std::errc::device_or_resource_busy;
        if (!taken) throw;
    }
}

} // namespace

PageWatch::PageWatch() : onFlaw([](const std::string& flaw) { ADD_FAILURE() << "A flaw of a page: " << flaw; }) {
    Engine::Get().During(Phase::FrameEnd, [this] { AfterFrame(); });
}

void PageWatch::Disturb() {
    stillness_.Disturb();
    inspected_ = false;
    lastInspection_ = Engine::Get().RealTime();
}

bool PageWatch::HasWork() { return !PagesToInspect().empty(); }

std::vector<Ref<UIBase>> PageWatch::ShownPages() {
    std::vector<Ref<UIBase>> pages;
    const auto root = UIManagerEx::Instance().UIRoot();
    if (!root) return pages;
    root->Visit([&](Node& node) {
        const auto page = node.Get<UIBase>();
        if (!page) return node.Active();
        const auto state = page->CurrentUIState();
        if (node.Active() && (state == eUIState::Open || state == eUIState::Show)) pages.push_back(page);
        return false;
    });
    std::ranges::stable_sort(pages, {}, [](const auto& page) { return page->UIOrder(); });
    return pages;
}

void PageWatch::AfterFrame() {
    const double now = Engine::Get().RealTime();
    if (now - lastLook_ < kSecondsBetweenLooks - kTimeRounding) return;
    lastLook_ = now;
    stillness_.Look();

    const bool atRest = stillness_.AtRest();
    if (!atRest) inspected_ = false;
    if (atRest ? Satisfied() : now - lastInspection_ < kMostSecondsUninspected) return;
    const bool first = !std::exchange(inspected_, true);
    if (!first && now - lastInspection_ < kSecondsOfDoubt / 5) return;
    lastInspection_ = now;
    Inspect();
    if (suspects_.empty()) TakePictures();
}

void PageWatch::Inspect() {
    const double now = Engine::Get().RealTime();
    std::map<std::string, double> suspects;
    for (const auto& page : PagesToInspect())
        for (const auto& flaw : sight::FlawsOf(page->Owner())) {
            if (reported_.contains(flaw)) continue;
            const double since = suspects_.contains(flaw) ? suspects_.at(flaw) : now;
            if (now - since < kSecondsOfDoubt) {
                suspects.emplace(flaw, since);
            } else {
                reported_.insert(flaw);
                onFlaw(flaw);
            }
        }
    suspects_ = std::move(suspects);
}

void PageWatch::TakePictures() {
    const auto folder = GameTest::PictureFolder();
    if (folder.empty()) return;
    auto pages = PagesToInspect();
    // A page may have nothing to show, such as the tips of small rewards between two of them.
    std::erase_if(pages, [](const auto& page) {
        return std::ranges::none_of(page->Owner().template GetBelow<Graphic>(Node::Which::Active),
                                    [](const auto& graphic) { return sight::Sees(graphic->Owner()); });
    });
    // The window on top, and whatever the layers above the windows show.
    const auto isWindow = [](const auto& page) { return page->UIType() <= eUIType::SuperPositionUI; };
    const auto top = std::ranges::find_if(pages.rbegin(), pages.rend(), isWindow);
    for (const auto& page : pages)
        if (!isWindow(page) || page == *top) SavePicture(folder, *page);
}

} // namespace game
