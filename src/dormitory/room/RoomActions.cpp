// What the player does in Page_DormitoryRole: stationing a card, asking, chatting and dates.
#include "common/model/ConditionCheckManager.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/dates/DatePage.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRequstDispatcher.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

/// The experiences of a unit that a chat may hint at: those that the player does not hold open, and could find.
std::vector<const ExperienceCSVDataInfo*> ChatTopicsOf(int unitId) {
    // Whether a row is held and whether it belongs to the unit are weighed together. With rows 1,
    // 2 and 3 of one unit, of which 1 is held and incomplete and 3 fails its condition, only 2 is
    // left.
    return ExperienceCSVData::Instance().FindAll([unitId](const auto& row) {
        const auto* held = DormitoryManager::Instance().GetExperience(row.ID);
        // A held experience that is complete still counts as a topic; one that is held and
        // incomplete drops out.
        if (row.NPCID != unitId || (held && !held->Complete)) return false;
        const auto condition = row.Condition();
        // A row without a condition passes at once.
        return !condition || ConditionCheckManager::Check(*condition);
    });
}

} // namespace

// --- Stationing ------------------------------------------------------------------------------------------------------

void Page_DormitoryRole::OpenCardList() {
    // A second call while the panel is in or on its way must not start the opening again.
    if (cardPanel_.Shown() || cardPanel_.Slides()) return;
    cards_->Refresh(roomId_);
    voice_.Hide();
    liking_->Active(false);
    Tran_Menu->SetActive(false);
    GO_defend->SetActive(false);
    // In an empty room the buttons stay hidden until PreviewCard shows them for a card.
    GO_defendBtns->SetActive(unitId_);
    figureSlide_.SlideTo(false);
    // The default is selected when the slide has ended, since PreviewCard ignores cards while the
    // panel is not shown.
    cardPanel_.SlideTo(true, [this] { cards_->SelectDefault(); });
    FreshTask();
}

void Page_DormitoryRole::PreviewCard(int cardId) {
    if (!cardPanel_.Shown()) return;
    // Only the figure changes. unitId_ keeps the unit of the page, so that CloseCardList can bring
    // it back.
    ShowFigure(cardId);
    GO_defendBtns->SetActive(true);
    SayAsCandidate(DialogType::DEFEND_SELECT, cardId);
    RestartIdleLine();
}

void Page_DormitoryRole::SayAsCandidate(DialogType type, int cardId) {
    // Without a phrase for the card, both the bubble and the expression stay as they are.
    const auto* phrase = PhraseOfUnit(type, cardId);
    if (!phrase) return;
    defendPhrase_->SetText(phrase->Dialogue.Text());
    unit_.Act(phrase->Expression);
}

void Page_DormitoryRole::ConfirmCard() {
    // Sends the choice and changes nothing on the page. It needs a selected card and a panel at
    // rest; OnCardStationed later reads the new unit from the room.
    const auto cardId = cards_->Selected();
    if (cardId && !cardPanel_.Slides()) DormitoryManager::sendDefend(roomId_, *cardId);
}

void Page_DormitoryRole::CloseCardList(Action closed) {
    GO_defendBtns->SetActive(false);
    defendPhrase_->Active(false);
    // Ends the preview. unitId_ is still the former unit when the player cancels, and already the
    // new one when OnCardStationed calls.
    ShowFigure(unitId_);
    figureSlide_.SlideTo(true);
    // The page is filled again only after the slide, and `closed` runs last, so that a greeting
    // comes from the unit that is then shown.
    cardPanel_.SlideTo(false, [this, closed = std::move(closed)] {
        ShowUnit();
        Fill();
        if (closed) closed();
    });
}

void Page_DormitoryRole::OnCardStationed() {
    const auto* room = DormitoryManager::Instance().GetDormitoryRoom(roomId_);
    // The unit comes from the room's record and not from the selection in the list. A room that is
    // not found counts as empty.
    unitId_ = room ? room->UnitId : 0;
    CloseCardList([this] { Say(DialogType::SAY_HELLO); });
}

bool Page_DormitoryRole::ShowsStationedUnit() const {
    const auto* room = DormitoryManager::Instance().GetDormitoryRoom(roomId_);
    // The test of unitId_ keeps an empty room from passing, where both ids would be 0.
    return room && unitId_ && room->UnitId == unitId_;
}

// --- Asking and chatting ---------------------------------------------------------------------------------------------

void Page_DormitoryRole::Ask() {
    const auto& dormitory = DormitoryManager::Instance();
    if (!ModelManager::Instance().Check(pb::DORMITORY_XunWen)) return;
    if (!Guards::Need(dormitory.AskNumber() > 0, "DORMITORY_ASK_COUNT_NOT_ENOUGH")) return;
    // There can be as many tasks as rooms. With five rooms, a fourth task still leaves space to
    // ask; at five the unit refuses and no request is sent.
    if (std::ssize(dormitory.TaskList()) >= std::distance(dormitory.Rooms().begin(), dormitory.Rooms().end()))
        return Say(DialogType::FAIL_ASK);
    // The answer comes later, when the player may have switched to another unit. It is then
    // dropped, as `asked` no longer equals unitId_; the guard drops it when the page has closed.
    DormitoryRequstDispatcher::Instance().ReqDormitoryAsk(
        WhileOpen().Guard([this, asked = unitId_](const pb::ResDormitoryAsk& answer) {
            if (asked == unitId_) OnAsked(answer.task_id());
        }));
}

void Page_DormitoryRole::OnAsked(int taskId) {
    const auto* task = DormitoryManager::Instance().GetTask(taskId);
    if (!task) return Say(DialogType::FAIL_ASK);
    // The names come from the task, whose unit and room may differ from those of this page.
    // Without a scenario no story plays.
    if (const auto* scenario = DrawScenario(taskId, unitId_))
        PlayRoomStory(scenario->AskDramaId, unitId_, roomId_, {UnitName(task->UnitId), RoomName(task->RoomId)}, {});
}

void Page_DormitoryRole::Chat() {
    if (!ModelManager::Instance().Check(pb::DORMITORY_CHAT)) return;
    const auto topics = ChatTopicsOf(unitId_);
    // The test for an empty list comes first, so RandomOf below has at least one topic to draw
    // from.
    if (topics.empty() || MiscUtil::RandTrue(5000)) return Say(DialogType::FREE_CHAT);
    PlayRoomStory(MiscUtil::RandomOf(topics)->DramaStageID1, unitId_, 0, {}, {});
}

// --- Dates -----------------------------------------------------------------------------------------------------------

void Page_DormitoryRole::OfferDate() {
    const int cost = DormitoryNumber("DEFAILT_DORMITORY_DATE_EXECUTE_CONSUME");
    if (DormitoryManager::Instance().IsEnterDate) return;
    if (!Guards::Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_EXECUTION, cost}, "UI_EXECUTION_NOT_ENOUGH")) return;
    // The unit and the place are copied when the date is offered, so a switch while the dialog is
    // open does not change whom the player invites. invitation_ is set before the request goes
    // out, because BeginDate reads it.
    const auto invite = WhileOpen().Guard([this, invitation = Invitation{unitId_, places_->SelectInfo()}] {
        invitation_ = invitation;
        DormitoryManager::Instance().SendDormitoryDate(invitation.unitId);
    });
    using LocalizationManager::GetLocalString;
    Page_Dialog::Show(GetLocalString("UI_Date_Tips_Title"), GetLocalString("UI_Date_Desc"), OkAndCancel(invite));
}

void Page_DormitoryRole::BeginDate() {
    auto& dormitory = DormitoryManager::Instance();
    if (!dormitory.IsEnterDate) return;
    const auto date = PlanDate(invitation_.unitId, invitation_.place);
    // Without a plan the date that has been entered is called off, and no story starts.
    if (!date) return dormitory.AbortDate();
    // The callback holds its own copy of the plan, since it may outlive this call. The guard keeps
    // the date from opening once the page has closed.
    PlayRoomStory(date->story->StoryId, date->unitId, 0, {}, WhileOpen().Guard([date] { OpenDate(*date); }));
}

} // namespace game
