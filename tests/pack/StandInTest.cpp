#include "engine/Engine.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "engine/files/TestFolder.h"
#include "engine/input/EventSystem.h"
#include "engine/testing/Driver.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/View.h"
#include "pack/Packer.h"
#include "pack/StandIn.h"

namespace pack {
namespace {

using engine::Component;
using engine::Node;
using engine::View;

class Com_DonateItem : public Component {
public:
    View<engine::Image> Img_Icon{this, "Img_Icon"};
    View<engine::Text> Txt_Count{this, "Txt_Count"};
    View<Node> Tran_Add{this, "Tran_Add"};
};
ENGINE_COMPONENT(Com_DonateItem);

class Page_GuildDonate : public Component {
public:
    View<engine::Text> Txt_Title{this, "Txt_Title"}, Txt_Rest{this, "Txt_Rest"};
    // The same component twice, so its inner views have to be found under each of the two nodes.
    View<Com_DonateItem> GO_Item{this, "GO_Item"}, GO_Other{this, "GO_Other"};
    View<engine::ScrollView> List_Members{this, "List_Members"};
    View<engine::Slider> Slider_Count{this, "Slider_Count"};
    View<engine::Toggle> Toggle_Secret{this, "Toggle_Secret"};
    View<engine::InputField> Input_Greeting{this, "Input_Greeting"};
    View<engine::DropDown> Drop_Order{this, "Drop_Order"};
    View<Node> Tran_Close{this, "Tran_Close"}, Tran_Sure{this, "Panel/Tran_Sure"}, Tran_No{this, "Panel/Tran_No"};
};
ENGINE_COMPONENT(Page_GuildDonate);

/// More than has room on a page.
class Page_Crowded : public Component {
public:
    Page_Crowded() {
        for (const auto& name : Names()) buttons_.emplace_back(this, name.c_str());
    }

private:
    // Built once and kept for the whole run, so the pointers from c_str() stay valid for longer
    // than any page.
    static const std::vector<std::string>& Names() {
        static const std::vector<std::string> names = [] {
            std::vector<std::string> made;
            for (int i = 0; i < 80; ++i) made.push_back(fmt::format("Tran_Button{}", i));
            return made;
        }();
        return names;
    }
    // A deque leaves its elements in place as it grows, where a vector would move the views
    // already made.
    std::deque<View<Node>> buttons_;
};
ENGINE_COMPONENT(Page_Crowded);

TEST(StandIn, HasEveryWidgetInReach) {
    const engine::TestFolder folder;
    engine::Engine engine({.draw = false});
    const engine::log::Capture lines;
    // Run returns its problems as text, so an empty list means that packing succeeded.
    EXPECT_EQ(Packer(folder.Path() / "content", engine::files::Packaged()).Run(), std::vector<std::string>());
    Node::Create("Events")->Add<engine::EventSystem>();
    engine::Driver player;
    for (const auto* type :
         {&engine::ComponentType::Of<Page_GuildDonate>(), &engine::ComponentType::Of<Page_Crowded>()}) {
        const auto page = engine::Bundles::Get().Find("Resource")->Load<engine::Template>(type->Name())->Instantiate();
        player.Frames(3);
        // Takes the names from the type itself, so a view added to a page above is tested without
        // a change here.
        for (const auto& view : engine::DeclaredViews(*type)) {
            EXPECT_TRUE(player.Sees(view.name)) << view.name;
            EXPECT_NO_THROW(player.Tap(view.name)) << view.name;
        }
        // Removed before the next page comes, so that its widgets are neither found nor in the way
        // there.
        engine::Destroy(page);
    }
    EXPECT_EQ(lines.Text(), "");
}

TEST(StandIn, ItsWidgetsWork) {
    const engine::TestFolder folder;
    engine::Engine engine({.draw = false});
    EXPECT_EQ(Packer(folder.Path() / "content", engine::files::Packaged()).Run(), std::vector<std::string>());
    const auto node =
        engine::Bundles::Get().Find("Resource")->Load<engine::Template>("Page_GuildDonate")->Instantiate();
    const auto page = node->Get<Page_GuildDonate>();
    // Reaches through the nested component to one of its own views.
    EXPECT_TRUE(page->GO_Other->Txt_Count);
    EXPECT_TRUE(page->Tran_Sure);
    EXPECT_TRUE(page->List_Members->Content());
    EXPECT_TRUE(page->Slider_Count->Fill());
    EXPECT_TRUE(page->Toggle_Secret->Check());
    EXPECT_TRUE(page->Input_Greeting->Placeholder());
    EXPECT_EQ(page->Drop_Order->Label()->Owner().Name(), "Label"); // no second one over the caption
}

} // namespace
} // namespace pack
