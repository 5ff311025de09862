/*
 * Loads the tables in a fixed order and answers where assets lie. The constructor turns the list
 * of names into pointers to tables, and all later steps walk through these in the same order.
 * LoadAll() brings in the bundles, then has the tables fetch their bytes, then has them read their
 * rows. The lookups all go to the resources table, so they find nothing useful before that. One of
 * them keeps its answer in a shared list, which loadAllData() empties.
 */
#include "tables/CsvDataManager.h"

#include "engine/assets/TextAsset.h"
#include "framework/assets/AssetLoadManager.h"

namespace game {
namespace {

// clang-format off
constexpr std::string_view kLoadingOrder[] = {
    "PlayerLevelExp", "GuildMark", "Tips", "ShopingMall", "RoleLikingTask", "BattleCloudRobot",
    "EquipLevelAttribute", "RoleQuest", "MysteryTraderLevelExp", "MarzeItem", "Quest", "EquipForge", "UnitInfo",
    "HandBookPartner", "ActivityViewList", "CardLikingLevelExp", "ActivityModule", "GrainPrintStarLevelAttr",
    "DormitoryRoom", "GuildFightScore", "MarzeBuff", "ActivitySandTableMission", "CardFetters", "TalentType",
    "ActivityBossMission", "MarzeBoxFuncition", "GrainPrintLevelExp", "BattleCloudDanLevel", "Fort", "StoryChapter",
    "DiamondBuyGold", "UnitType", "Summon", "LineDungeon", "Quality", "Advert", "FloatIsland", "StoryType", "Marze",
    "UserHeadFrame", "SandTableMission", "DramaStage", "UnitVoice", "Discrete", "CardLevelAttribute", "Property",
    "EventMission", "Suit", "RoleLikingLevelReward", "Stage", "GrainPrint", "CardLikingLevelExpAttribute",
    "FirstRecharge", "RoleDialogue", "SandTableArea", "NewPlayerPuzzleChunk", "RandomName", "SkillLv", "Caption",
    "CardLevelExp", "SevenDay", "SensitiveWord", "ActivityTaskCompleteCountReward", "DormitoryDateBgRes",
    "DormitoryDateCake", "AtkElement", "HandBookSpecies", "Shop", "ActivitySandTableArea", "LineDungeonType",
    "NewPlayerBookTap", "FloatIslandTask", "CardFuncType", "Item", "DormitoryLevelExp", "ShopGoods", "CardSkinShop",
    "ItemBackpackType", "SandTableStarCondition", "UserHeadPortrait", "Activity", "ExploreEventMission",
    "DormitoryDateQuestion", "Dialogue", "ExpMission", "Source", "Localization", "GrainPrintStarLevel", "Buff",
    "DailyQuestQuality", "EquipLevelExp", "GuildFightMission", "FortRank", "SceneRes", "PlayerGuide",
    "ActivityResourceGive", "DungeonType", "MarzeCampCardDialogue", "LineDungeonTask", "Job", "QuestActive",
    "HideTask", "DormitoryCakeType", "EquipSecondAttribute", "ActivityTrialMission2", "MarzeCamp", "MailConfig",
    "DiamondBuyExecution", "Badge", "ActivityLimitGift", "DormitoryDate", "MarzeMap", "WorldBossRank",
    "ActivityTask", "CardFettersLevel", "CardFettersQualityAddition", "NewPlayerPuzzle", "Drama", "HandBookEquip",
    "DiamondBuyPhyiscal", "RoleLikingUpgrade", "HandBookTravel", "FloatIslandRank", "GuildFightReward",
    "ActivitySevenDay", "Talent", "PlayerTip", "ExploreEvent", "ActivityTrialMission", "DailyQuestScenario",
    "WeeklyCard", "Race", "DailyMission", "DormitoryDateStory", "GuildFlag", "Role", "PrivateLetter",
    "EventMissionPosition", "CardSkin", "WorldBossRobot", "Story", "MarzeChest", "ActivityShopGoods",
    "ModelCondition", "ActivityModuleData", "ActivityWeeklyCard", "ActivityGrowBuy", "Equip",
    "CardFettersAttribute", "MonthSign", "DailyQuest", "BattleCardSound", "ActivityCurrency", "Group", "Enemy",
    "MarzeMapBox", "NewPlayerBookTask", "NewPlayerChipExchange", "CardConstruction", "EnemyTeam", "Drop",
    "MarzeMission", "Resources", "CardFettersUp", "HideMission", "UnitInteract", "BattleCloudRankReward",
    "AssistRobot", "UnitRecord", "SelfType", "Card", "PayExtract", "EquipPart", "CardBreak", "CumulativeRecharge",
    "MarzeShopGoods", "CardEffPoint", "WorldBossMission", "Skill", "Experience", "ActivityGrowTask",
    "SuitAttribute", "RoleLevelAttribute"};
// clang-format on

} // namespace

std::span<const std::string_view> CsvDataManager::csvFileName() { return kLoadingOrder; }

CsvDataManager::CsvDataManager() {
    for (const auto name : csvFileName()) {
        // The pointers are only borrowed: tables are found by name here and never deleted by this
        // class. A name without a table stops the construction, so the later loops need no check
        // for null.
        auto* table = TableBase::Named(name);
        if (!table) throw std::logic_error(fmt::format("the table {} stands in no RegisterTables", name));
        tables_.push_back(table);
    }
}

void CsvDataManager::LoadAll() {
    // Both bundles must be loaded before the tables fetch their files from them. The resources
    // bundle goes first.
    AssetLoadManager::LoadAllAsset<TextAsset>(ResourcesCSVData::RESOURCES_CONFIG_BUNDLE);
    AssetLoadManager::LoadAllAsset<TextAsset>(CONFIG_BUNDLE);
    fillAllBytes();
    loadAllData();
}

void CsvDataManager::fillAllBytes() {
    // This is a pass of its own, so every table has fetched its file before the first one reads
    // its rows.
    for (auto* table : tables_) table->fillBytes(table->Name());
}

void CsvDataManager::loadAllData() {
    for (auto* table : tables_) table->loadData(table->Name());
    // The list holds pointers to rows of the loading before, so it must not outlive a new one. The
    // next call of GetReSourceInfos() fills it again.
    startingWith_.clear(); // an update may have brought other bundles
}

void CsvDataManager::DropEarlierRows() {
    // Pointers to replaced rows are invalid after this, so nobody may still hold any.
    for (auto* table : tables_) table->DropEarlier();
}

const ResourcesCSVDataInfo* CsvDataManager::GetResourceInfo(const std::string& bundleName) const {
    const auto& rows = ResourcesCSVData::Instance().OfBundle(bundleName);
    // Where a bundle has several rows, the last one stands for it: of rows A, B and C this returns
    // C.
    return rows.empty() ? nullptr : rows.back();
}

const ResourcesCSVDataInfo* CsvDataManager::GetReSourceInfo(const std::string& bundleName,
                                                            std::string_view assetName) const {
    const auto& rows = ResourcesCSVData::Instance().OfBundle(bundleName);
    // The search is linear and compares the exact name, within the rows of this one bundle. If an
    // asset is listed twice, the first row wins, unlike in GetResourceInfo().
    const auto found = std::ranges::find(rows, assetName, &ResourcesCSVDataInfo::asset_name);
    return found == rows.end() ? nullptr : *found;
}

const ResourcesCSVData::Rows& CsvDataManager::GetReSourceInfos(std::string_view startwith,
                                                               std::string_view startwith1) {
    // Only an answer with rows is kept. If a first call for "ui_" finds three rows, a call for
    // "sound_" gets the same three; if it finds none, the next call searches anew with its own
    // texts.
    if (!startingWith_.empty()) return startingWith_;
    for (const auto& row : ResourcesCSVData::Instance().mDataInfoList()) {
        const auto& bundle = row.assetbundle_name;
        // Every text begins with the empty one, so an empty second text has to be skipped or it
        // would let all rows in. An empty first text does match every row.
        if (bundle.starts_with(startwith) || (!startwith1.empty() && bundle.starts_with(startwith1)))
            startingWith_.push_back(&row);
    }
    return startingWith_;
}

} // namespace game
