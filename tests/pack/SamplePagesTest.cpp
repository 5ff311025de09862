// Three kinds of page as the kit means them to be written, and one with widgets of all kinds. None has a drawn layout.
#include "FakeServer.h"
#include "StandInPages.h"
#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/PriceTag.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/objects/Util.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackManager.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RewardStrip.h"
#include "ui/kit/RowList.h"
#include "ui/kit/SlidePanel.h"
#include "ui/kit/Speech.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UnitPicture.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {
namespace {

using namespace Guards;

// --- A list with details ---------------------------------------------------------------------------------------------

struct Parcel {
    int id;
    std::string title, sender, text;
    std::optional<Resource> reward;
};

class Com_Parcel final : public UIBase, public IListViewSelector {
public:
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

class Page_Parcels final : public UIBase {
public:
    std::vector<Parcel> parcels;
    std::vector<int> claimed;

private:
    void OnCreate() override {
        Tap(Img_Close, [this] { Close(); });
        Tap(Btn_Claim, [this] { Claim(parcels.at(list_.SelectedIndex().value())); });
        list_.Bind([this](Com_Parcel& row, int index) { row.Refresh(parcels[index]); });
        list_.OnTap([this](int index) { list_.SelectAt(index), ShowSelected(); });
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        WhileOpen(SharedEventMsg::MailChangeUI, [this] { Refresh(); });
        list_.Select({});
        Refresh();
    }
    void Refresh() {
        Txt_Count->SetText(fmt::format("{}/50", parcels.size()));
        list_.Show(parcels, &Parcel::id);
        ShowSelected();
    }
    void ShowSelected() {
        const Parcel parcel = list_.SelectedIndex() ? parcels[*list_.SelectedIndex()] : Parcel();
        Txt_ContentName->SetText(parcel.title);
        Txt_Content->SetText(parcel.text);
        rewards_.Show(parcel.reward);
        Util::SetActive(Btn_Claim, parcel.reward.has_value());
    }
    void Claim(const Parcel& parcel) {
        const int stamina = parcel.reward->FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL);
        if (RoomFor(parcel.reward) && RoomForStamina(stamina)) claimed.push_back(parcel.id);
    }

    View<Image> Img_Close{this, "Img_Close"};
    RowList<Com_Parcel> list_{this, "Tran_List", {.cell = {596, 152}}};
    View<Text> Txt_ContentName{this, "Txt_ContentName"}, Txt_Count{this, "Txt_Count"}, Txt_Content{this, "Txt_Content"};
    RewardStrip rewards_{this, "Tran_Rewards"};
    View<Node> Btn_Claim{this, "Btn_Claim"};
};
ENGINE_COMPONENT(Page_Parcels);

// --- A form with checks ----------------------------------------------------------------------------------------------

class Page_BuyWhetstones final : public UIBase {
public:
    int bought = 0;

private:
    static constexpr int kItem = 101, kUnitPrice = 20, kMost = 3;

    void OnCreate() override {
        Tap(Tran_Cancle, [this] { Close(); });
        Tap(Tran_Sure, [this] { Buy(); });
        Tap(Img_Less, [this] { Choose(count_ - 1); });
        Tap(Img_More, [this] { Choose(count_ + 1); });
        UIManagerEx::Instance().OnCreatUI<Com_RewardIcon>(GO_Item)->Show({pb::RESOURCE_ITEM, kItem, 1},
                                                                         {.count = false});
        Txt_Name->SetText(LocalizationManager::GetLocalString("ITEM_101"));
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        Choose(1);
    }
    void Choose(int count) {
        if (count < 1 || !Need(count <= kMost, "UI_Resource_Not_Enough")) return;
        count_ = count;
        Inp_Count->SetText(std::to_string(count));
        Sli_Limit->SetValue(static_cast<float>(count) / kMost);
        price_.Show(pb::SPECIAL_DIAMOND, count * kUnitPrice);
    }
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
    int count_ = 1;
};
ENGINE_COMPONENT(Page_BuyWhetstones);

// --- A panel with tabs -----------------------------------------------------------------------------------------------

const Resource kPrize = *MiscUtil::ParseResource("2,1001,1;1,2,5000;1,3,60;3,101,4;3,102,2;3,103,1;3,5001,1;3,111,9");

class Com_RankedPlayer final : public LoopListItem {
public:
    void Refresh(int index) {
        head_.Show(index % 4, index % 3);
        Txt_Rank->SetText(std::to_string(index + 1));
        Txt_PlayerName->SetText(fmt::format("Lamplighter {}", index + 1));
        Txt_Score->SetText(std::to_string(9000 - index * 70));
        rewards.Show(kPrize);
    }

    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Text> Txt_Rank{this, "Txt_Rank"}, Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Score{this, "Txt_Score"};
    RewardStrip rewards{this, "Tran_ItemsContent", {.size = 104}};
};
ENGINE_COMPONENT(Com_RankedPlayer);

class Com_RankedGuild final : public LoopListItem {
public:
    View<Text> Txt_GuildName{this, "Txt_GuildName"};
};
ENGINE_COMPONENT(Com_RankedGuild);

class Page_Ranks final : public UIBase {
public:
    Tabs tabs{this, "TogGr_Menu", {{"UI_TAB_PLAYERS", "Tran_Players"}, {"UI_TAB_GUILDS", "Tran_Guilds"}}};
    RowList<Com_RankedPlayer> players{this, "Tran_Players/List_Players", {.cell = {1715, 155}}};
    RowList<Com_RankedGuild> guilds{this, "Tran_Guilds/List_Guilds", {.cell = {1715, 155}}};
    View<Text> Txt_OwnRank{this, "Txt_OwnRank"};

private:
    void OnCreate() override {
        players.Bind(&Com_RankedPlayer::Refresh);
        guilds.Bind(
            [](Com_RankedGuild& row, int index) { row.Txt_GuildName->SetText(fmt::format("Guild {}", index + 1)); });
        tabs.Load([this](int tab) {
            tab == 0 ? players.Show(50, Scroll::ToStart) : guilds.Show(20, Scroll::ToStart);
            Txt_OwnRank->SetText(tab == 0 ? "17" : "3");
        });
    }
    void OnOpenUI() override {
        UIBase::OnOpenUI();
        tabs.Select(0);
    }
};
ENGINE_COMPONENT(Page_Ranks);

// --- All kinds -------------------------------------------------------------------------------------------------------

class Com_Trait final : public UIBase {
public:
    View<Text> Txt_Value{this, "Txt_Value"};
};
ENGINE_COMPONENT(Com_Trait);

class Page_AllKinds final : public UIBase {
public:
    View<Node> Tran_Top{this, "Tran_Top"}, GO_Close{this, "GO_Close"};
    View<Text> Txt_Title{this, "Txt_Title"};
    View<RawImage> Raw_Bg{this, "Raw_Bg"};
    UnitPicture unit{this, "SkeG_Role", "Tran_Card"};
    Speech speech{this, "Tran_Phrase", "Txt_Phrase"};
    View<Text> Txt_Desc{this, "Txt_Desc"};
    PlayerHead head{this, "Img_Head", "Img_HeadBg"};
    View<Text> Txt_RoleName{this, "Txt_RoleName"}, Txt_Lv{this, "Txt_Lv"}, Txt_leftTime{this, "Txt_leftTime"};
    View<Image> Img_Quality{this, "Img_Quality"}, Img_add{this, "Img_add"};
    View<RawImage> Raw_Banner{this, "Raw_Banner"};
    View<Slider> Sli_Exp{this, "Sli_Exp"};
    View<Toggle> Tog_Auto{this, "Tog_Auto"};
    View<InputField> Ipt_Sign{this, "Ipt_Sign"};
    View<DropDown> Drop_Order{this, "Drop_Order"};
    View<Node> GO_Help{this, "GO_Help"}, GO_Lock{this, "GO_Lock"}, GO_Empty{this, "GO_Empty"};
    View<Text> Txt_Empty{this, "Txt_Empty"};
    SlidePanel odds{this, "Tran_Odds"};
    PriceTag price{this, "Img_Cost", "Txt_Cost"};
    RewardStrip rewards{this, "Tran_Rewards"};
    Strip<Com_Trait> traits{this, "Tran_Traits"};
    View<Node> Btn_Sweep{this, "Btn_Sweep"}, GO_Fight{this, "GO_Fight"};
    View<Text> Txt_Sweep{this, "Txt_Sweep"};

    void OnOpenUI() override {
        UIBase::OnOpenUI();
        Tap(GO_Help, [] {});
        Tap(Img_add, [] {});
        unit.Show(1001);
        speech.Say("The lanterns are lit. Shall we go down to the harbour before the tide turns?");
        head.Show(2, 2);
        price.Show(pb::SPECIAL_GOLD, 1200);
        rewards.Show(kPrize, true);
        traits.Show(3, [](Com_Trait& trait, int index) { trait.Txt_Value->SetText(std::to_string(120 * index)); });
    }
};
ENGINE_COMPONENT(Page_AllKinds);

// --- The tests -------------------------------------------------------------------------------------------------------

class SamplePages : public StandInPages {
protected:
    SamplePages() {
        AddStandIns<Page_Parcels, Com_Parcel, Page_BuyWhetstones, Page_Ranks, Com_RankedPlayer, Com_RankedGuild,
                    Page_AllKinds, Com_Trait>();
    }
    void TearDown() override { EXPECT_EQ(TakeLog(), ""); }
};

TEST_F(SamplePages, AListWithDetails) {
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

    std::vector<ResourceItem> explained;
    showItemTip.Set([&](const ResourceItem& item) { explained.push_back(item); });
    player_.Tap(Saying("5000"));
    EXPECT_EQ(explained, (ResourceItems{{pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 5000}}));

    BackpackManager::Instance().BoxNum = 0;
    CardManager::Instance().BoxNum = 100;
    player_.Tap("Btn_Claim");
    player_.WaitFor(Saying("Your bag is full."));
    Look("toast");
    BackpackManager::Instance().BoxNum = 100;
    player_.Tap("Btn_Claim");
    EXPECT_EQ(page->claimed, std::vector{2});

    player_.Tap("Img_Close");
    EXPECT_FALSE(IsOpen<Page_Parcels>());
}

TEST_F(SamplePages, AFormWithChecks) {
    PlayerDataManager::Instance().S2CNotifyPlayerInit_init(
        FakeServer::Parse<pb::S2CNotifyPlayerInit>("specials { type: SPECIAL_DIAMOND num: 45 }"));
    const auto page = Open<Page_BuyWhetstones>();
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
    player_.Tap("Tab1");
    EXPECT_TRUE(player_.Sees(Saying("Guild 1")));
    EXPECT_FALSE(player_.Sees(Saying("Lamplighter 1")));

    // It declares no way out, and has one all the same.
    player_.Tap("Page_Ranks/Close");
    EXPECT_FALSE(IsOpen<Page_Ranks>());
    Open<Page_Ranks>();
    EXPECT_EQ(player_.Text("Txt_OwnRank"), "17");
    EXPECT_FALSE(player_.Sees(Saying("Guild 1")));
}

TEST_F(SamplePages, RewardsInARowShareTheirDragsWithTheList) {
    const auto page = Open<Page_Ranks>();
    player_.Frames();
    auto& rewards = page->players.RowAt(2)->rewards;
    player_.Drag(rewards.At(2), {-80, 0});
    EXPECT_LT(rewards.Parent()->AnchoredPosition().x, -50);
    EXPECT_TRUE(player_.Sees(Saying("Lamplighter 1")));

    player_.Drag(page->players.RowAt(3)->rewards.At(2), {0, 150});
    EXPECT_FALSE(player_.Sees(Saying("Lamplighter 1")));
}

TEST_F(SamplePages, WhatIsTappedLooksLikeAButtonAndWhatIsFilledLosesItsCaption) {
    const auto page = Open<Page_AllKinds>();
    player_.Wait(5);
    Look("all");
    const auto sprite = [](AnyNode node) { return node->Get<Image>()->GetSprite(); };
    EXPECT_EQ(sprite(page->GO_Help), sprite(page->Btn_Sweep));
    EXPECT_EQ(sprite(page->Img_add), sprite(page->Btn_Sweep));
    EXPECT_NE(sprite(page->GO_Lock), sprite(page->Btn_Sweep));

    EXPECT_TRUE(player_.Sees(Saying("Quality")));
    Util::SetSprite(page->Img_Quality, "art/items.bundle", "mark3");
    player_.Frames();
    EXPECT_FALSE(player_.Sees(Saying("Quality")));

    // A label goes with its node.
    Util::SetActive(page->GO_Empty, false);
    EXPECT_FALSE(player_.Sees(Ref<Text>(page->Txt_Empty)));
}

} // namespace
} // namespace game
