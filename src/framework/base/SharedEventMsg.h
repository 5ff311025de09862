/*
 * Gives each event a fixed text under which posters and listeners meet, so that the two sides
 * share a constant and need not know each other. Every entry is an inline constexpr view of a
 * string literal: it needs no set-up at start, and its characters last as long as the program, so
 * a view of them may be kept. No two entries have the same text, and this must stay so, since
 * equal texts would be one event. Neither the values that go along with an event nor the bus that
 * carries it are recorded here; poster and listener have to agree on both.
 */
#pragma once
#include <string_view>

/// The names of the events on the two buses. The text is the key, and a few texts are not the name of their constant:
/// poster and listener both use the constant, never a literal. A new event is a constant beside its model, like
/// kMazeMapReplaced, since most of the game is compiled again when this file changes.
namespace game::SharedEventMsg {

// Connection and log-in
inline constexpr std::string_view LOGIN_REPEAT = "LoginRepeat";
// A mistyped constant doesn't compile, whereas a mistyped literal is simply another key, and the
// listener would wait for it in silence. The compiler can only help those who go through the
// constant.
inline constexpr std::string_view CONNECT_CLOSE = "ConnectClose";
// Name and text share this spelling. A new name has to reach all users in the same change, or they
// no longer compile; a new text reaches them through the constant, provided that no other entry
// has it.
inline constexpr std::string_view RefrshLoginUI = "RefrshLoginUI";
inline constexpr std::string_view LoginSuccesseRefreshUI = "LoginSuccesseRefreshUI";
// This key and the two after it are separate, and no entry stands for all three. A listener that
// wants each of these cases has to register for each of them.
inline constexpr std::string_view Mgr_HTTP_CONNECT_FAIL = "Mgr_HTTP_CONNECT_FAIL";
inline constexpr std::string_view Mgr_HTTP_SERVER_FAIL = "Mgr_HTTP_SERVER_FAIL";
inline constexpr std::string_view Mgr_SOCKET_SERVER_FAIL = "Mgr_SOCKET_SERVER_FAIL";
// Spelt with a single N in RECONECT, in the name and in the text alike, so a search for RECONNECT
// doesn't lead here.
inline constexpr std::string_view Mgr_SOCKET_RECONECT_SUCCESS_IN_BATTLE = "Mgr_SOCKET_RECONECT_SUCCESS_IN_BATTLE";
// A prefix such as MgrToSDK_ is merely a part of the text. Nothing in this header sorts or routes
// by it, and there is no way here to name a whole family: each key is listened for by itself.
inline constexpr std::string_view MgrToSDK_LOGON = "MgrToSDK_LOGON";
inline constexpr std::string_view MgrToSDK_LOGOFF = "MgrToSDK_LOGOFF";
inline constexpr std::string_view MgrToSDK_SWITCH = "MgrToSDK_SWITCH";
inline constexpr std::string_view MgrToSDK_ONSDKPAYMASK = "MgrToSDK_ONSDKPAYMASK";

// The city, pages and sound
inline constexpr std::string_view REFRESH_MAIN_CITY_UI = "Refresh_MainCityUI";
// The text is "refreshHurrytemplate", with a small r and a small t. Views compare character by
// character, so a literal spelt like the constant would be a different key.
inline constexpr std::string_view RefreshHurryTemplate = "refreshHurrytemplate";
inline constexpr std::string_view MODEL_OPEN = "MODEL_OPEN";
// The next key begins with the whole text of this one. They stay apart only as long as keys are
// compared in full; a comparison by prefix would take the second for the first.
inline constexpr std::string_view GAME_SOUND_CHANGE = "GAME_SOUND_CHANGE";
inline constexpr std::string_view GAME_SOUND_CHANGE_SILEBCE = "GAME_SOUND_CHANGE_SILEBCE";
inline constexpr std::string_view ENTER_MAIN_SCENE = "ENTER_MAIN_SCENE";
inline constexpr std::string_view SORT_TYPE_CHANGE = "SORT_TYPE_CHANGE";
inline constexpr std::string_view MARQUEE_ADD_EVENT = "MARQUEE_ADD_EVENT";
inline constexpr std::string_view MARQUEE_UPDATE_EVENT = "MARQUEE_UPDATE_EVENT";
// The windows below have a key for showing and one for hiding, but this one has no counterpart for
// hiding in the list. Code that keeps a shown state by it must learn of the end in another way.
inline constexpr std::string_view MsgMainCityShow = "MsgMainCityShow";
inline constexpr std::string_view MsgWindowShow = "MsgWindowShow";
inline constexpr std::string_view MsgWindowHide = "MsgWindowHide";
// Belongs together with Msg_UE_End. Whoever keeps a state between the two has to listen for both,
// as neither text implies the other.
inline constexpr std::string_view Msg_UE_Begin = "Msg_UE_Begin";
inline constexpr std::string_view Msg_UE_End = "Msg_UE_End";
inline constexpr std::string_view MsgClickDown = "MsgClickDown";
// Begins with MsgToUI_, while the many keys further down begin with MgrToUI_. The one letter makes
// it a different text, and a search for the usual prefix passes it by.
inline constexpr std::string_view MsgToUI_FreshPageUserUI = "MsgToUI_FreshPageUserUI";

// Tutorial and stories
inline constexpr std::string_view MgrToUI_StoryStart = "MgrToUI_StoryStart";
inline constexpr std::string_view ADD_STORY_MSG = "ADD_STORY_MSG";
inline constexpr std::string_view STORY_STATUS_MSG = "STORY_STATUS_MSG";
// The texts of this and MsgGuideShow differ in the last word alone. A listener that follows the
// state needs the pair; with one of them it would see a change in one direction only.
inline constexpr std::string_view MsgGuideHide = "MsgGuideHide";
inline constexpr std::string_view MsgGuideShow = "MsgGuideShow";
inline constexpr std::string_view MsgGuideCardLevel = "MsgGuideCardLevel";
inline constexpr std::string_view MsgGuideNotify = "MsgGuideNotify";
// This key and the next stand here although their prefix is that of the guild groups further down.
// The place in the list has no effect on the value, so they can be moved without a change for
// their users.
inline constexpr std::string_view GUILD_CHAT_HISTORY = "GUILD_CHAT_HISTORY";
inline constexpr std::string_view GUILD_FIGHT_FORT_HISTORY = "GUILD_FIGHT_FORT_HISTORY";

// The player
inline constexpr std::string_view RefreshPlayerProperty = "refreshPlayerProperty";
// Starts with a capital R in the text too, unlike RefreshPlayerProperty above, whose text starts
// with a small one. The style of one entry says nothing about the next.
inline constexpr std::string_view RefreshPlayerLevelChange = "RefreshPlayerLevelChange";
// PHYSCIAL is spelt in this way here and in BUY_PHYSCIAL_RETURN. Both names and both texts agree
// on it, so search for that form to find the two together.
inline constexpr std::string_view HasPhyscialReward = "HasPhyscialReward";
inline constexpr std::string_view BuyGoldCountChange = "BuyGoldCountChange";
inline constexpr std::string_view BUY_PHYSCIAL_RETURN = "BUY_PHYSCIAL_RETURN";
inline constexpr std::string_view RENAME_RETURN = "RENAME_RETURN";
// The text has RES in front, which the name lacks: "RESMODOFY_SEX_SUCCESS". Someone who meets the
// text while tracing events finds the constant by searching for the text in this header, not by
// taking it for a name.
inline constexpr std::string_view MODOFY_SEX_SUCCESS = "RESMODOFY_SEX_SUCCESS";
inline constexpr std::string_view SET_ASSISTOR_SUCCESS = "SET_ASSISTOR_SUCCESS";
inline constexpr std::string_view SET_EDIT_SIGN_SUCCESS = "SET_EDIT_SIGN_SUCCESS";

// Items, equipment and rewards
inline constexpr std::string_view RewardTipsPost = "RewardTipsPost";
// CommonRewardPost and Close_Common_Reward, two lines below, don't share a spelling: one is
// written without underscores. A search for either form finds just one of them.
inline constexpr std::string_view CommonRewardPost = "CommonRewardPost";
inline constexpr std::string_view BackpackItemChangeUI = "BackpackItemChangeUI";
inline constexpr std::string_view Close_Common_Reward = "Close_Common_Reward";
inline constexpr std::string_view RefreshEquipLevelExp = "RefreshEquipLevelExp";
inline constexpr std::string_view CLICK_EQUIP_OPEN_EQUIP_PANEL = "CLICK_EQUIP_OPEN_EQUIP_PANEL";
inline constexpr std::string_view UNLOAD_ROLE_EQUIP_RETURN = "UNLOAD_ROLE_EQUIP_RETURN";
inline constexpr std::string_view EQUIP_STRENGTHEN_RETURN = "EQUIP_STRENGTHEN_RETURN";
// A complete key, and also the beginning of ITEM_USE_RETURN1. To post one doesn't reach the
// listeners of the other. The digit is the whole difference, so check it when copying a line that
// uses either.
inline constexpr std::string_view ITEM_USE_RETURN = "ITEM_USE_RETURN";
inline constexpr std::string_view ITEM_USE_RETURN1 = "ITEM_USE_RETURN1";
// Has a twin among the cards, HANDBOOK_MEMORY_RP_REFRESH_MSG. The two texts differ in one word,
// and there is no common key for both.
inline constexpr std::string_view HANDBOOK_EQUIP_RP_REFRESH_MSG = "HANDBOOK_EQUIP_RP_REFRESH_MSG";
// Differs from the next key only by CARD in the place of ITEM. Mixing up the two compiles without
// a word, since all constants have the same type.
inline constexpr std::string_view USE_CARD_SELECT_TICKET_RETURN = "USE_CARD_SELECT_TICKET_RETURN";
inline constexpr std::string_view USE_ITEM_SELECT_TICKET_RETURN = "USE_ITEM_SELECT_TICKET_RETURN";
// Here RETURN comes first, as in RETURN_ROLE_CONCLUDE and RETURN_FLUSH_SHOP, while most entries
// with that word have it at or near the end. Look for both forms before adding a key for the same
// thing.
inline constexpr std::string_view RETURN_EQUIP_FORGE = "RETURN_EQUIP_FORGE";
// The prefix is written MGRTOUI_ in capitals, which sets it apart from MgrToUI_. Only a search
// that ignores case finds the two kinds together.
inline constexpr std::string_view MGRTOUI_ITEM_SALE_SUCCESS = "MGRTOUI_ITEM_SALE_SUCCESS";
inline constexpr std::string_view UI_EQUIP_LOCK_STATE_UPDATE = "UI_EQUIP_LOCK_STATE_UPDATE";

// Roles
inline constexpr std::string_view RoleAddUI = "RoleAddUI";
// The liking and power keys exist once for roles and once for cards, as CardLikingChangeUI and
// CardPowerChangeUI. They aren't linked: a view that shows both has to register for both.
inline constexpr std::string_view RoleLikingChangeUI = "RoleLikingChangeUI";
inline constexpr std::string_view RolePowerChangeUI = "RolePowerChangeUI";
inline constexpr std::string_view RoleLikingLevelUpResult = "RoleLikingLevelUpResult";
// RoleConcludeClose and RETURN_ROLE_CONCLUDE below are keys of their own. Code that waits for one
// of the three gets nothing from the others, however close the names are.
inline constexpr std::string_view ROLE_CONCLUDE_SUCCESS = "ROLE_CONCLUDE_SUCCESS";
inline constexpr std::string_view ROLE_ENSURE_QUEST_SUCCESS = "ROLE_ENSURE_QUEST_SUCCESS";
// Begins with RELO and not ROLE, in both name and text. A search for ROLE_QUEST finds
// ROLE_QUEST_INFO_CHANGE but not this one.
inline constexpr std::string_view RELO_QUEST_UNLOCK_SUCCESS = "RELO_QUEST_UNLOCK_SUCCESS";
inline constexpr std::string_view ROLE_QUEST_INFO_CHANGE = "ROLE_QUEST_INFO_CHANGE";
inline constexpr std::string_view RefreshTalentUI = "RefreshTalentUI";
inline constexpr std::string_view RoleConcludeClose = "RoleConcludeClose";
inline constexpr std::string_view RETURN_ROLE_CONCLUDE = "RETURN_ROLE_CONCLUDE";
inline constexpr std::string_view ROLE_LIKING_TASK_LIST_CHANGE = "ROLE_LIKING_TASK_LIST_CHANGE";

// Cards
inline constexpr std::string_view CARD_ADD_CHANGE_UI = "CARD_ADD_CHANGE_UI";
inline constexpr std::string_view CARD_CHANGE_SKIN_UI = "CARD_CHANGE_SKIN_UI";
// Stands apart from CARD_FETTER_UP_RESULT_SUCCESS further down: the batch has its own key. A
// listener that must react to either kind needs both.
inline constexpr std::string_view CARD_BATCH_FETTER_UP_RETURN = "CARD_BATCH_FETTER_UP_RETURN";
inline constexpr std::string_view CardChangeUI = "CardChangeUI";
inline constexpr std::string_view CardLikingChangeUI = "CardLikingChangeUI";
inline constexpr std::string_view CardPowerChangeUI = "CardPowerChangeUI";
inline constexpr std::string_view CardLockMsgResult = "CardLockMsgResult";
// The first word is written Card_ here and in the next key, whereas the neighbours have CARD_ or
// Card without an underscore. Case counts when views are compared, so all three styles are
// different beginnings.
inline constexpr std::string_view Card_BREAK_UP_CHANGE = "Card_BREAK_UP_CHANGE";
inline constexpr std::string_view Card_BREAK_UP_RETURN_SUCCESS = "Card_BREAK_UP_RETURN_SUCCESS";
inline constexpr std::string_view RESOLVE_CARD_RESULT_RETURN = "RESOLVE_CARD_RESULT_RETURN";
inline constexpr std::string_view AUTO_SELECT_CARDS = "AUTO_SELECT_CARDS";
inline constexpr std::string_view CARD_LIKING_LEVEL_UP_SUCCESS_RETURN = "CARD_LIKING_LEVEL_UP_SUCCESS_RETURN";
inline constexpr std::string_view TEMP_CARD_CHANGE = "TEMP_CARD_CHANGE";
inline constexpr std::string_view HANDBOOK_MEMORY_RP_REFRESH_MSG = "HANDBOOK_MEMORY_RP_REFRESH_MSG";
inline constexpr std::string_view CARD_STRENGTHEN_SUCCESS = "CARD_STRENGTHEN_SUCCESS";
inline constexpr std::string_view CARD_BOX_NUM_CHANGE = "CARD_BOX_NUM_CHANGE";
// The endings of this group vary in order: SUCCESS_RESULT here, RESULT_SUCCESS in the next key,
// SUCCESS_RETURN for the liking level and RETURN_SUCCESS for the break-up. The name can't be put
// together by analogy; look it up.
inline constexpr std::string_view CARD_SKILL_LEVEL_UP_SUCCESS_RESULT = "CARD_SKILL_LEVEL_UP_SUCCESS_RESULT";
inline constexpr std::string_view CARD_FETTER_UP_RESULT_SUCCESS = "CARD_FETTER_UP_RESULT_SUCCESS";
inline constexpr std::string_view FETTER_CONTENT_OPEN_SELECT_PANEL = "FETTER_CONTENT_OPEN_SELECT_PANEL";
inline constexpr std::string_view CARD_DELETE_RETURN = "CARD_DELETE_RETURN";
inline constexpr std::string_view CARDINFO_CHANGE_PREVIEW_SKIN = "CARDINFO_CHANGE_PREVIEW_SKIN";
inline constexpr std::string_view CARD_RESET_RETURN = "CARD_RESET_RETURN";

// Grain prints
inline constexpr std::string_view GRAIN_PRINT_INLAY = "GRAIN_PRINT_INLAY";
// The two keys for inlaying are a pair that differs by UN alone. Since neither text contains the
// other, even a search for the full name of one doesn't bring up its opposite.
inline constexpr std::string_view GRAIN_PRINT_UNINLAY = "GRAIN_PRINT_UNINLAY";
// From here on each kind of change to a grain print has its own key, and none covers them all. A
// view that depends on several of these values has to listen for each.
inline constexpr std::string_view GRAIN_PRINT_LEVEL_EXP_CHANGE = "GRAIN_PRINT_LEVEL_EXP_CHANGE";
inline constexpr std::string_view GRAIN_PRINT_STAR_CHANGE = "GRAIN_PRINT_STAR_CHANGE";
inline constexpr std::string_view GRAIN_PRINT_BIND_CHANGE = "GRAIN_PRINT_BIND_CHANGE";
inline constexpr std::string_view GRAIN_PRINT_SORT_CHANGE = "GRAIN_PRINT_SORT_CHANGE";

// Card draws
inline constexpr std::string_view EXTRACT_CARD_RETURN_SUCCESS = "EXTRACT_CARD_RETURN_SUCCESS";
// This text is the beginning of EXTRACT_CARD_RETURN_SUCCESS above. The longer one isn't a special
// case of it as far as the keys go: a listener for this one isn't reached by posting the other.
inline constexpr std::string_view EXTRACT_CARD_RETURN = "EXTRACT_CARD_RETURN";
// NOTICE_CARD_POOL_CHANGE and REFRESH_CARD_POOL_CHANGE differ in their first word only. Both are
// live keys as far as this list goes, so don't fold them into one without looking at the listeners
// of each.
inline constexpr std::string_view NOTICE_CARD_POOL_CHANGE = "NOTICE_CARD_POOL_CHANGE";
inline constexpr std::string_view NOTICE_EXECHANGE_CARD_SUCC = "NOTICE_EXECHANGE_CARD_SUCC";
inline constexpr std::string_view REFRESH_CARD_POOL_CHANGE = "REFRESH_CARD_POOL_CHANGE";
inline constexpr std::string_view MgrCardPool_CLOSE_IN_HANDLE = "MgrCardPool_CLOSE_IN_HANDLE";

// Missions and teams
inline constexpr std::string_view LINE_DUNGEON_TASK_CHANGE = "LINE_DUNGEON_TASK_CHANGE";
inline constexpr std::string_view ReceiveSetGroup = "ReceiveSetGroup";
// Without case and underscores this reads the same as SANDTABLE_AREA_STAR_CHANGE below, yet the
// two are different keys. A poster and a listener that pick one each never meet, and nothing
// reports it.
inline constexpr std::string_view SandtableAreaStarChange = "SandtableAreaStarChange";
// FRESH and REFRESH are both in use: this key has the short form and HIDE_MISSION_REFRESH has the
// long one. A search for FRESH finds both, a search for REFRESH misses this one.
inline constexpr std::string_view EVENT_MISSION_FRESH = "EVENT_MISSION_FRESH";
inline constexpr std::string_view EXPLORE_EVENT_FRESH = "EXPLORE_EVENT_FRESH";
inline constexpr std::string_view GROUP_CHANGE_MSG = "GROUP_CHANGE_MSG";
inline constexpr std::string_view TRIGGER_EVENT_MISSION_TIP = "TRIGGER_EVENT_MISSION_TIP";
inline constexpr std::string_view SANDTABLE_AREA_STAR_CHANGE = "SANDTABLE_AREA_STAR_CHANGE";
inline constexpr std::string_view SANDTABLE_AREA_STAR_REWARD_RECEIVE = "SANDTABLE_AREA_STAR_REWARD_RECEIVE";
inline constexpr std::string_view HIDE_MISSION_REFRESH = "HIDE_MISSION_REFRESH";
inline constexpr std::string_view RecevLineResult = "RecevLineResult";
inline constexpr std::string_view SWEEP_MISSION_RETURN = "SWEEP_MISSION_RETURN";
// Writes SAND_TABLE with an underscore, unlike the SANDTABLE keys above. Searching for one form
// leaves out the other.
inline constexpr std::string_view SAND_TABLE_MISSION_CHANGE = "SAND_TABLE_MISSION_CHANGE";

// Tasks
inline constexpr std::string_view ReceiveTaskReward = "ReceiveTaskReward";
// The text is also the end of ActivityTaskActiveRewardTipsClick among the activities. Events for
// the one don't arrive at the other, so shared code for both kinds of tasks has to be told which
// key to use.
inline constexpr std::string_view TaskActiveRewardTipsClick = "TaskActiveRewardTipsClick";
// This group has keys for adding and changing a task but none for removing one, in contrast to the
// tasks of the floating islands, which have all three. A copy of the list kept by these two alone
// would not learn of removals.
inline constexpr std::string_view MgrToData_ADD_TASK = "MgrToData_ADD_TASK";
inline constexpr std::string_view MgrToData_CHANGE_TASK = "MgrToData_CHANGE_TASK";
inline constexpr std::string_view MgrToData_Active_Receive_TASK = "MgrToData_Active_Receive_TASK";
inline constexpr std::string_view MgrToData_Active_Change = "MgrToData_Active_Change";

// Shops
inline constexpr std::string_view SELECT_SHOP_TAP = "SELECT_SHOP_TAP";
inline constexpr std::string_view UI_SHOP_MALL_FRESH_TIME = "UI_SHOP_MALL_FRESH_TIME";
inline constexpr std::string_view UI_SHOP_CARD_SKIN_FRESH_TIME = "UI_SHOP_CARD_SKIN_FRESH_TIME";
inline constexpr std::string_view UI_SHOP_CARD_SKIN_SELECT = "UI_SHOP_CARD_SKIN_SELECT";
// Adding, deleting and updating each have a key, for this one and the next two. A view that
// mirrors the set has to handle all three, or it keeps entries that are gone or shows old values.
inline constexpr std::string_view UI_SHOP_CARD_SKIN_ADD = "UI_SHOP_CARD_SKIN_ADD";
inline constexpr std::string_view UI_SHOP_CARD_SKIN_DELETE = "UI_SHOP_CARD_SKIN_DELETE";
inline constexpr std::string_view UI_SHOP_CARD_SKIN_UPDATE = "UI_SHOP_CARD_SKIN_UPDATE";
inline constexpr std::string_view SELECT_GOODS = "SELECT_GOODS";
// Continues the text of SELECT_GOODS. Keep comparisons exact: by prefix, a listener for the
// shorter key would also take this one.
inline constexpr std::string_view SELECT_GOODS_BEFOR_FRESH = "SELECT_GOODS_BEFOR_FRESH";
inline constexpr std::string_view RETURN_FLUSH_SHOP = "RETURN_FLUSH_SHOP";
inline constexpr std::string_view BUY_GOODS_SUCCES = "BUY_GOODS_SUCCES";
// SHOPING has one P here and in SHOPING_MALL_BUY_SUCCES, but two in CLICK_SHOPPING_MALL_SMALL_TAB
// and SHOPPING_MALL_ADD_REDDOT_GOODS. Searching for MALL finds both spellings, along with
// UI_SHOP_MALL_FRESH_TIME.
inline constexpr std::string_view FLUSH_SHOPING_MALL = "FLUSH_SHOPING_MALL";
inline constexpr std::string_view SHOPING_MALL_BUY_SUCCES = "SHOPING_MALL_BUY_SUCCES";
inline constexpr std::string_view MYSTERY_TRADER_LIKING_CHANGE = "MYSTERY_TRADER_LIKING_CHANGE";
inline constexpr std::string_view CLICK_SHOPPING_MALL_SMALL_TAB = "CLICK_SHOPPING_MALL_SMALL_TAB";
inline constexpr std::string_view SHOPPING_MALL_ADD_REDDOT_GOODS = "SHOPPING_MALL_ADD_REDDOT_GOODS";

// Recharging
inline constexpr std::string_view FIRST_RECHANGE_UPDATE = "FIRST_RECHANGE_UPDATE";
// Both FIRST_ keys say RECHANGE, while the others of this section that use the word say RECHARGE.
// Since name and text agree, only searches are affected.
inline constexpr std::string_view FIRST_RECHANGE_RECEIVE_AWARD = "FIRST_RECHANGE_RECEIVE_AWARD";
inline constexpr std::string_view CUMRECHARGE_STATU_UPDATE = "CUMRECHARGE_STATU_UPDATE";
inline constexpr std::string_view CUMRECHARGE_RECEIVE_SUCCESS = "CUMRECHARGE_RECEIVE_SUCCESS";
inline constexpr std::string_view LIMIT_GIFT_RECHARGE = "LIMIT_GIFT_RECHARGE";
// The weekly cards have one key for the reward and one each for adding and removing. They are
// independent texts, so a page that shows all of it registers three times.
inline constexpr std::string_view WEEKLY_CARD_REWARD = "WEEKLY_CARD_REWARD";
inline constexpr std::string_view WEEKLY_CARD_ADD = "WEEKLY_CARD_ADD";
inline constexpr std::string_view WEEKLY_CARD_REMOVE = "WEEKLY_CARD_REMOVE";

// Activities
inline constexpr std::string_view ActivityTaskActiveRewardTipsClick = "ActivityTaskActiveRewardTipsClick";
inline constexpr std::string_view ACTIVITY_SHOP_GOODS_CHANGE = "ACTIVITY_SHOP_GOODS_CHANGE";
inline constexpr std::string_view NOTICE_ADD_ACTIVITY_TASK = "NOTICE_ADD_ACTIVITY_TASK";
inline constexpr std::string_view NOTICE_UPDATE_ACTIVITY_TASK = "NOTICE_UPDATE_ACTIVITY_TASK";
// Begins with the full text of NOTICE_UPDATE_ACTIVITY_TASK, the key before it, and is nevertheless
// another event. The literal stands on a line of its own for its length only; the line break isn't
// part of the text.
inline constexpr std::string_view NOTICE_UPDATE_ACTIVITY_TASK_COMPLETE_PROGRESS_REWARD =
    "NOTICE_UPDATE_ACTIVITY_TASK_COMPLETE_PROGRESS_REWARD";
inline constexpr std::string_view NOTICE_ACTIVITY_SAND_AREA_ADD = "NOTICE_ACTIVITY_SAND_AREA_ADD";
// Several keys report a change of area stars for activities: this one,
// ACTIVITY_SANDTABLE_AREA_STAR_CHANGE, Activity_SandtableAreaStarChange and the two with BOSS.
// Before using one, look at which of them the poster in question uses, since the names don't tell
// them apart.
inline constexpr std::string_view NOTICE_ACTIVITY_SAND_AREA_STAR_CHANGE = "NOTICE_ACTIVITY_SAND_AREA_STAR_CHANGE";
inline constexpr std::string_view NOTICE_ACTIVITY_SAND_AREA_STAR_RECEIVE_REWARD =
    "NOTICE_ACTIVITY_SAND_AREA_STAR_RECEIVE_REWARD";
// Speaks of the mission where the keys above speak of the area, and the next one has STATUS in the
// place of STAR. Each combination is a separate text, so a listener for one level isn't told of
// the other.
inline constexpr std::string_view NOTICE_ACTIVITY_SAND_MISSION_STAR_CHANGE = "NOTICE_ACTIVITY_SAND_MISSION_STAR_CHANGE";
inline constexpr std::string_view NOTICE_ACTIVITY_SAND_MISSION_STATUS_CHANGE =
    "NOTICE_ACTIVITY_SAND_MISSION_STATUS_CHANGE";
// The pair for stars and status comes back as TRIAL2 at the end of this section. The digit stands
// in the middle, so neither text is the beginning of its counterpart, and each trial needs its own
// listeners.
inline constexpr std::string_view NOTICE_ACTIVITY_TRIAL_STAR_CHANGE = "NOTICE_ACTIVITY_TRIAL_STAR_CHANGE";
inline constexpr std::string_view NOTICE_ACTIVITY_TRIAL_STATUS_CHANGE = "NOTICE_ACTIVITY_TRIAL_STATUS_CHANGE";
inline constexpr std::string_view NOTICE_ACTIVITY_BOSS_STATUS_CHANGE = "NOTICE_ACTIVITY_BOSS_STATUS_CHANGE";
inline constexpr std::string_view SEVEN_DAY_REWARD_RECEIVED_RETURN = "SEVEN_DAY_REWARD_RECEIVED_RETURN";
inline constexpr std::string_view SEVEN_DAY_REWARD_ADD = "SEVEN_DAY_REWARD_ADD";
inline constexpr std::string_view ACTIVITY_CURRENCY_CHANGE = "ACTIVITY_CURRENCY_CHANGE";
inline constexpr std::string_view ACTIVITY_TASK_RESET = "ACTIVITY_TASK_RESET";
inline constexpr std::string_view RESOURCE_GIVE_ACTIVITY_UPDATE = "RESOURCE_GIVE_ACTIVITY_UPDATE";
inline constexpr std::string_view ACTIVITY_SANDTABLE_AREA_STAR_CHANGE = "ACTIVITY_SANDTABLE_AREA_STAR_CHANGE";
inline constexpr std::string_view ACTIVITY_SANDTABLE_AREA_STAR_REWARD_RECEIVE =
    "ACTIVITY_SANDTABLE_AREA_STAR_REWARD_RECEIVE";
// Equals ACTIVITY_SANDTABLE_AREA_STAR_CHANGE above except for case and underscores, which is
// enough to make it a different key. The BOSS variants below come in the same two spellings.
inline constexpr std::string_view Activity_SandtableAreaStarChange = "Activity_SandtableAreaStarChange";
inline constexpr std::string_view ACTIVITY_SANDTABLE_BOSS_AREA_STAR_CHANGE = "ACTIVITY_SANDTABLE_BOSS_AREA_STAR_CHANGE";
inline constexpr std::string_view ACTIVITY_SANDTABLE_BOSS_AREA_STAR_REWARD_RECEIVE =
    "ACTIVITY_SANDTABLE_BOSS_AREA_STAR_REWARD_RECEIVE";
inline constexpr std::string_view NOTICE_ACTIVITY_BOSS_SAND_AREA_STAR_RECEIVE_REWARD =
    "NOTICE_ACTIVITY_BOSS_SAND_AREA_STAR_RECEIVE_REWARD";
inline constexpr std::string_view Activity_BOSS_SandtableAreaStarChange = "Activity_BOSS_SandtableAreaStarChange";
// The next key is this text with a 1 behind it. They are separate events; a listener that needs
// both has to name both.
inline constexpr std::string_view Fresh_Activity_Data = "Fresh_Activity_Data";
inline constexpr std::string_view Fresh_Activity_Data1 = "Fresh_Activity_Data1";
// The keys with ExtractPay in them are separate steps and don't imply each other. The header fixes
// no order between them either: a listener can't conclude from one that another has been posted.
inline constexpr std::string_view Activity_ResExtractPay = "Activity_ResExtractPay";
inline constexpr std::string_view Activity_ExtractPayAniComplete = "Activity_ExtractPayAniComplete";
inline constexpr std::string_view Activity_ResSetExtractPayIndex = "Activity_ResSetExtractPayIndex";
inline constexpr std::string_view Activity_ExtractPayInfoChange = "Activity_ExtractPayInfoChange";
inline constexpr std::string_view NOTICE_UPDATE_ACTIVITY_GROW_TASK = "NOTICE_UPDATE_ACTIVITY_GROW_TASK";
inline constexpr std::string_view NOTICE_ACTIVITY_GROW_ACCEPT_CHANGE = "NOTICE_ACTIVITY_GROW_ACCEPT_CHANGE";
inline constexpr std::string_view MONTH_SIGN_SUCCESS = "MONTH_SIGN_SUCCESS";
inline constexpr std::string_view MgrToUI_CODE_SIGN = "MgrToUI_CODE_SIGN";
inline constexpr std::string_view MgrSevenDayActivity_CHANGE = "MgrSevenDayActivity_CHANGE";
inline constexpr std::string_view NOTICE_ACTIVITY_TRIAL2_STATUS_CHANGE = "NOTICE_ACTIVITY_TRIAL2_STATUS_CHANGE";
inline constexpr std::string_view NOTICE_ACTIVITY_TRIAL2_STAR_CHANGE = "NOTICE_ACTIVITY_TRIAL2_STAR_CHANGE";

// The book of new players
inline constexpr std::string_view NEW_PLAYER_BOOKTAP_OPEN = "NEW_PLAYER_BOOKTAP_OPEN";
// Part of this section says BOOKTAP and part says BOOK, and the two keys with CHIP and CHUNK at
// the end contain neither. Searching for NEW_PLAYER_BOOK finds the first two kinds, but not those
// two.
inline constexpr std::string_view NEW_PLAYER_BOOKTAP_TASK_RECEIVED = "NEW_PLAYER_BOOKTAP_TASK_RECEIVED";
inline constexpr std::string_view NEW_PLAYER_BOOKTAP_CHECK_CALLBACK = "NEW_PLAYER_BOOKTAP_CHECK_CALLBACK";
inline constexpr std::string_view EXCHANGE_NEW_PLAYER_CHIP = "EXCHANGE_NEW_PLAYER_CHIP";
inline constexpr std::string_view OPEN_NEW_PUZZLE_CHUNK = "OPEN_NEW_PUZZLE_CHUNK";
inline constexpr std::string_view NEW_PLAYER_BOOK_CHIP_CHANGE = "NEW_PLAYER_BOOK_CHIP_CHANGE";
inline constexpr std::string_view NEW_PLAYER_BOOK_PUZZLE_ACTIVITY = "NEW_PLAYER_BOOK_PUZZLE_ACTIVITY";
inline constexpr std::string_view NEW_PLAYER_BOOK_TASK_CHANED = "NEW_PLAYER_BOOK_TASK_CHANED";

// The maze
inline constexpr std::string_view MARZE_END_EVENT = "MARZE_END_EVENT";
// The keys of this section are spelt with MARZE, not MAZE, which matters when searching.
// TRANSFER_TO_BOX and MYSTERY_GOODS_CHANGE have neither word, so they are found only by reading
// the section.
inline constexpr std::string_view MARZE_SELECT_LAYER = "MARZE_SELECT_LAYER";
inline constexpr std::string_view MARZE_GROUP_CHANGE = "MARZE_GROUP_CHANGE";
inline constexpr std::string_view MARZE_COUNT_FLUSHTIME_CHANGE = "MARZE_COUNT_FLUSHTIME_CHANGE";
inline constexpr std::string_view START_MARZE_MAP_INFO = "START_MARZE_MAP_INFO";
inline constexpr std::string_view MARZE_MORALE_CHANGE = "MARZE_MORALE_CHANGE";
inline constexpr std::string_view MARZE_INFO_CHANGE = "MARZE_INFO_CHANGE";
inline constexpr std::string_view DEL_MARZE_BOX_FUNCIDS = "DEL_MARZE_BOX_FUNCIDS";
inline constexpr std::string_view MARZE_BALACE_REWARD = "MARZE_BALACE_REWARD";
inline constexpr std::string_view MARZE_ITEM_CHANGE = "MARZE_ITEM_CHANGE";
inline constexpr std::string_view MARZE_CHEST_REWARD_VIEW = "MARZE_CHEST_REWARD_VIEW";
inline constexpr std::string_view TRANSFER_TO_BOX = "TRANSFER_TO_BOX";
inline constexpr std::string_view MARZE_MYSTER_SHOP_GOODS_INIT = "MARZE_MYSTER_SHOP_GOODS_INIT";
// Says MYSTERY, while the shop keys beside it say MYSTER. Searching for the shorter form finds
// them all, and MYSTERY_TRADER_LIKING_CHANGE among the shops as well.
inline constexpr std::string_view MYSTERY_GOODS_CHANGE = "MYSTERY_GOODS_CHANGE";
inline constexpr std::string_view MARZE_BUFF_CHANGE = "MARZE_BUFF_CHANGE";
inline constexpr std::string_view MARZE_CAMP_DIALOGUE_FINISH_REWARD = "MARZE_CAMP_DIALOGUE_FINISH_REWARD";
inline constexpr std::string_view SELECT_MARZE_MYSTER_GOODS = "SELECT_MARZE_MYSTER_GOODS";
inline constexpr std::string_view MARZE_BOX_ALL_COMPLETE = "MARZE_BOX_ALL_COMPLETE";
inline constexpr std::string_view MARZE_GROUP_ATTRIBUTE_CHANGE = "MARZE_GROUP_ATTRIBUTE_CHANGE";
inline constexpr std::string_view MARZE_SELECT_BUFF_GET = "MARZE_SELECT_BUFF_GET";
inline constexpr std::string_view MARZE_CAMP_GET = "MARZE_CAMP_GET";
inline constexpr std::string_view ADD_NEW_MARZE = "ADD_NEW_MARZE";
inline constexpr std::string_view GIVE_UP_MARZE_RETURN = "GIVE_UP_MARZE_RETURN";
// Ends with the text of ITEM_USE_RETURN but isn't reached by it. Using an item inside the maze and
// outside of it are thus separate for listeners, and code that serves both needs two
// registrations.
inline constexpr std::string_view MARZE_ITEM_USE_RETURN = "MARZE_ITEM_USE_RETURN";
inline constexpr std::string_view MARZE_MOVE_END = "MARZE_MOVE_END";
inline constexpr std::string_view SELECT_MARZE_BUFF_USE_RETURN = "SELECT_MARZE_BUFF_USE_RETURN";
inline constexpr std::string_view ITEM_USE_TO_MARZE_MAP = "ITEM_USE_TO_MARZE_MAP";
inline constexpr std::string_view MARZE_GROUP_REVIVE_RETURN = "MARZE_GROUP_REVIVE_RETURN";
// CANCLE is the spelling in the name and in the text; MgrToUI_BoostCancle in the fights has it
// too. Search for this form when looking for keys that cancel something.
inline constexpr std::string_view CANCLE_USER_MARZEITEM = "CANCLE_USER_MARZEITEM";
inline constexpr std::string_view MARZE_INIT_CAN_PASS_ITEM = "MARZE_INIT_CAN_PASS_ITEM";
inline constexpr std::string_view MARZE_CHANGE_STATE_ITEM = "MARZE_CHANGE_STATE_ITEM";
inline constexpr std::string_view MARZE_DOOR_UNLOCK_RETURN = "MARZE_DOOR_UNLOCK_RETURN";

// The dormitory
inline constexpr std::string_view DormitoryTaskDramaAcceptAvaliableUI = "DormitoryTaskDramaAcceptAvaliableUI";
inline constexpr std::string_view DormitoryTaskDramaChangeUI = "DormitoryTaskDramaChangeUI";
// Nothing in this text points to the dormitory, the section it is listed in. As the namespace is
// shared by all sections, a general name like this is taken for the entire game.
inline constexpr std::string_view ActionFlushTime = "ActionFlushTime";
inline constexpr std::string_view DormitoryAskChangeUI = "DormitoryAskChangeUI";
inline constexpr std::string_view DormitoryNpcChangeUI = "DormitoryNpcChangeUI";
inline constexpr std::string_view DormitoryExperienceChangeUI = "DormitoryExperienceChangeUI";
inline constexpr std::string_view ExperienceTipsOpen = "ExperienceTipsOpen";
inline constexpr std::string_view ReceiveDormitoryTaskReward = "ReceiveDormitoryTaskReward";
inline constexpr std::string_view ROOM_DEFEND_SUCCESS_RETURN = "ROOM_DEFEND_SUCCESS_RETURN";
inline constexpr std::string_view BUY_EXECUTION_RETURN = "BUY_EXECUTION_RETURN";
inline constexpr std::string_view ROOM_DEFEND_REWARD_RETURN = "ROOM_DEFEND_REWARD_RETURN";
// Dormitory is spelt Domritory in this one, so a search for the usual word doesn't find it. There
// is no matching key for showing in this section.
inline constexpr std::string_view MsgHidenDomritoryUI = "MsgHidenDomritoryUI";
inline constexpr std::string_view MgrReceiveDormitoryDateSuccess = "MgrReceiveDormitoryDateSuccess";

// Mail and private letters
inline constexpr std::string_view MailChangeUI = "MailChangeUI";
inline constexpr std::string_view MailREADUI = "MailREADUI";
inline constexpr std::string_view PRIVATELETTER_ADD_TAG = "PRIVATELETTER_ADD_TAG";
// Ends in UPDATA_TAG, whereas the key for the letter below has UPDATE. Adding, updating, deleting
// and changing a tag are four keys, and a list of tags that is to stay current has to follow each.
inline constexpr std::string_view PRIVATELETTER_UPDATA_TAG = "PRIVATELETTER_UPDATA_TAG";
inline constexpr std::string_view PRIVATELETTER_DELETE_TAG = "PRIVATELETTER_DELETE_TAG";
inline constexpr std::string_view PRIVATELETTER_CHANGE_TAG = "PRIVATELETTER_CHANGE_TAG";
inline constexpr std::string_view PRIVATELETTER_CHANGE_HEADICON = "PRIVATELETTER_CHANGE_HEADICON";
inline constexpr std::string_view PRIVATELETTER_REPLY_SELECT = "PRIVATELETTER_REPLY_SELECT";
inline constexpr std::string_view PRIVATELETTER_UPDATE_LETTER = "PRIVATELETTER_UPDATE_LETTER";
inline constexpr std::string_view PRIVATELETTER_GET_REWARD = "PRIVATELETTER_GET_REWARD";
// Deletes of a series and of a tag have separate keys. Code that drops what it holds on
// PRIVATELETTER_DELETE_TAG gets no call for this one.
inline constexpr std::string_view PRIVATELETTER_DELETE_SERIES = "PRIVATELETTER_DELETE_SERIES";
inline constexpr std::string_view PRIVATELETTER_READ_STAGE = "PRIVATELETTER_READ_STAGE";

// Friends and chat
inline constexpr std::string_view MgrToUI_FreshAssistData = "MgrToUI_FreshAssistData";
inline constexpr std::string_view MgrToUI_FreshAssistFightList = "MgrToUI_FreshAssistFightList";
inline constexpr std::string_view MgrToUI_CheckPlayerInfo = "MgrToUI_CheckPlayerInfo";
inline constexpr std::string_view MgrToUI_PushFriend = "MgrToUI_PushFriend";
inline constexpr std::string_view MgrToUI_FreshApplyList = "MgrToUI_FreshApplyList";
inline constexpr std::string_view MgrToUI_FreshSearchUI = "MgrToUI_FreshSearchUI";
// Adding to the black list and deleting from it are two keys, as are agreeing to and refusing an
// application below. A view that shows the result of either choice has to listen for both halves
// of the pair.
inline constexpr std::string_view MgrToUI_AddBlackList = "MgrToUI_AddBlackList";
inline constexpr std::string_view MgrToUI_DeleteBlackList = "MgrToUI_DeleteBlackList";
inline constexpr std::string_view MgrToUI_AgreeApplyAddFriend = "MgrToUI_AgreeApplyAddFriend";
inline constexpr std::string_view MgrToUI_RefuseApplyAddFriend = "MgrToUI_RefuseApplyAddFriend";
inline constexpr std::string_view MgrToUI_SendGiftToFriend = "MgrToUI_SendGiftToFriend";
inline constexpr std::string_view MgrToUI_GotGiftToFriend = "MgrToUI_GotGiftToFriend";
inline constexpr std::string_view MgrToUI_CheckListChange = "MgrToUI_CheckListChange";
inline constexpr std::string_view MgrToUI_DeleteApplyIdFromPushList = "MgrToUI_DeleteApplyIdFromPushList";
// The friend keys with Push in them stand beside similar ones without it, such as
// MgrToUI_DeleteApplyIdFromPushList. The word can sit at the beginning or near the end, so compare
// the entire text before reusing one.
inline constexpr std::string_view MgrToUI_PushDeleteFriend = "MgrToUI_PushDeleteFriend";
inline constexpr std::string_view MgrToUI_PushFriendSendGift = "MgrToUI_PushFriendSendGift";
inline constexpr std::string_view MgrToUI_PushFreshFriendList = "MgrToUI_PushFreshFriendList";
inline constexpr std::string_view MgrToUI_PushAddFriend = "MgrToUI_PushAddFriend";
inline constexpr std::string_view MgrToUI_AddChatContent = "MgrToUI_AddChatContent";
inline constexpr std::string_view UI_FriendRedPointRefresh = "UI_FriendRedPointRefresh";
inline constexpr std::string_view MgrToUI_FreshFriendUI = "MgrToUI_FreshFriendUI";
// Local chat has its own key for added content; MgrToUI_AddChatContent doesn't cover it. A window
// that shows both kinds needs the two.
inline constexpr std::string_view MgrToUI_AddLocalChatContent = "MgrToUI_AddLocalChatContent";
inline constexpr std::string_view MgrToUI_LocalChatContentRead = "MgrToUI_LocalChatContentRead";
inline constexpr std::string_view MgrToUI_LocalChatSEND = "MgrToUI_LocalChatSEND";

// Guilds
inline constexpr std::string_view GUILD_ENTER = "GUILD_ENTER";
// FRESH stands twice in the name and in the text. Leaving one out gives an unknown constant and
// thus an error at compile time, but in a literal it would go unnoticed.
inline constexpr std::string_view GUILD_FRESH_FRESH_APPLYS = "GUILD_FRESH_FRESH_APPLYS";
inline constexpr std::string_view GUILD_DISMISS = "GUILD_DISMISS";
inline constexpr std::string_view GUILD_UPDATE_GUILD_INFO = "GUILD_UPDATE_GUILD_INFO";
// The word is written REAMOVE here, while the guild fights below have REMOVE. Removing, adding and
// updating a player are three keys, and a member list needs them all to stay right.
inline constexpr std::string_view GUILD_REAMOVE_PLAYER = "GUILD_REAMOVE_PLAYER";
inline constexpr std::string_view GUILD_ADD_PLAYER = "GUILD_ADD_PLAYER";
inline constexpr std::string_view GUILD_UPDATE_PLAYER = "GUILD_UPDATE_PLAYER";
inline constexpr std::string_view GUILD_APPLY_DONATE_ITEM = "GUILD_APPLY_DONATE_ITEM";
inline constexpr std::string_view GUILD_PLAYER_APPLY = "GUILD_PLAYER_APPLY";
inline constexpr std::string_view GUILD_CHAT_NORMAL = "GUILD_CHAT_NORMAL";
inline constexpr std::string_view GUILD_DONATE_UPDATE = "GUILD_DONATE_UPDATE";
inline constexpr std::string_view GUILD_UPDATE_ANNOUNCE = "GUILD_UPDATE_ANNOUNCE";
inline constexpr std::string_view GUILD_DONATE_ITEM_SUCCESS = "GUILD_DONATE_ITEM_SUCCESS";
inline constexpr std::string_view GUILD_DONATION_CHANGE = "GUILD_DONATION_CHANGE";
inline constexpr std::string_view GUILD_EDIT_SUCCESS = "GUILD_EDIT_SUCCESS";
inline constexpr std::string_view GUILD_PLAYER_FLUSH = "GUILD_PLAYER_FLUSH";

// Guild fights
inline constexpr std::string_view GUILD_FIGHT_STATUS_CHANGE = "GUILD_FIGHT_STATUS_CHANGE";
// This key and the two after it all deal with the allocation of forts, but a listener for the
// change isn't reached by the two that end in SUCC. None of the three texts is the beginning of
// another.
inline constexpr std::string_view GUILD_FIGHT_FORT_ALLOCATION_CHANGE = "GUILD_FIGHT_FORT_ALLOCATION_CHANGE";
inline constexpr std::string_view GUILD_FIGHT_SET_FORT_ALLOCATION_SUCC = "GUILD_FIGHT_SET_FORT_ALLOCATION_SUCC";
inline constexpr std::string_view GUILD_FIGHT_REMOVE_FORT_ALLOCATION_SUCC = "GUILD_FIGHT_REMOVE_FORT_ALLOCATION_SUCC";
inline constexpr std::string_view GUILD_FIGHT_SIGNUP_SUCC = "GUILD_FIGHT_SIGNUP_SUCC";
inline constexpr std::string_view GUILD_FIGHT_REMOVE_PEOPLE_FROM_FORT = "GUILD_FIGHT_REMOVE_PEOPLE_FROM_FORT";
inline constexpr std::string_view GUILD_FIGHT_RECV_OUT_RANK = "GUILD_FIGHT_RECV_OUT_RANK";
// Three RECV_FORT keys follow each other and differ only in their last words. Nothing but the name
// guards against taking the wrong one, since the type is the same.
inline constexpr std::string_view GUILD_FIGHT_RECV_FORT_PLAYER_RANK = "GUILD_FIGHT_RECV_FORT_PLAYER_RANK";
inline constexpr std::string_view GUILD_FIGHT_RECV_FORT_LOCATION = "GUILD_FIGHT_RECV_FORT_LOCATION";
inline constexpr std::string_view GUILD_FIGHT_RECV_FORT_INNER_RANK = "GUILD_FIGHT_RECV_FORT_INNER_RANK";
inline constexpr std::string_view GUILD_FIGHT_OPEN = "GUILD_FIGHT_OPEN";

// World boss and ranks
inline constexpr std::string_view WORLD_BOSS_RANK_FLUSH = "WORLD_BOSS_RANK_FLUSH";
inline constexpr std::string_view WORLD_BOSS_RANK_LITH = "WORLD_BOSS_RANK_LITH";
inline constexpr std::string_view WORLD_BOSS_CHANGE = "WORLD_BOSS_CHANGE";
inline constexpr std::string_view FLUSH_RANK_LIST = "FLUSH_RANK_LIST";

// Duels
inline constexpr std::string_view SINGLE_PVP_LINE_CARD_UPDATE = "SINGLE_PVP_LINE_CARD_UPDATE";
inline constexpr std::string_view SINGLE_PVP_ROLE_UPDATE = "SINGLE_PVP_ROLE_UPDATE";
inline constexpr std::string_view SINGLE_PVP_INFO_UPDATE = "SINGLE_PVP_INFO_UPDATE";
// This text is the one of the next constant with _RES behind it, although the names of the two
// constants are quite unlike.
inline constexpr std::string_view SINGLE_PVP_JIAOZHAN_PLAYER_RES = "SINGLE_PVP_JIAOZHAN_PLAYER_RES";
// The text is "SINGLE_PVP_JIAOZHAN_PLAYER" and doesn't resemble the name. A new constant called
// SINGLE_PVP_JIAOZHAN_PLAYER with its own name as text would therefore collide with this one: two
// names, one event.
inline constexpr std::string_view SINGLE_PVP_RECORD_RES = "SINGLE_PVP_JIAOZHAN_PLAYER";
inline constexpr std::string_view SINGLE_PVP_RANK_RES = "SINGLE_PVP_RANK_RES";
inline constexpr std::string_view SINGLE_PVP_BACKUP_CARD_ENTER = "SINGLE_PVP_BACKUP_CARD_ENTER";
inline constexpr std::string_view SINGLE_PVP_CARD_DEAD = "SINGLE_PVP_CARD_DEAD";
inline constexpr std::string_view SINGLE_PVP_CARD_CREATE = "SINGLE_PVP_CARD_CREATE";
inline constexpr std::string_view SINGLE_PVP_CARD_HP_UPDATE = "SINGLE_PVP_CARD_HP_UPDATE";
inline constexpr std::string_view SINGLE_PVP_BUY_SUCCESS = "SINGLE_PVP_BUY_SUCCESS";

// Fort fights
inline constexpr std::string_view FORT_FIGHT_STATION_OPEN = "FORT_FIGHT_STATION_OPEN";
// FORT_FIGHT_ and GUILD_FIGHT_FORT_ are two families with similar words. Check the beginning of
// the name, since both have keys about forts, ranks and opening.
inline constexpr std::string_view FORT_FIGHT_STATION_RES = "FORT_FIGHT_STATION_RES";
inline constexpr std::string_view FORT_FIGHT_ENTER_FORT = "FORT_FIGHT_ENTER_FORT";
inline constexpr std::string_view FORT_FIGHT_PLAYER_INFO = "FORT_FIGHT_PLAYER_INFO";
inline constexpr std::string_view FORT_FIGHT_RANK_RES = "FORT_FIGHT_RANK_RES";
inline constexpr std::string_view FORT_FIGHT_RECORD_RES = "FORT_FIGHT_RECORD_RES";
inline constexpr std::string_view FORT_FIGHT_CLOSE = "FORT_FIGHT_CLOSE";
inline constexpr std::string_view FORT_FIGHT_FORT_UPDATE = "FORT_FIGHT_FORT_UPDATE";
inline constexpr std::string_view FORT_FIGHT_OVER = "FORT_FIGHT_OVER";

// Floating islands
inline constexpr std::string_view FLOATISLAND_FIGHT_INIT = "FLOATISLAND_FIGHT_INIT";
// The text has STATION_ in it, which the name lacks: "FLOATISLAND_FIGHT_STATION_INITMAP".
// FLOATISLAND_FIGHT_INIT is the beginning of this name but not of this text.
inline constexpr std::string_view FLOATISLAND_FIGHT_INITMAP = "FLOATISLAND_FIGHT_STATION_INITMAP";
inline constexpr std::string_view FLOATISLAND_FIGHT_OPEN = "FLOATISLAND_FIGHT_OPEN";
inline constexpr std::string_view FLOATISLAND_FIGHT_CLOSE = "FLOATISLAND_FIGHT_CLOSE";
inline constexpr std::string_view FLOATISLAND_FIGHT_NEXTFLUSHTIME = "FLOATISLAND_FIGHT_NEXTFLUSHTIME";
inline constexpr std::string_view FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND = "FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND";
// Extends the text of the key before it by _WITH_STATION. Entering with a station is a separate
// event for the bus; a listener for the shorter key isn't called for it.
inline constexpr std::string_view FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND_WITH_STATION =
    "FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND_WITH_STATION";
inline constexpr std::string_view FLOATISLAND_FIGHT_PLAYER_INFO = "FLOATISLAND_FIGHT_PLAYER_INFO";
inline constexpr std::string_view FLOATISLAND_FIGHT_RANK_RES = "FLOATISLAND_FIGHT_RANK_RES";
// Here the player comes before the verb, in PLAYERENTER, and in the next key after it, in
// REMOVEPLAYER. The pair has to be followed together to keep a list of who is there.
inline constexpr std::string_view FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER =
    "FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER";
inline constexpr std::string_view FLOATISLAND_FIGHT_FLOATISLAND_REMOVEPLAYER =
    "FLOATISLAND_FIGHT_FLOATISLAND_REMOVEPLAYER";
inline constexpr std::string_view FLOATISLAND_FIGHT_FLOATISLAND_STATUS = "FLOATISLAND_FIGHT_FLOATISLAND_STATUS";
inline constexpr std::string_view FLOATISLAND_FIGHT_OVER = "FLOATISLAND_FIGHT_OVER";
inline constexpr std::string_view FLOATISLAND_ADD_TASK = "FLOATISLAND_ADD_TASK";
inline constexpr std::string_view FLOATISLAND_CHANGE_TASK = "FLOATISLAND_CHANGE_TASK";
inline constexpr std::string_view FLOATISLAND_REMOVE_TASK = "FLOATISLAND_REMOVE_TASK";
inline constexpr std::string_view FLOATISLAND_RECEIVE_TASK_REWARD = "FLOATISLAND_RECEIVE_TASK_REWARD";
inline constexpr std::string_view FLOATISLAND_FIGHT_REFRESHUI_INFO = "FLOATISLAND_FIGHT_REFRESHUI_INFO";
inline constexpr std::string_view FLOATISLAND_FIGHT_REBORN = "FLOATISLAND_FIGHT_REBORN";

// In a fight: phases and turns
inline constexpr std::string_view MgrToUI_PlayTurn = "MgrToUI_PlayTurn";
// Shares its ending with MgrToUI_PlayTurn, and BattleStart below comes in the same two forms. The
// beginning is what separates them, so a listener under the one prefix isn't told what is posted
// under the other.
inline constexpr std::string_view UIToState_PlayTurn = "UIToState_PlayTurn";
inline constexpr std::string_view MgrToUI_RoleInitOver = "MgrToUI_RoleInitOver";
inline constexpr std::string_view MgrToUI_BattleStart = "MgrToUI_BattleStart";
inline constexpr std::string_view UIToState_BattleStart = "UIToState_BattleStart";
inline constexpr std::string_view MgrToUI_BattleOver = "MgrToUI_BattleOver";
// Opens a span that Mgr_CIRCLE_END closes. MgrToUI_CircleSwitch is a third key and replaces
// neither.
inline constexpr std::string_view Mgr_CIRCLE_START = "Mgr_CIRCLE_START";
inline constexpr std::string_view Mgr_CIRCLE_END = "Mgr_CIRCLE_END";
inline constexpr std::string_view MgrToUI_UpdateWellen = "MgrToUI_UpdateWellen";
inline constexpr std::string_view MgrToUI_CircleSwitch = "MgrToUI_CircleSwitch";
inline constexpr std::string_view MgrToState_EndTurn = "MgrToState_EndTurn";
inline constexpr std::string_view MgrToState_AutoFight = "MgrToState_AutoFight";
inline constexpr std::string_view MgrToState_EndAP = "MgrToState_EndAP";
// The next key is the same but for Enemy in the prefix. A state that should react to the end of
// both kinds of jump has to listen for the two.
inline constexpr std::string_view MgrToState_JumpEnd = "MgrToState_JumpEnd";
inline constexpr std::string_view MgrToEnemyState_JumpEnd = "MgrToEnemyState_JumpEnd";
inline constexpr std::string_view MgrToData_CutinUIEnd = "MgrToData_CutinUIEnd";
inline constexpr std::string_view DataToUI_AllCardEnter = "DataToUI_AllCardEnter";

// In a fight: what happened, for the rules that wait for it
inline constexpr std::string_view MgrToData_LimitSkillUseCount = "MgrToData_LimitSkillUseCount";
// The text says LimitSkillUseApUp, with a Use that the name doesn't have. It stays apart from
// MgrToData_LimitSkillUseCount by the last word.
inline constexpr std::string_view MgrToData_LimitSkillApUp = "MgrToData_LimitSkillUseApUp";
inline constexpr std::string_view TriggerBoost = "TriggerBoost";
inline constexpr std::string_view MgrToData_SkillOver = "MgrToData_SkillOver";
inline constexpr std::string_view MgrToData_TurnTime = "MgrToData_TurnTime";
inline constexpr std::string_view MgrToData_PerRound = "MgrToData_PerRound";
inline constexpr std::string_view MgrToData_LowHp = "MgrToData_LowHp";
inline constexpr std::string_view MgrToData_ComboTime = "MgrToData_ComboTime";
inline constexpr std::string_view MgrToData_SkillUseCount = "MgrToData_SkillUseCount";
inline constexpr std::string_view MgrToData_EnemyHurtTime = "MgrToData_EnemyHurtTime";
inline constexpr std::string_view MgrToData_EnemyPerTotalHurt = "MgrToData_EnemyPerTotalHurt";
inline constexpr std::string_view MgrToData_EnemyCurHp = "MgrToData_EnemyCurHp";
inline constexpr std::string_view MgrToData_PlayerHurt = "MgrToData_PlayerHurt";
inline constexpr std::string_view MgrToData_PlayerPerTotalHurt = "MgrToData_PlayerPerTotalHurt";
// The name has test_ in front and the text hasn't, while in the next two entries both have it. The
// prefix can't be added or stripped by rule to get from name to text.
inline constexpr std::string_view test_MSG_ENEMY_SKILL_USE = "MSG_ENEMY_SKILL_USE";
inline constexpr std::string_view test_MSG_ENEMY_SKILL_TRIGGER = "test_MSG_ENEMY_SKILL_TRIGGER";
inline constexpr std::string_view test_MSG_ENEMY_DEAD_TRIGGER = "test_MSG_ENEMY_DEAD_TRIGGER";
inline constexpr std::string_view MgrToData_TOTAL_HURT = "MgrToData_TOTAL_HURT";

// In a fight: buffs
inline constexpr std::string_view BuffToUI_SupportSkillAnim = "BuffToUI_SupportSkillAnim";
inline constexpr std::string_view MgrToData_BuffEffect = "MgrToData_BuffEffect";
// Buffs and debuffs are separate here, for adding as well as for removing, and shields have a
// third pair. A rule that is to count every kind needs all of these keys.
inline constexpr std::string_view MgrToData_AddBuffEff = "MgrToData_AddBuffEff";
inline constexpr std::string_view MgrToData_AddDeBuffEff = "MgrToData_AddDeBuffEff";
inline constexpr std::string_view MgrToData_RemoveBuffEff = "MgrToData_RemoveBuffEff";
inline constexpr std::string_view MgrToData_RemoveDeBuffEff = "MgrToData_RemoveDeBuffEff";
inline constexpr std::string_view MgrToData_AddShieldEff = "MgrToData_AddShieldEff";
inline constexpr std::string_view MgrToData_RemoveShieldEff = "MgrToData_RemoveShieldEff";
// In this and the next two, the name says MgrToUI_ but the text says MgrToData_. So a look at the
// texts would place them with the effect keys above, and a new MgrToData_AddBuffIcon with its own
// name as text would be the same event as this one.
inline constexpr std::string_view MgrToUI_AddBuffIcon = "MgrToData_AddBuffIcon";
inline constexpr std::string_view MgrToUI_FreshBuffIcon = "MgrToData_FreshBuffIcon";
inline constexpr std::string_view MgrToUI_RemoveBuffIcon = "MgrToData_RemoveBuffIcon";
// Unlike the three icon keys before it, this one has the same prefix in name and text. Don't take
// over their pattern when changing it.
inline constexpr std::string_view MgrToUI_ReduceBuffCount = "MgrToUI_ReduceBuffCount";

// In a fight: what the screen shows
inline constexpr std::string_view MgrToUI_FreshCardAPCost = "MgrToUI_FreshCardAPCost";
inline constexpr std::string_view MgrToUI_FreshCurrentDamage = "MgrToUI_FreshCurrentDamage";
inline constexpr std::string_view MgrToUI_RecoverAp = "MgrToUI_RecoverAp";
inline constexpr std::string_view MgrToUI_ApCostChange = "MgrToUI_ApCostChange";
inline constexpr std::string_view MgrToUI_BoostShot = "MgrToUI_BoostShot";
inline constexpr std::string_view MgrToUI_BoostCancle = "MgrToUI_BoostCancle";
inline constexpr std::string_view MgrToUI_UpdateHp = "MgrToUI_UpdateHp";
inline constexpr std::string_view MgrToUI_UpdateCombo = "MgrToUI_UpdateCombo";
// Spelt Enmey here and in the next key, but Enemy in the other HP keys. The two also differ from
// each other only by the 1 at the end, and each has to be listened for by itself.
inline constexpr std::string_view MgrToUI_InitEnmeyHp = "MgrToUI_InitEnmeyHp";
inline constexpr std::string_view MgrToUI_InitEnmeyHp1 = "MgrToUI_InitEnmeyHp1";
inline constexpr std::string_view MgrToUI_UpdateEnemyHp = "MgrToUI_UpdateEnemyHp";
// Begins with the text of MgrToUI_UpdateEnemyHp and goes on. A bar that listens only for the
// shorter key isn't told when the longer one is posted.
inline constexpr std::string_view MgrToUI_UpdateEnemyHpWithEnemyDie = "MgrToUI_UpdateEnemyHpWithEnemyDie";
inline constexpr std::string_view MgrToUI_ShowEnemyHp = "MgrToUI_ShowEnemyHp";
inline constexpr std::string_view MgrToUI_HideEnemyHp = "MgrToUI_HideEnemyHp";
inline constexpr std::string_view MgrToUI_BossUseSkill = "MgrToUI_BossUseSkill";
// Exposing, changing and hiding each have a key. A display that handles the first two but not the
// last would keep showing what should be gone.
inline constexpr std::string_view MgrToUI_ExposeWeakElemix = "MgrToUI_ExposeWeakElemix";
inline constexpr std::string_view MgrToUI_ChangeWeakElemix = "MgrToUI_ChangeWeakElemix";
inline constexpr std::string_view MgrToUI_HideWeakElemix = "MgrToUI_HideWeakElemix";
// Starts with Mgr alone, without the ToUI_ of its neighbours, so a search by their prefix leaves
// it out.
inline constexpr std::string_view MgrShowWeakAtkElementCheck = "MgrShowWeakAtkElementCheck";
// Reset and update are separate keys. A view that redraws its skills in both cases has to register
// the same handler twice.
inline constexpr std::string_view MgrToUI_RoleSkillReset = "MgrToUI_RoleSkillReset";
inline constexpr std::string_view MgrToUI_RoleSkillUpdate = "MgrToUI_RoleSkillUpdate";

} // namespace game::SharedEventMsg
