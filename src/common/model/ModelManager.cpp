/*
 * Keeps the set of open features and, for each page, the table rows of the features still locked.
 * The init push fills both, and each later push moves features from locked to open and adjusts the
 * page on top. Rows with OperateType 0 refuse the whole page, while those with 1 only hide parts
 * of it when it is shown. Stories of newly opened features play at once, or queue during a battle
 * until TriggerStoryCache is called.
 */
#include "common/model/ModelManager.h"

#include "framework/base/AtStart.h"
#include "framework/base/Prompts.h"
#include "framework/objects/SceneObjects.h"
#include "framework/util/StringUtil.h"
#include "missions/model/LoadStoryData.h"
#include "proto/system.pb.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/missions/SandTable.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/ConnectPages.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

const AtStart kAnswerGate([] {
    // The port asks for a refusal, so the result is negated. The toast of CheckCanOpenPage comes
    // along with the question.
    gateRefusesPage.Set([](std::string_view page) { return !ModelManager::Instance().CheckCanOpenPage(page); });
    gateResetsOpenPages.Set([] { ModelManager::Instance().ResetOpenPage(); });
});

// The values of OperateType.
constexpr int kRefusesPage = 0, kHidesParts = 1;

/// What takes the place of {0} in the text of a condition.
std::string ConditionArgument(std::string_view condition, const Ints& numbers) {
    // For PASS_MISSION the second number is the mission id, while the others show their first: {2,
    // 105} gives the name of mission 105 for PASS_MISSION, and "2" otherwise.
    if (condition != "PASS_MISSION") return std::to_string(GetValueByIndex(numbers, 0));
    const auto* mission = SandTableMissionCSVData::Instance().getInfoByID(GetValueByIndex(numbers, 1));
    return mission ? mission->MissionName : std::string();
}

// The text key is the condition's name plus the suffix, so PASS_MISSION with "_unlock" looks up
// "PASS_MISSION_unlock". A condition without its own group of numbers gets an empty one instead of
// a read past the end.
std::string ConditionsText(const Strings& conditions, const std::vector<Ints>& params, std::string_view keySuffix) {
    std::string text;
    for (size_t i = 0; i < conditions.size(); ++i) {
        if (i > 0) text += ',';
        text += LocalizationManager::GetFormatLocalString(
            conditions[i] + std::string(keySuffix),
            ConditionArgument(conditions[i], i < params.size() ? params[i] : Ints()));
    }
    return text;
}

void SetPartsActive(UIBase& page, const ModelConditionCSVDataInfo& info, bool active) {
    for (const std::string& name : info.Paths())
        if (const auto part = MiscUtil::FindObjectByName(name, page.Owner())) part->SetActive(active);
}

bool StoriesMustWait() { return GameSceneManager::Instance().CurrentScene == SceneType::BATTLE; }

} // namespace

bool ModelManager::Check(pb::ModelType type, bool tips) const {
    if (type == pb::FLOAT_ISLAND) {
        // The table can close the float island even after the server has opened it. This refusal
        // comes before the row is looked up, so it shows no toast whatever `tips` says.
        const Bools& exists = *DiscreteCSVData::Instance().FLOAT_ISLAND_SYSTEM_OPEN;
        if (exists.empty() || !exists.front()) return false;
    }
    if (models_.contains(type)) return true;
    // A feature that is not in the open set but has no row either counts as open, since there is
    // no condition to name.
    const auto* info = ModelConditionCSVData::Instance().getInfoByID(type);
    if (info && tips) ShowTip(*info);
    return !info;
}

bool ModelManager::CheckCanOpenPage(std::string_view pageName) const {
    const auto locked = pageToCondition_.find(pageName);
    if (locked == pageToCondition_.end()) return true;
    // A page whose locked rows all have OperateType 1 still opens, and AdjustPage hides the parts.
    // If several rows refuse, only the first is explained.
    const auto refusal = std::ranges::find(locked->second, kRefusesPage, &ModelConditionCSVDataInfo::OperateType);
    if (refusal == locked->second.end()) return true;
    ShowTip(**refusal);
    return false;
}

std::string ModelManager::OpenTxt(pb::ModelType type) {
    const auto* info = ModelConditionCSVData::Instance().getInfoByID(type);
    return info ? OpenTxt(*info) : std::string();
}

std::string ModelManager::OpenTxt(const ModelConditionCSVDataInfo& info) {
    return OpenTxt(info.ConditionTypes(), info.Param());
}

std::string ModelManager::OpenTxt(const Strings& conditions, const std::vector<Ints>& params) {
    return ConditionsText(conditions, params, "_unlock");
}

void ModelManager::ShowTip(const ModelConditionCSVDataInfo& info) {
    prompts::toast(ConditionsText(info.ConditionTypes(), info.Param(), ""));
}

void ModelManager::OnWindowOpen(const Event& shown) {
    // The city posts the event without a page.
    if (const auto* page = shown.Find<Ref<UIBase>>(); page && *page) AdjustPage(**page);
}

void ModelManager::TriggerStoryCache() {
    if (StoriesMustWait() || storyCache_.empty()) return;
    const int storyId = storyCache_.front();
    // Removed before it plays, because the callback enters this method again and would otherwise
    // find the same story in front. The callback ignores whether the story was skipped, so the
    // chain goes on.
    storyCache_.pop_front();
    LoadStoryData::Instance().PlayStory(storyId, [](bool) { Instance().TriggerStoryCache(); });
}

void ModelManager::S2CNotifyModelInit_init(const pb::S2CNotifyModelInit& data) {
    models_ = {data.model_id().begin(), data.model_id().end()};
    pageToCondition_.clear();
    // The map keeps the addresses of table rows, so those rows must stay in place as long as it is
    // used.
    for (const auto& info : ModelConditionCSVData::Instance().mDataInfoList())
        if (!models_.contains(info.ModelId) && !StringUtil::IsEmpty(info.Page))
            pageToCondition_[info.Page].push_back(&info);
}

void ModelManager::S2CNotifyModelOpen_init(const pb::S2CNotifyModelOpen& data) {
    for (const int id : data.model_id()) {
        models_.insert(id);
        if (const auto* info = ModelConditionCSVData::Instance().getInfoByID(id)) Unlock(*info);
    }
    // Posted once after the whole batch, so that listeners find all the new features open.
    EventManager::Instance().PostNotification(SharedEventMsg::MODEL_OPEN);
}

void ModelManager::Unlock(const ModelConditionCSVDataInfo& info) {
    if (const auto locked = pageToCondition_.find(info.Page); locked != pageToCondition_.end()) {
        // Rows are matched by address, so getInfoByID has to return the same objects that
        // mDataInfoList holds.
        std::erase(locked->second, &info);
        // An emptied entry must go, since AdjustPage and CheckCanOpenPage take a missing page name
        // to mean that nothing is locked there.
        if (locked->second.empty()) pageToCondition_.erase(locked);
        if (const auto top = UIManagerEx::Instance().GetTopUI()) AdjustPage(*top);
    }
    if (info.Story <= 0) return;
    if (StoriesMustWait())
        storyCache_.push_back(info.Story);
    else
        LoadStoryData::Instance().PlayStory(info.Story);
}

void ModelManager::AdjustPage(UIBase& page) {
    const std::string& name = page.Type().Name();
    const auto locked = pageToCondition_.find(name), hidden = openPage_.find(name);
    // Hiding happens once per record in openPage_. With two locked rows that hide parts, the first
    // to open leaves an entry in both maps, so neither branch runs; when the second opens, the
    // parts of both rows are shown together.
    if (locked != pageToCondition_.end() && hidden == openPage_.end()) {
        for (const auto* info : locked->second) {
            if (info->OperateType != kHidesParts) continue;
            openPage_[name].push_back(info);
            SetPartsActive(page, *info, false);
        }
    } else if (locked == pageToCondition_.end() && hidden != openPage_.end()) {
        for (const auto* info : hidden->second) SetPartsActive(page, *info, true);
        openPage_.erase(hidden);
    }
}

} // namespace game
