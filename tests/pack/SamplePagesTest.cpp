// Three kinds of page as the kit means them to be written, and one with widgets of all kinds.
#include "FakeServer.h"
#include "ThemedPages.h"
#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/PriceTag.h"
#include "common/widgets/RewardStrip.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/objects/Util.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackManager.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Speech.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UnitPicture.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {
namespace {

using namespace Guards;

// --- A list with details ---------------------------------------------------------------------------------------------

struct Parcel {
    // Serves as the key of the row and of the selection, so two parcels in one list must not share
    // it.
    int id;
    std::string title, sender, text;
    // Without a value there is nothing to claim: the row shows a scroll and no dot, and the page
    // hides its claim button.
    std::optional<Resource> reward;
};

// One row of the parcel list. The page binds Refresh to fill it, and SelectItem switches the
// highlight alone, so a change of selection needs no new data.
class Com_Parcel final : public UIBase, public IListViewSelector {
public:
    // Sets every text, the dot and the picture on each call, with or without a reward, so a row
    // filled again for another parcel keeps nothing of the former one.
    void Refresh(const Parcel& parcel) {
        Txt_Name->SetText(parcel.title);
        Txt_Sender->SetText(parcel.sender);
        Util::SetActive(Img_Dot, parcel.reward.has_value());
        Util::SetSprite(Img_Item, "art/items.bundle", parcel.reward ? "gift_box" : "scroll");
    }
    void SelectItem(bool selected) override { Util::SetActive(Img_Selectbg, selected); }

private:
    View<Image> Img_Selectbg{this, "Img_Selectbg"}, Img_Item{this, "Img_Item"}, Img_Dot{this, "Img_Dot"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Sender{this, "Txt_Sender"};
};
ENGINE_COMPONENT(Com_Parcel);

// The names have to match those the views of Com_Parcel look up. A row is 144 high while the list
// gives it a cell of 152, which leaves 8 units between rows.
constexpr auto kParcelLayout = R"({"is": "ListRow", "size": [596, 144], "selected": "Img_Selectbg", "children": [
    {"is": "Icon", "name": "Img_Item", "left": 24},
    {"is": "Name", "name": "Txt_Name", "top": 24, "left": 144, "right": 48},
    {"is": "Caption", "name": "Txt_Sender", "bottom": 24, "left": 144, "right": 24},
    {"is": "RedPoint", "name": "Img_Dot", "top": 12, "right": 12}]})";

class Page_Parcels final : public UIBase {
public:
    // Has to be filled before OnOpenUI or followed by MailChangeUI, since the list is drawn from
    // it only in Refresh.
    std::vector<Parcel> parcels;
    std::vector<int> claimed;

private:
    void OnCreate() override {
        Tap(Img_Close, [this] { Close(); });
        // ShowSelected hides this button while no parcel is selected or the selected one has no
        // reward. That is what lets value() be called here and the reward be dereferenced in
        // Claim.
        Tap(Btn_Claim, [this] { Claim(list_.SelectedRecord().value()); });
        list_.Bind(&Com_Parcel::Refresh);
        // Selects first, because ShowSelected reads the parcel back from the list and would
        // otherwise show the one selected before.
        list_.OnTap([this](const Parcel& parcel) { list_.Select(parcel.id), ShowSelected(); });
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        WhileOpen(SharedEventMsg::MailChangeUI, [this] { Refresh(); });
        // Drops a selection left from an earlier opening. It comes before Refresh, which fills the
        // details from whatever is selected.
        list_.Select({});
        Refresh();
    }
    // Runs at each opening and whenever the mail changes. The details are filled again as well,
    // since the selected parcel may have changed or gone.
    void Refresh() {
        Txt_Count->SetText(fmt::format("{}/50", parcels.size()));
        list_.Show(parcels, &Parcel::id);
        ShowSelected();
    }
    // With nothing selected an empty Parcel stands in, so the same lines clear both texts, hand
    // the strip no reward and hide the button.
    void ShowSelected() {
        const Parcel parcel = list_.SelectedRecord().value_or(Parcel());
        Txt_ContentName->SetText(parcel.title);
        Txt_Content->SetText(parcel.text);
        rewards_.Show(parcel.reward);
        Util::SetActive(Btn_Claim, parcel.reward.has_value());
    }
    // Needs a parcel with a reward, as it is dereferenced unchecked. The stamina in it is looked
    // up apart from the rest because it has a limit of its own.
    void Claim(const Parcel& parcel) {
        const int stamina = parcel.reward->FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL);
        // Both checks must pass before the id is recorded. The second is not asked once the first
        // has refused, so a full bag gives one message and not two.
        if (RoomFor(parcel.reward) && RoomForStamina(stamina)) claimed.push_back(parcel.id);
    }

    View<Image> Img_Close{this, "Img_Close"};
    RowList<Com_Parcel, Parcel> list_{this, "Tran_List", {.cell = {596, 152}}};
    View<Text> Txt_ContentName{this, "Txt_ContentName"}, Txt_Count{this, "Txt_Count"}, Txt_Content{this, "Txt_Content"};
    RewardStrip rewards_{this, "Tran_Rewards"};
    View<Node> Btn_Claim{this, "Btn_Claim"};
};
ENGINE_COMPONENT(Page_Parcels);

// The list ends at 32 + 596 = 628, so the well and the rewards, both starting at 684, stand 56
// units to its right. The well stops 200 above the bottom to leave room for the rewards and the
// button.
constexpr auto kParcelsLayout =
    R"({"is": "Popup", "size": [1900, 1000], "key": "UI_LOGIN_NOTICES", "close": "Img_Close",
    "children": [
    {"is": "List", "name": "Tran_List", "top": 152, "left": 32, "size": [596, 740], "empty": "UI_CANCLE"},
    {"is": "Label", "name": "Txt_Count", "bottom": 32, "left": 48, "width": 200},
    {"is": "Well", "top": 152, "bottom": 200, "left": 684, "right": 32, "children": [
        {"is": "Heading", "name": "Txt_ContentName", "top": 24, "left": 32, "right": 32},
        {"is": "Divider", "top": 100, "left": 32, "right": 32},
        {"is": "ScrollText", "name": "Txt_Content", "margin": 32, "top": 124}]},
    {"is": "Rewards", "name": "Tran_Rewards", "bottom": 44, "left": 684, "right": 400},
    {"is": "GoldButton", "name": "Btn_Claim", "key": "UI_OK", "bottom": 56, "right": 32}]})";

// --- A form with checks ----------------------------------------------------------------------------------------------

class Page_BuyWhetstones final : public UIBase {
public:
    // Adds up the items of each purchase that passed its checks; the test reads it as the outcome.
    int bought = 0;

private:
    // kMost limits one purchase and is also the full length of the slider.
    static constexpr int kItem = 101, kUnitPrice = 20, kMost = 3;

    void OnCreate() override {
        Tap(Tran_Cancle, [this] { Close(); });
        Tap(Tran_Sure, [this] { Buy(); });
        // May ask for 0 when the count is 1. Choose turns that down, so the buttons need no check
        // of their own.
        Tap(Img_Less, [this] { Choose(count_ - 1); });
        Tap(Img_More, [this] { Choose(count_ + 1); });
        // Done once, as the item stays the same for every opening. Its own count is switched off
        // because the amount is chosen in the field below.
        UIManagerEx::Instance().OnCreatUI<Com_Item>(GO_Item)->Refresh({pb::RESOURCE_ITEM, kItem, 1}, {.count = false});
        Txt_Name->SetText(LocalizationManager::GetLocalString("ITEM_101"));
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        // Starts each opening at one item, whatever was chosen before, and so fills the field, the
        // slider and the price.
        Choose(1);
    }
    // The one place that changes count_, so the field, the slider and the price agree with it. A
    // refused count returns before anything is touched.
    void Choose(int count) {
        // A count below 1 is dropped silently, while one above kMost goes through Need with a
        // message key. At 3, a tap on plus asks for 4 and the count stays 3.
        if (count < 1 || !Need(count <= kMost, "UI_Resource_Not_Enough")) return;
        count_ = count;
        Inp_Count->SetText(std::to_string(count));
        // The cast comes before the division: in whole numbers 1 / 3 and 2 / 3 would both give 0.
        // Two items put the slider at about 0.67.
        Sli_Limit->SetValue(static_cast<float>(count) / kMost);
        price_.Show(pb::SPECIAL_DIAMOND, count * kUnitPrice);
    }
    // Charges by the price on the tag, so what is checked is what the player sees. If either check
    // fails, the page stays open with its count and nothing is bought.
    void Buy() {
        if (!Afford(price_.Price()) || !RoomFor(Resource().AddItem(kItem, count_))) return;
        bought += count_;
        Close();
    }

    View<Node> GO_Item{this, "GO_Item"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Slider> Sli_Limit{this, "Sli_Limit"};
    View<Image> Img_Less{this, "Img_Less"};
    View<InputField> Inp_Count{this, "Inp_Count"};
    View<Image> Img_More{this, "Img_More"};
    PriceTag price_{this, "Img_MoneyType", "Txt_MoneyNum"};
    View<Node> Tran_Sure{this, "Tran_Sure"}, Tran_Cancle{this, "Tran_Cancle"};
    // Stays within 1 and kMost, since Choose checks a count before storing it.
    int count_ = 1;
};
ENGINE_COMPONENT(Page_BuyWhetstones);

constexpr auto kBuyWhetstonesLayout = R"({"is": "Dialog", "key": "ITEM_101", "children": [
    {"is": "Slot", "name": "GO_Item"},
    {"is": "Name", "name": "Txt_Name", "align": "center"},
    {"is": "Slider", "name": "Sli_Limit", "width": 720},
    {"is": "Row", "height": 96, "align": "center", "children": [
        {"is": "IconButton", "name": "Img_Less", "glyph": "minus"},
        {"is": "Input", "name": "Inp_Count", "width": 240, "align": "center"},
        {"is": "IconButton", "name": "Img_More", "glyph": "plus"}]},
    {"is": "Price", "icon": "Img_MoneyType", "amount": "Txt_MoneyNum"},
    {"is": "Row", "height": 104, "gap": 48, "align": "center", "children": [
        {"is": "Button", "name": "Tran_Cancle", "key": "UI_CANCLE"},
        {"is": "GoldButton", "name": "Tran_Sure", "key": "UI_OK"}]}]})";

// --- A panel with tabs -----------------------------------------------------------------------------------------------

const Resource kPrize = *MiscUtil::ParseResource("2,1001,1;1,2,5000;1,3,60;3,101,4;3,102,2;3,103,1;3,5001,1;3,111,9");

// A row whose whole content is worked out from its index, so the page needs no records beyond the
// numbers themselves.
class Com_RankedPlayer final : public LoopListItem {
public:
    // The index starts at 0 and the rank at 1. Index 2 gives rank 3, "Lamplighter 3" and a score
    // of 9000 - 2 * 70 = 8860.
    void Refresh(int index) {
        head_.Show(index % 4, index % 3);
        Txt_Rank->SetText(std::to_string(index + 1));
        Txt_PlayerName->SetText(fmt::format("Lamplighter {}", index + 1));
        Txt_Score->SetText(std::to_string(9000 - index * 70));
        rewards.Show(kPrize);
    }

    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Text> Txt_Rank{this, "Txt_Rank"}, Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Score{this, "Txt_Score"};
    // Public because a test drags it. The size of 104 equals the height of its node in the layout,
    // and the eight entries of kPrize need more than its width of 640, so there is something to
    // scroll.
    RewardStrip rewards{this, "Tran_ItemsContent", {.size = 104}};
};
ENGINE_COMPONENT(Com_RankedPlayer);

// The size repeats the cell that Page_Ranks gives its lists; change both together. The width comes
// from the plate: 1779 less a margin of 32 on either side is 1715.
constexpr auto kRankedPlayerLayout = R"({"is": "ListRow", "size": [1715, 155], "children": [
    {"is": "BigNumber", "name": "Txt_Rank", "left": 16, "width": 128},
    {"is": "Portrait", "left": 160},
    {"is": "Name", "name": "Txt_PlayerName", "top": 28, "left": 320, "width": 560},
    {"is": "Caption", "name": "Txt_Score", "bottom": 28, "left": 320, "width": 560},
    {"is": "Rewards", "name": "Tran_ItemsContent", "right": 32, "size": [640, 104]}]})";

// Has no Refresh of its own. The page fills it with a lambda, the other form that Bind takes, and
// therefore the view is public.
class Com_RankedGuild final : public LoopListItem {
public:
    View<Text> Txt_GuildName{this, "Txt_GuildName"};
};
ENGINE_COMPONENT(Com_RankedGuild);

constexpr auto kRankedGuildLayout = R"({"is": "ListRow", "size": [1715, 155], "children": [
    {"is": "Name", "name": "Txt_GuildName", "left": 32, "right": 32}]})";

// Makes the records for a list whose rows need only their index: 3 gives 0, 1, 2, and 0 gives an
// empty list.
std::vector<int> Places(int count) {
    std::vector<int> places;
    for (int place = 0; place < count; ++place) places.push_back(place);
    return places;
}

class Page_Ranks final : public UIBase {
public:
    // The nodes stand in the order of the tabs: tab 0 shows Tran_Players and tab 1 Tran_Guilds.
    // The callback in OnCreate counts on the same order.
    Tabs tabs{this, "TogGr_Menu", {"Tran_Players", "Tran_Guilds"}};
    RowList<Com_RankedPlayer, int> players{this, "Tran_Players/List_Players", {.cell = {1715, 155}}};
    RowList<Com_RankedGuild, int> guilds{this, "Tran_Guilds/List_Guilds", {.cell = {1715, 155}}};
    View<Text> Txt_OwnRank{this, "Txt_OwnRank"};

private:
    // The rows are bound before the tabs get their callback, since that callback calls Show, which
    // needs to know how to fill a row.
    void OnCreate() override {
        players.Bind(&Com_RankedPlayer::Refresh);
        guilds.Bind(
            [](Com_RankedGuild& row, int index) { row.Txt_GuildName->SetText(fmt::format("Guild {}", index + 1)); });
        // Fills only the list of the chosen tab and puts it back to its start, so a list scrolled
        // earlier opens at the first place again.
        tabs.Load([this](int tab) {
            tab == 0 ? players.Show(Places(50), Scroll::ToStart) : guilds.Show(Places(20), Scroll::ToStart);
            Txt_OwnRank->SetText(tab == 0 ? "17" : "3");
        });
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        // Brings every opening back to the players, even if the page was closed on the guilds, and
        // fills the list through the callback above.
        tabs.Select(0);
    }
};
ENGINE_COMPONENT(Page_Ranks);

// The two panels carry the names given to Tabs, and the lists lie inside them, as the paths of the
// RowLists say. The lists end 96 above the bottom to keep the player's own rank clear of the rows.
constexpr auto kRanksLayout = R"({"is": "FullPage", "backdrop": "hall", "children": [
    {"is": "Tabs", "name": "TogGr_Menu", "top": 144, "width": 1740, "keys": ["UI_LOGIN_SERVERS", "UI_LOGIN_NOTICES"]},
    {"is": "Plate", "top": 240, "bottom": 32, "width": 1779, "children": [
        {"name": "Tran_Players", "children": [{"is": "LoopList", "name": "List_Players", "margin": 32, "bottom": 96}]},
        {"name": "Tran_Guilds", "children": [{"is": "LoopList", "name": "List_Guilds", "margin": 32, "bottom": 96}]},
        {"is": "Label", "name": "Txt_OwnRank", "bottom": 24, "left": 48, "width": 200}]}]})";

// --- All kinds -------------------------------------------------------------------------------------------------------

class Page_AllKinds final : public UIBase {
public:
    UnitPicture unit{this, "SkeG_Role", "Tran_Card"};
    Speech speech{this, "Tran_Phrase", "Txt_Phrase"};
    // Given no nodes to switch, so it only keeps which tab is selected.
    Tabs tabs{this, "TogGr_Menu"};
    View<Toggle> Tog_Auto{this, "Tog_Auto"}, Tog_Day{this, "Tog_Day"}, Tog_Week{this, "Tog_Week"};
    View<Slider> Sli_Volume{this, "Sli_Volume"};
    View<DropDown> Drop_Order{this, "Drop_Order"};

    void OnOpenUI() override {
        UIBase::OnOpenUI();
        unit.Show(1001);
        speech.Say("The lanterns are lit. Shall we go down to the harbour?");
        // Loaded without a callback, as nothing depends on the tab. It starts on 1, so that a tap
        // on Tab2 is a real change.
        tabs.Load();
        tabs.Select(1);
    }
};
ENGINE_COMPONENT(Page_AllKinds);

// Widgets without a name are there to be looked at; the named ones are those the page holds views
// of. "each" repeats one button for 21 glyphs, putting each in the place of "$item". Both choices
// name Span as their group, and Tog_Day starts switched on.
constexpr auto kAllKindsLayout = R"({"is": "FullPage", "backdrop": "market", "children": [
    {"is": "SideTabs", "name": "TogGr_Menu", "left": 32, "top": 144, "keys": ["UI_OK", "UI_CANCLE", "ITEM_101"]},
    {"is": "Glow", "left": 400, "y": -120},
    {"is": "Figure", "left": 380, "bottom": 32, "size": [560, 720]},
    {"is": "Bubble", "name": "Tran_Phrase", "label": "Txt_Phrase", "left": 380, "top": 144, "size": [560, 140]},
    {"is": "Row", "top": 16, "height": 96, "left": 32, "gap": 0, "children": [
        {"is": "IconButton", "glyph": "$item", "each": ["back", "home", "help", "info", "search", "edit", "refresh", "sort",
         "filter", "chat", "menu", "swap", "trash", "play", "pause", "skip", "clock", "gear", "left", "right", "up"]}]},
    {"is": "IconButton", "icon": "art/items.bundle:gift_box", "key": "ITEM_101", "left": 128, "bottom": 96, "children": [
        {"is": "RedPoint"}]},
    {"is": "Plate", "left": 972, "width": 640, "top": 144, "bottom": 32, "children": [
        {"is": "Column", "margin": 32, "children": [
            {"is": "Heading", "text": "A heading that is far too long for its line"},
            {"is": "Stars"},
            {"is": "Section", "key": "UI_LOGIN_NOTICES"},
            {"is": "Pair", "key": "ITEM_101"},
            {"is": "Body", "height": "fit", "text": "<size=120>Tags are shown as they are, unless they are asked for."},
            {"is": "Progress", "value": 0.6},
            {"is": "FillBar", "value": 0.3, "color": "@good"},
            {"is": "Card", "height": 160, "children": [
                {"is": "Badge", "text": "New", "top": 16, "left": 16}, {"is": "Lock"}, {"is": "Check", "right": 32}]},
            {"is": "ScrollColumn", "height": 120, "empty": "UI_LOGIN_SERVER_MAINTENANCE"}]}]},
    {"is": "Panel", "left": 1644, "right": 32, "top": 144, "bottom": 32, "children": [
        {"is": "Column", "margin": 32, "gap": 20, "children": [
            {"is": "CheckBox", "name": "Tog_Auto", "text": "Repeat"},
            {"is": "Row", "name": "Span", "height": 96, "RadioGroup": {}, "children": [
                {"is": "Choice", "name": "Tog_Day", "text": "Day", "group": "Span", "on": true},
                {"is": "Choice", "name": "Tog_Week", "text": "Week", "group": "Span"}]},
            {"is": "Slider", "name": "Sli_Volume"},
            {"is": "Input", "key": "ITEM_101"},
            {"is": "DropDown", "name": "Drop_Order", "DropDown": {"options": ["By level", "By power"]}},
            {"is": "Stepper"},
            {"is": "RedButton", "text": "Leave"}]}]}]})";

// --- The tests -------------------------------------------------------------------------------------------------------

class SamplePages : public ThemedPages {
protected:
    // Runs before each test, as a fixture is made anew for every one. The layouts go in under the
    // names of their classes before any page is opened, rows included.
    SamplePages() {
        AddLayout("Com_Parcel", kParcelLayout);
        AddLayout("Page_Parcels", kParcelsLayout);
        AddLayout("Page_BuyWhetstones", kBuyWhetstonesLayout);
        AddLayout("Com_RankedPlayer", kRankedPlayerLayout);
        AddLayout("Com_RankedGuild", kRankedGuildLayout);
        AddLayout("Page_Ranks", kRanksLayout);
        AddLayout("Page_AllKinds", kAllKindsLayout);
    }
};

TEST_F(SamplePages, AListWithDetails) {
    // Only even ids get a reward, so parcel 2 is the first that can be claimed.
    const auto page = Open<Page_Parcels>([](auto& opened) {
        for (int id = 1; id <= 12; ++id)
            opened.parcels.push_back({id, fmt::format("Parcel {}", id), "The harbour office",
                                      "The storm kept the ferries in port for two days. We are sorry for the wait, and "
                                      "hope that these will be of use on your way to the lighthouse.",
                                      id % 2 ? std::nullopt : std::optional(kPrize)});
    });
    EXPECT_FALSE(player_.Sees("Btn_Claim"));
    player_.Tap(Saying("Parcel 2"));
    Look("list");

    // Leaves no room in the bag but plenty for cards, so the refusal can only come from the bag.
    BackpackManager::Instance().BoxNum = 0;
    CardManager::Instance().BoxNum = 100;
    player_.Tap("Btn_Claim");
    player_.WaitFor(Saying("Your bag is full."));
    Look("toast");
    BackpackManager::Instance().BoxNum = 100;
    player_.Tap("Btn_Claim");
    // A single entry also shows that the refused tap before it recorded nothing.
    EXPECT_EQ(page->claimed, std::vector{2});

    player_.Tap("Img_Close");
    EXPECT_FALSE(IsOpen<Page_Parcels>());
}

TEST_F(SamplePages, AFormWithChecks) {
    // 45 diamonds lie between the price of two items, 40, and that of three, 60, so one tap on
    // minus turns a refusal into a purchase.
    PlayerDataManager::Instance().S2CNotifyPlayerInit_init(
        FakeServer::Parse<pb::S2CNotifyPlayerInit>("specials { type: SPECIAL_DIAMOND num: 45 }"));
    BackpackManager::Instance().BoxNum = 100;
    const auto page = Open<Page_BuyWhetstones>();
    // From 1 to 3, the most allowed, without running into the limit.
    for (int taps = 0; taps < 2; ++taps) player_.Tap("Img_More");
    Look("form");
    EXPECT_EQ(player_.Text("Txt_MoneyNum"), "60");
    player_.Tap("Tran_Sure");
    EXPECT_EQ(page->bought, 0);

    player_.Tap("Img_Less");
    player_.Tap("Tran_Sure");
    EXPECT_EQ(page->bought, 2);
    EXPECT_FALSE(IsOpen<Page_BuyWhetstones>());
}

TEST_F(SamplePages, APanelWithTabs) {
    Open<Page_Ranks>();
    Look("tabs");
    // Tabs count from 0, so this is the second one, the guilds.
    player_.Tap("Tab1");
    EXPECT_TRUE(player_.Sees(Saying("Guild 1")));
    EXPECT_FALSE(player_.Sees(Saying("Lamplighter 1")));

    // Closes on the guilds on purpose: only then does the second opening show that the page
    // returns to its first tab.
    pages_.GetUI<Page_Ranks>()->Close();
    Open<Page_Ranks>();
    EXPECT_EQ(player_.Text("Txt_OwnRank"), "17");
    EXPECT_FALSE(player_.Sees(Saying("Guild 1")));
}

TEST_F(SamplePages, RewardsInARowShareTheirDragsWithTheList) {
    const auto page = Open<Page_Ranks>();
    player_.Frames();
    auto& rewards = page->players.RowAt(2)->rewards;
    // A sideways drag that starts on a reward has to move the strip and leave the list where it
    // is. At least 50 of the 80 units must arrive.
    player_.Drag(rewards.At(2), {-80, 0});
    EXPECT_LT(rewards.Parent()->AnchoredPosition().x, -50);
    EXPECT_TRUE(player_.Sees(Saying("Lamplighter 1")));

    // An upward drag from the same kind of place must go to the list instead. It takes a row whose
    // strip has not been moved, and 150 is nearly the 155 of a row, enough to carry the first name
    // out of sight.
    player_.Drag(page->players.RowAt(3)->rewards.At(2), {0, 150});
    EXPECT_FALSE(player_.Sees(Saying("Lamplighter 1")));
}

TEST_F(SamplePages, AnEmptyListSaysSo) {
    const auto page = Open<Page_Parcels>();
    player_.Frames(2);
    EXPECT_TRUE(player_.Sees("Tran_List/Empty"));
    page->Close();
    Open<Page_Parcels>([](auto& opened) { opened.parcels.push_back({1, "Parcel", "", "", {}}); });
    // The same wait as for the empty list, so the missing notice is not just one that has yet to
    // appear.
    player_.Frames(2);
    EXPECT_FALSE(player_.Sees("Tran_List/Empty"));
}

TEST_F(SamplePages, TheControlsOfTheThemeWork) {
    const auto page = Open<Page_AllKinds>();
    player_.Wait(5);
    // A tap lands in the middle of a control, which is why the slider is expected at 0.5. Tog_Week
    // is tapped to see its group switch Tog_Day off.
    for (const char* control : {"Tog_Auto", "Tog_Week", "Sli_Volume", "Tab2"}) player_.Tap(control);
    Look("all");
    EXPECT_TRUE(page->Tog_Auto->IsOn());
    EXPECT_FALSE(page->Tog_Day->IsOn());
    EXPECT_NEAR(page->Sli_Volume->Value(), 0.5f, 0.01f);
    EXPECT_EQ(page->tabs.Selected(), 2);
}

} // namespace
} // namespace game
