#pragma once
#include "WatchedTest.h"
#include "framework/assets/AssetLoadManager.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "ui/ConnectPages.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// WithPages::AddTemplate calls this, and tells what it does.
void AddTestTemplate(const std::string& name, std::string_view children);

/// A client that is ready for pages, as start-up leaves it: the sample game with its tables and layouts, and the root.
/// The log keeps warnings and worse, and the pages are Watched.
///
///     Open<Page_Mail>();
///     player_.Tap("Page_Mail/Img_Close");
///     EXPECT_FALSE(IsOpen<Page_Mail>());
template <class Fixture>
class WithPages : public Watched<Fixture> {
protected:
    using Fixture::InstallContent;

    template <class... Options>
    explicit WithPages(Options&&... options) : Watched<Fixture>(std::forward<Options>(options)...) {
        log::SetLowestLevel(log::Level::Warning);
        ConnectTables();
        ConnectPages();
        InstallContent();
        CsvDataManager::Instance().LoadAll();
        this->pages_.Init();
    }
    ~WithPages() override { log::SetLowestLevel(log::Level::Info); }

    /// Gives a template to a page or part that only the test knows, and so not the packer. Its class is registered with
    /// ENGINE_COMPONENT. Of all assets the children can name only the sprite "white". It is not checked for flaws.
    template <class T>
    static void AddTemplate(std::string_view children = "[]") {
        AddTestTemplate(ComponentType::Of<T>().Name(), children);
    }
};

/// Pages that talk to the local server stand on WithPages<ServerTest>.
class UITest : public WithPages<GameTest> {
protected:
    explicit UITest(const Engine::Options& options = {.draw = false}) : WithPages(options) {}
};

} // namespace game
