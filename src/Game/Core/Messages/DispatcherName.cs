namespace Hedgerow;

/// <summary>The names of all messages, and what comes with them. Four values differ from their constants; the value is what travels.</summary>
public static class DispatcherName
{
    public const string SOCKET_BROADCAST = "SOCKET_BROADCAST";
    public const string SOCKET_LOGIN_SUCCESS = "SOCKET_LOGIN_SUCCESS";
    public const string SOCKET_DISCONNECT = "SOCKET_DISCONNECT";
    public const string BROADCAST_TEAM_INFO_UPDATE = "BROADCAST_TEAM_INFO_UPDATE";
    public const string BROADCAST_QUIT_TEAM = "BROADCAST_QUIT_TEAM";
    public const string BROADCAST_JOIN_TEAM = "BROADCAST_JOIN_TEAM";
    public const string BROADCAST_LOGIN_TEAM = "BROADCAST_LOGIN_TEAM";
    public const string BROADCAST_LOGOUT_TEAM = "BROADCAST_LOGOUT_TEAM";
    public const string TEAM_ONLINE_COUNT_CHANGED = "TEAM_ONLINE_COUNT_CHANGED";
    public const string REFRESH_TEAM_INFO = "REFRESH_TEAM_INFO";
    public const string BROADCAST_MEMBERINFO_CHANGE = "BROADCAST_MEMBERINFO_CHANGE";
    public const string RECIEVE_RECOMMEND_TEAM = "RECIEVE_RECOMMEND_TEAM";
    public const string RECIEVE_SEARCH_TEAM = "RECIEVE_SEARCH_TEAM";
    public const string RECIEVE_OTHERTEAM_TEAM = "RECIEVE_OTHERTEAM_TEAM";
    public const string BROADCAST_MEMBER_KICK = "BROADCAST_MEMBER_KICK";
    public const string BATTLE_SUCCESS = "BATTLE_SUCCESS";
    /// <summary>All goals are met.</summary>
    public const string MISSION_COMPLETE = "MISSION_COMPLETE";
    public const string TEAM_MEMBER_LEAVE = "TEAM_MEMBER_LEAVE";
    public const string TEAM_MEMBER_JOIN = "TEAM_MEMBER_JOIN";
    public const string CHAT_DATA_ADDED = "CHAT_DATA_ADDED";
    public const string CHAT_DATA_REMOVED = "CHAT_DATA_REMOVED";
    public const string CHAT_DATA_UPDATE = "CHAT_DATA_UPDATE";
    public const string PASS_LEVEL = "PASS_LEVEL";
    public const string SWITCH_TO_TARGET_CHAPTER = "SWITCH_TO_TARGET_CHAPTER";
    /// <summary>Another scene is there.</summary>
    public const string SCENE_LOAD_COMPLETE = "SCENE_LOAD_COMPLETE";
    /// <summary>The score has grown. With two numbers: before and now.</summary>
    public const string BATTLE_SCORE_UPDATE = "BATTLE_SCORE_UPDATE";
    /// <summary>The rules have counted for a goal.</summary>
    public const string BATTLE_MISSION_UPDATE = "BATTLE_MISSION_UPDATE";
    /// <summary>One for a goal has flown to its counter. With the MissionTypeEnum.</summary>
    public const string BATTLE_SINGLE_MISSION_UPDATE = "BATTLE_SINGLE_MISSION_UPDATE";
    /// <summary>One for a goal counts without a flight. With the MissionTypeEnum.</summary>
    public const string BATTLE_SINGLE_MISSION_UPDATE_NO_FLY = "BATTLE_SINGLE_MISSION_UPDATE_NO_FLY";
    /// <summary>The counter of a goal rises by one: an obstacle has spread, or a coin has been collected. With the MissionTypeEnum.</summary>
    public const string BATTLE_SINGLE_MISSION_ADD = "BATTLE_SINGLE_MISSION_ADD";
    /// <summary>A piece for the helper has flown there. With the number of the help that it was collected for.</summary>
    public const string BATTLE_SINGLE_COLLECTION_UPDATE = "BATTLE_SINGLE_COLLECTION_UPDATE";
    /// <summary>A piece for the helper counts without a flight. With the same number.</summary>
    public const string BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY = "BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY";
    /// <summary>The helper is ready. With an Action that sends its help to the board.</summary>
    public const string BATTLE_PLAY_SKILL = "BATTLE_COLLECTION_RESET";
    /// <summary>The moves that are left have changed.</summary>
    public const string BATTLE_STEP_UPDATE = "BATTLE_STEP_UPDATE";
    /// <summary>Moves were added, which is worth an effect.</summary>
    public const string BATTLE_STEP_ADD = "BATTLE_STEP_ADD";
    /// <summary>A prop was bought because a page lacked it. With its ConfigPropStore.</summary>
    public const string BUY_PROP_COMPLETE = "BUY_PROP_COMPLETE";
    /// <summary>The coins have changed, by a number.</summary>
    public const string GOLD_CHANGE = "GOLD_CHANGE";
    public const string GOLD_FLYEND = "GOLD_FLYEND";
    /// <summary>The lives, or the time until the next one, have changed. Sometimes with the number of lives that came or went.</summary>
    public const string ENERGE_CHANGE = "ENERGE_CHANGY";
    /// <summary>Time of endless lives is being given. With a bool: whether its countdown may run, or waits until the award has flown there.</summary>
    public const string INFINITE_ENERGE_PAUSE = "INFINITE_ENERGE_PAUSE";
    /// <summary>Lives cost nothing from now on.</summary>
    public const string INFINITE_ENERGE_START = "INFINITE_ENERGE_START";
    /// <summary>Lives count again.</summary>
    public const string INFINITE_ENERGE_END = "INFINITE_ENERGE_END";
    public const string PROP_TIME_START = "PROP_TIME_START";
    public const string PROP_TIME_END = "PROP_TIME_END";
    /// <summary>A prop may be used without end for a time. With its id.</summary>
    public const string INFINITE_PROP_TIME_START = "INFINITE_PROP_TIME_START";
    /// <summary>The time of such a prop is over. With its id.</summary>
    public const string INFINITE_PROP_TIME_END = "INFINITE_PROP_TIME_END";
    /// <summary>Events count double from now on.</summary>
    public const string INFINITE_DOUBLEBUFF_START = "INFINITE_DOUBLEBUFF_START";
    /// <summary>Events count once again.</summary>
    public const string INFINITE_DOUBLEBUFF_END = "INFINITE_DOUBLEBUFF_END";
    public const string ENERGY_OVERSTEP = "ENERGY_OVERSTEP";
    public const string GET_ROUTER_CALLBACK = "GET_ROUTER_CALLBACK";
    public const string GET_AWARD = "GET_AWARD";
    public const string GET_LEVELBOX_AWAED = "GET_LEVELBOX_AWAED";
    /// <summary>The letters and news are known anew.</summary>
    public const string GET_EMAIL_CALLBACK = "GET_EMAIL_CALLBACK";
    /// <summary>A letter or present has left the box. With its id.</summary>
    public const string DELETE_EMAIL = "DELETE_EMAIL";
    public const string RECIEVE_SYNC_AWARD_EMAIL = "RECIEVE_SYNC_AWARD_EMAIL";
    /// <summary>The player has read some news. With their id.</summary>
    public const string OPEN_ANNOUNCE_EMAIL = "OPEN_ANNOUNCE_EMAIL";
    public const string REFRESH_FREE_GIFT_RED_DOT = "REFRESH_FREE_GIFT_RED_DOT";
    /// <summary>The level begins anew. With the ids of the props that come along, as a List.</summary>
    public const string RESTART_GAME = "RESTART_GAME";
    /// <summary>The player has more or fewer of an item. With its id.</summary>
    public const string ITEM_COUNT_CHANGED = "ITEM_COUNT_CHANGED";
    public const string TASK_TARGET_COUNT_UPDATED = "TASK_TARGET_COUNT_UPDATED";
    public const string TASK_STATUS_UPDATED = "TASK_STATUS_UPDATED";
    public const string TASK_UPDATE = "TASK_UPDATE";
    public const string TASK_END = "TASK_END";
    /// <summary>A prop in play has been used or let go. With the seconds until the player may go on, and whether it did its work.</summary>
    public const string RESET_PROP_STATE = "RESET_PROP_STATE";
    public const string CLOSE_LOADING_WINDOW = "CLOSE_LOADING_WINDOW";
    public const string SDK_CALL_BACK_INIT = "CALL_BACK_INIT";
    public const string SDK_CALL_BACK_LOGIN = "SDK_CALL_BACK_LOGIN";
    public const string SDK_CALL_BACK_LOGIN_SDK = "SDK_CALL_BACK_LOGIN_SDK";
    public const string AUTHENTICATION_REGISTER_SUCCESS = "AUTHENTICATION_REGISTER_SUCCESS";
    public const string AUTHENTICATION_REGISTER_FAILED = "AUTHENTICATION_REGISTER_FAILED";
    public const string AUTHENTICATION_LOGIN_SUCCESS = "AUTHENTICATION_LOGIN_SUCCESS";
    public const string AUTHENTICATION_LOGIN_FAILED = "AUTHENTICATION_LOGIN_FAILED";
    public const string SDK_CALL_BACK_LOG_OUT = "SDK_CALL_BACK_LOG_OUT";
    public const string SDK_CALL_BACK_QUIT_GAME = "SDK_CALL_BACK_QUIT_GAME";
    public const string LOG_OUT = "LOG_OUT";
    public const string LOGIN_SUCCESS = "LOGIN_SUCCESS";
    public const string SHOW_SIGNIN_ICON = "SHOW_SIGNIN_ICON";
    public const string SIGNIN_GETAWARD = "SIGNIN_GETAWARD";
    public const string DAILY_SIGN_INFO = "DAILY_SIGN_INFO";
    public const string DAILY_SIGN_AWARD = "DAILY_SIGN_AWARD";
    public const string NOADS = "NOADS";
    public const string LEVEL_DETAIL_ADVERTISING_COMPLETE = "LEVEL_DETAIL_ADVERTISING_COMPLETE";
    /// <summary>The gift for a film before a level is settled. With the id of its prop; empty for none.</summary>
    public const string PREBATTLE_ADS_2_BATTLE = "PREBATTLE_ADS_2_BATTLE";
    public const string ENERGY_ADS_COLD_COMPLETE = "ENERGY_ADS_COLD_COMPLETE";
    public const string GOLD_ADS_COLD_COMPLETE = "GOLD_ADS_COLD_COMPLETE";
    /// <summary>The events that run are known anew.</summary>
    public const string GET_ACTIVITY_LIST = "GET_ACTIVITY_LIST";
    /// <summary>The win streak is over.</summary>
    public const string CONTINUOUS_VICTORY_ACTIVITY_UPDATE = "CONTINUOUS_VICTORY_ACTIVITY_UPDATE";
    public const string GET_ADS_AWARD = "GET_ADS_AWARD";
    public const string REBORN_ACTIVITY_UPDATE = "REBORN_ACTIVITY_UPDATE";
    public const string STAR_BOX_ACTIVITY_UPDATE = "STAR_BOX_ACTIVITY_UPDATE";
    public const string GET_STARBOX_AWARD = "GET_STARBOX_AWARD";
    public const string DELETE_TURNPLATE = "DELETE_TURNPLATE";
    public const string GET_TURNPLATE_INFO = "GET_TURNPLATE_INFO";
    public const string GET_TURNPLATE_AWARD = "GET_TURNPLATE_AWARD";
    public const string SINGLE_MATCH_START = "SINGLE_MATCH_START";
    /// <summary>The board has come to rest after a move.</summary>
    public const string SINGLE_MATCH_COMPLETE = "SINGLE_MATCH_COMPLETE";
    public const string MATCH_GUIDE_COMPLETE = "MATCH_GUIDE_COMPLETE";
    public const string GET_VIP_INFO = "GET_VIP_INFO";
    /// <summary>The server has said whether the player is a VIP, or today's gift was taken.</summary>
    public const string VIP_INFO_UPDATE = "VIP_INFO_UPDATE";
    public const string VIP_AWARD_CLAIMED = "VIP_AWARD_CLAIMED";
    /// <summary>The last of the pages that open by themselves has closed.</summary>
    public const string AUTO_POPUP_WINDOW_ALL_COMPLETE = "AUTO_POPUP_WINDOW_ALL_COMPLETE";
    public const string TRY_SWAP_PIECE_SUCCESS = "TRY_SWAP_PIECE_SUCCESS";
    /// <summary>The rules wait for something else now. With the MsgGameStateChange.</summary>
    public const string BATTLE_STATE_CHANGE = "BATTLE_STATE_CHANGE";
    /// <summary>A chocolate machine stands on the board. With two numbers: column and row.</summary>
    public const string CREATE_CHOCOLATE_MACHINE = "CREATE_CHOCOLATE_MACHINE";
    /// <summary>A piece has begun to fall. With its number.</summary>
    public const string PIECES_DROP = "PIECES_DROP";
    public const string PETACHIEVEMENT_CLICK = "PETACHIEVEMENT_CLICK";
    public const string PETACHIEVEMENT_UPDATEUI = "PETACHIEVEMENT_UPDATEUI";
    public const string BUY_PETPIECES = "BUY_PETPIECES";
    public const string SHOW_PETBUYUI = "SHOW_PETBUYUI";
    /// <summary>A page is open. With its name.</summary>
    public const string OPEN_WINDOW_COMPLETE = "OPEN_WINDOW_COMPLETE";
    /// <summary>A page has closed. With its name.</summary>
    public const string RELEASE_WINDOW_COMPLETE = "RELEASE_WINDOW_COMPLETE";
    public const string SHOW_PETPIECESFLY = "SHOW_PETPIECESFLY";
    public const string PET_AUTOSTART = "PET_AUTOSTART";
    public const string PET_AUTOOVER = "PET_AUTOOVER";
    public const string FOCUS_WINDOW = "FOCUS_WINDOW";
    public const string PET_STATE_CHANGED = "PET_STATE_CHANGED";
    public const string PET_DRAGED_SNACKS = "PET_DRAGED_SNACKS";
    public const string PET_AUTO_AWARD_GOT_COMPLETE = "PET_AUTO_AWARD_GOT_COMPLETE";
    public const string CLICK_PET = "CLICK_PET";
    public const string CHANGE_PET = "CHANGE_PET";
    public const string AWARDBOXPAGE_OPEN = "AWARDBOXPAGE_OPEN";
    public const string DELETE_WHEEL = "DELETE_WHEEL";
    public const string GET_WHEEL_INFO = "GET_WHEEL_INFO";
    /// <summary>A new day for the lucky wheel.</summary>
    public const string RESET_WHEEL_INFO = "RESET_WHEEL_INFO";
    public const string REWARD_ADS_PLAYEDCOMPLETE = "REWARD_ADS_PLAYEDCOMPLETE";
    public const string PRELOAD_REWARD_ADS_SUCCESS = "PRELOAD_REWARD_ADS_SUCCESS";
    /// <summary>There is no room for another life.</summary>
    public const string ENERGY_FULL = "ENERGY_FULL";
    public const string PRELOAD_INTERSTITIAL_ADS_SUCCESS = "PRELOAD_INTERSTITIAL_ADS_SUCCESS";
    /// <summary>The level has ended.</summary>
    public const string BATTLE_GAME_OVER = "BATTLE_GAME_OVER";
    public const string PETAUTO_DRUMSTICK_PLAYAD = "PETAUTO_DRUMSTICK_PLAYAD";
    public const string TEAM_PAGETEAM_REFERSH = "TEAM_PAGETEAM_REFERSH";
    public const string TEAM_BADGE_SELECT = "TEAM_BADGE_SELECT";
    public const string TEAM_JOINREQ_CALLBACK = "TEAM_JOINREQ_CALLBACK";
    /// <summary>A team does not take the player who has asked to join. With its id.</summary>
    public const string TEAM_JOINREQ_REFUSED = "TEAM_JOINREQ_REFUSED";
    public const string PET_CHANGE_ROOM = "PET_CHANGE_ROOM";
    /// <summary>The board shakes. With its strength as a number.</summary>
    public const string BATTLE_SHAKE_CAMERA = "BATTLE_SHAKE_CAMERA";
    public const string UPDATE_NOOBBOX_DATA = "UPDATE_NOOBBOX_DATA";
    public const string GET_NOOBBOX_AWARD = "GET_NOOBBOX_AWARD";
    public const string GET_NOOBBOX_AWARD_FAIL = "GET_NOOBBOX_AWARD_FAIL";
    public const string UPDATE_NOOBTASK_DATA = "UPDATE_NOOBTASK_DATA";
    public const string GET_NOOBTASK_AWARD = "GET_NOOBTASK_AWARD";
    public const string CLICK_NOOBTASK_TARGET = "CLICK_NOOBTASK_TARGET";
    public const string GET_NOOBTASK_AWARD_FAIL = "GET_NOOBTASK_AWARD_FAIL";
    public const string UPDATE_MEDALACTIVITY_DATA = "UPDATE_MEDALACTIVITY_DATA";
    public const string GET_MEDALACTIVITY_ROOM_DATA = "GET_MEDALACTIVITY_ROOM_DATA";
    public const string SERVER_ACTIVITY_CLEAR = "SERVER_ACTIVITY_CLEAR";
    public const string UPDATE_MEDALACTIVITY_RED = "UPDATE_MEDALACTIVITY_RED";
    public const string PETROOM_DLC_PROGRESS_UPDATE = "PETROOM_DLC_PROGRESS_UPDATE";
    public const string PETROOM_DLC_STATE_UPDATE = "PETROOM_DLC_STATE_UPDATE";
    public const string NOOB_LIMIT_UPDATE = "NOOB_LIMIT_UPDATE";
    public const string RECIVEVE_RANK_FRIEND = "RECIVEVE_RANK_FRIEND";
    public const string DOWNLOAD_PIC_OVER = "DOWNLOAD_PIC_OVER";
    public const string RECIVEVE_RANK_PLAYER = "RECIVEVE_RANK_PLAYER";
    public const string RECIVEVE_RANK_TEAM = "RECIVEVE_RANK_TEAM";
    public const string UPDATE_DESSERTACTIVITY_DATA = "UPDATE_DESSERTACTIVITY_DATA";
    public const string CLOSE_NOADS = "CLOSE_NOADS";
    public const string UPDATE_BATTLEPASSACTIVITY_DATA = "UPDATE_BATTLEPASSACTIVITY_DATA";
    public const string BATTLEPASSACTIVITY_END = "BATTLEPASSACTIVITY_END";
    public const string TEAM_BATTLEPASSGIFT_ADD = "TEAM_BATTLEPASSGIFT_ADD";
    public const string TEAM_BATTLEPASSGIFT_CLAIM = "TEAM_BATTLEPASSGIFT_CLAIM";
    public const string NOOB_LIMIT_PACK_TIME_OVER = "NOOB_LIMIT_PACK_TIME_OVER";
    public const string NOOB_LIMIT_PACK_UPDATE = "NOOB_LIMIT_PACK_UPDATE";
    /// <summary>The pack of some days is offered no more.</summary>
    public const string LIMIT_PACK_UPDATE = "LIMIT_PACK_UPDATE";
    public const string RELOAD_FREE_GIFT_INFO = "RELOAD_FREE_GIFT_INFO";
    public const string FREE_GIFT_COMPLETE = "FREE_GIFT_COMPLETE";
    public const string RESET_FREE_GIFT_INFO = "RESET_FREE_GIFT_INFO";
    public const string FLY_GAMEOBJECT_INHOMEPAGE = "FLY_GAMEOBJECT_INHOMEPAGE";
    public const string FLY_GOLD_INCITY = "FLY_GOLD_INCITY";
    public const string SHOP_FLY_PROPS = "SHOP_FLY_PROPS";
    public const string UPDATE_ENDLESSTREASURE_ACTIVITY_DATA = "UPDATE_ENDLESSTREASURE_ACTIVITY_DATA";
    public const string UPDATE_ENDLESSTREASURE_REDDOT = "UPDATE_ENDLESSTREASURE_REDDOT";
    public const string UPDATE_ENDLESSMODE_ACTIVITY_DATA = "UPDATE_ENDLESSMODE_ACTIVITY_DATA";
    public const string UPDATE_ENDLESSMODE_LACTIVITY_RED = "UPDATE_ENDLESSMODE_LACTIVITY_RED";
    public const string GET_ENDLESSMODE_LACTIVITY_ROOM_DATA = "GET_ENDLESSMODE_LACTIVITY_ROOM_DATA";
    public const string UPDATE_COLLECTIONACTIVITY_DATA = "UPDATE_COLLECTIONACTIVITY_DATA";
    public const string UPDATE_CITY_HOME_BTNPOS = "UPDATE_CITY_HOME_BTNPOS";
    public const string UPDATE_TEAM_COLLECT_ACTIVITY_DATA = "UPDATE_TEAM_COLLECTACTIVITY_DATA";
    public const string GET_TEAM_COLLECT_ACTIVITY_TEAM_DATA = "GET_TEAM_COLLECT_ACTIVITY_TEAM_DATA";
    public const string UPDATE_SPEEDRACEACTIVITY_DATA = "UPDATE_SPEEDRACEACTIVITY_DATA";
    public const string SPEEDRACE_ADDROOM_STATE = "SPEEDRACE_ADDROOM_STATE";
    public const string UPDATE_ANHOURPK_ACTIVITY_DATA = "UPDATE_ANHOURPK_ACTIVITY_DATA";
    public const string ANHOURPK_ADDROOM_STATE = "ANHOURPK_ADDROOM_STATE";
    public const string CHANGE_PAGE_BATTLE_ACTIVE_STATE = "CHANGE_PAGE_BATTLE_ACTIVE_STATE";
    public const string FLY_PROPS_INHOMEPAGE = "FLY_PROPS_INHOMEPAGE";
    /// <summary>The server has said what is sold.</summary>
    public const string PRODUCTION_LIST_READY = "PRODUCTION_LIST_READY";
    /// <summary>The player has bought something and has it. With its ShopInfo.</summary>
    public const string PURCHASE_SUCCESS = "PURCHASE_SUCCESS";
    public const string LIMIT_PACK_PURCHASE_COMPLETE = "LIMIT_PACK_PURCHASE_COMPLETE";
    public const string NOOB_LIMIT_PACK_PURCHASE_COMPLETE = "NOOB_LIMIT_PACK_PURCHASE_COMPLETE";
    public const string NOOB_LIMIT_PACK_CLOSE = "NOOB_LIMIT_PACK_CLOSE";
    public const string BUY_BATTLEPASS_COMPLETE = "BUY_BATTLEPASS_COMPLETE";
}
