#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/city/AdvertCarousel.h"
#include "player/city/CityAssistant.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/SlidePanel.h"
#include "ui/pages/UIBase.h"

namespace game {

class Com_TaskList;

/// The home screen. It lies over the scene of the city, and nearly every feature is reached from it. It keeps no data:
/// each opening reads the models anew.
class Page_MainCity final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;

    void BindFeatures();
    void BindOffers();
    void Listen();
    /// Brings the pop-ups of the day as soon as the player is here to stay. On the way back from a fight, the page is
    /// only open for a moment.
    void GreetSoon();
    void ShowPlayer();
    void ShowOffers();
    void ShowTalentLock();
    void RestartAdverts();
    void OnToolClick();
    /// Asks the server about the new-player book when its time or that of a tab has come. Runs each second.
    void CheckNewPlayerBook();
    /// Lays the node that the tutorial points at over a building of the scene.
    void OnGuideNotify(const std::vector<int>& operation);

    /// Is defined in CityButtonRedPoints.cpp.
    void WatchRedPoints();

    using Button = View<Node>;
    Button Tran_Store{this, "Tran_Store"}, Tran_Role{this, "Tran_Role"}, Tran_Adventure{this, "Tran_Adventure"},
        Tran_Gift{this, "Tran_Gift"}, Tran_Announce{this, "Tran_Announce"}, Tran_Quest{this, "Tran_Quest"},
        Tran_Fighting{this, "Tran_Fighting"}, Tran_Task{this, "Tran_Task"}, Tran_Shop{this, "Tran_Shop"},
        Tran_NameSeting{this, "Tran_NameSeting"}, Tran_HandBook{this, "Tran_HandBook"},
        Tran_Friend{this, "Tran_Friend"}, Tran_WorldBoss{this, "Tran_WorldBoss"}, GO_MainChat{this, "GO_MainChat"},
        GO_FuncTool{this, "GO_FuncTool"};
    Button Tran_Activity{this, "Tran_Activity"}, Tran_Fare{this, "Tran_Fare"}, Tran_Ranks{this, "Tran_Ranks"},
        Tran_NewPlayerBook{this, "Tran_NewPlayerBook"}, Tran_FirstRecharge{this, "Tran_FirstRecharge"},
        Tran_MonthSign{this, "Tran_MonthSign"}, Tran_LimitGift{this, "Tran_LimitGift"},
        Tran_BlackWeekCard{this, "Tran_BlackWeekCard"};
    View<Node> Img_taskRP{this, "Img_taskRP"}, Img_roleRP{this, "Img_roleRP"}, Img_talentRP{this, "Img_talentRP"},
        Img_questRP{this, "Img_questRP"}, Img_handBookRP{this, "Img_handBookRP"},
        Tran_AdventureRed{this, "Tran_AdventureRed"}, Tran_FightingRedPoint{this, "Tran_FightingRedPoint"},
        Img_ShopRP{this, "Img_ShopRP"}, Img_headRp{this, "Img_headRp"}, Img_storeRP{this, "Img_storeRP"},
        Img_FriendRP{this, "Img_FriendRP"}, Img_NewPlayerBookRed{this, "Img_NewPlayerBookRed"},
        Img_FirstRechargeRP{this, "Img_FirstRechargeRP"}, GO_MainChatRed{this, "GO_MainChatRed"},
        Img_ActivityRed{this, "Img_ActivityRed"}, Img_FareRed{this, "Img_FareRed"}, Img_toolRP{this, "Img_toolRP"};
    View<Node> Tran_FuncTool{this, "Tran_FuncTool"}, Tran_TaskListNode{this, "Tran_TaskListNode"},
        Img_FloatIslandOpen{this, "Img_FloatIslandOpen"}, Dormitory{this, "Dormitory"}, Activity{this, "Activity"};
    View<Text> Txt_PlayerLv{this, "Txt_PlayerLv"}, Txt_PlayerName{this, "Txt_PlayerName"},
        Txt_AnnounceLock{this, "Txt_AnnounceLock"};
    View<Image> Img_ExpProgress{this, "Img_ExpProgress"};
    PlayerHead head_{this, "Img_Head", "Img_HeadFrame"};
    SlidePanel tools_{this, "Tran_HideList", {.away = {-1, 0}, .seconds = 1, .ease = Ease::OutCubic}};
    CityAssistant assistant_{this};
    AdvertCarousel adverts_{this};

    Ref<Com_TaskList> comTaskList;
};

} // namespace game
