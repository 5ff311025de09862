/*
 * Lists the players recorded for one task of a line. Opening stores the task id, and filling looks
 * the task up by it and hands its players to the row list, which fills each row through Refresh. A
 * tap on a head asks for the brief info of that player.
 */
#include "missions/dungeons/Page_PlayerRank.h"

#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "social/model/FriendDispatcher.h"

namespace game {

ENGINE_COMPONENT(Com_RankItem);
ENGINE_COMPONENT(Page_PlayerRank);

void Com_RankItem::Refresh(const LinePlayer& player, int index) {
    // The index counts from 0, so the first row shows place 1.
    Show({.place = index + 1,
          .name = player.NickName,
          .detail = fmt::format("Lv.{}", player.Level),
          .portrait = player.HeadPortriat,
          .frame = player.HeadFrame,
          .value = MiscUtil::TimestampToString(player.Time, "yyyy/MM/dd hh:mm:ss")});
    ShowSprite(Img_Sex, atlas::kCommon, player.Sex == 1 ? "00_ui_nan" : "00_ui_nv");
}

void Page_PlayerRank::Open(int taskId) {
    UIManagerEx::Instance().OpenUI<Page_PlayerRank>([taskId](auto& page) { page.taskId_ = taskId; });
}

void Page_PlayerRank::OnCreate() {
    SetCloseInfo(Shade);
    Tap(Img_Close, kPlain, [this] { Close(); });
    players_.Bind(&Com_RankItem::Refresh);
    players_.OnTap(&RankRow::Tran_Head,
                   [](const LinePlayer& player) { FriendDispatcher::Instance().SendFriendBriefInfo(player.PlayerId); });
}

void Page_PlayerRank::OnOpenUI() {
    UIBase::OnOpenUI();
    players_.ScrollTo(0);
}

void Page_PlayerRank::Fill() {
    const auto* task = LineDungeonManager::Instance().GetTask(taskId_);
    // Without the task there are no players to list, so the page closes instead of filling.
    if (!task) return Close();
    players_.Show(task->Players);
}

} // namespace game
