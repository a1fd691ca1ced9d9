namespace Hedgerow;

/// <summary>The names of all messages and the data that each carries. Four values differ from their constant's name; the value is what is sent.</summary>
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
    /// <summary>The home page shows the garden of another chapter.</summary>
    public const string GARDEN_CHANGE = "GARDEN_CHANGE";
    public const string SWITCH_TO_TARGET_CHAPTER = "SWITCH_TO_TARGET_CHAPTER";
    /// <summary>The change to another scene is complete.</summary>
    public const string SCENE_LOAD_COMPLETE = "SCENE_LOAD_COMPLETE";
    /// <summary>The score has increased. Carries two numbers: the old and the new score.</summary>
    public const string BATTLE_SCORE_UPDATE = "BATTLE_SCORE_UPDATE";
    /// <summary>The rules have counted progress towards a goal.</summary>
    public const string BATTLE_MISSION_UPDATE = "BATTLE_MISSION_UPDATE";
    /// <summary>A collected item has reached the counter of its goal. Carries the MissionTypeEnum.</summary>
    public const string BATTLE_SINGLE_MISSION_UPDATE = "BATTLE_SINGLE_MISSION_UPDATE";
    /// <summary>An item counts towards a goal without flying to the counter. Carries the MissionTypeEnum.</summary>
    public const string BATTLE_SINGLE_MISSION_UPDATE_NO_FLY = "BATTLE_SINGLE_MISSION_UPDATE_NO_FLY";
    /// <summary>A goal's counter goes up by one: an obstacle has spread, or a coin was collected. Carries the MissionTypeEnum.</summary>
    public const string BATTLE_SINGLE_MISSION_ADD = "BATTLE_SINGLE_MISSION_ADD";
    /// <summary>A piece collected for the helper has reached it. Carries the number of the helper's turn that the piece counts for.</summary>
    public const string BATTLE_SINGLE_COLLECTION_UPDATE = "BATTLE_SINGLE_COLLECTION_UPDATE";
    /// <summary>A piece counts for the helper without flying there. Carries the same number.</summary>
    public const string BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY = "BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY";
    /// <summary>The helper is ready. Carries an Action that applies its help to the board.</summary>
    public const string BATTLE_PLAY_SKILL = "BATTLE_COLLECTION_RESET";
    /// <summary>The number of remaining moves has changed.</summary>
    public const string BATTLE_STEP_UPDATE = "BATTLE_STEP_UPDATE";
    /// <summary>Moves were added, and the counter should play an effect.</summary>
    public const string BATTLE_STEP_ADD = "BATTLE_STEP_ADD";
    /// <summary>The player has bought a prop that was missing on a page. Carries its ConfigPropStore.</summary>
    public const string BUY_PROP_COMPLETE = "BUY_PROP_COMPLETE";
    /// <summary>The number of coins has changed. Carries the difference.</summary>
    public const string GOLD_CHANGE = "GOLD_CHANGE";
    public const string GOLD_FLYEND = "GOLD_FLYEND";
    /// <summary>The number of lives, or the time until the next one, has changed. Sometimes carries the difference in lives.</summary>
    public const string ENERGE_CHANGE = "ENERGE_CHANGY";
    /// <summary>The player is being given unlimited lives. Carries a bool: true to run the countdown, false to hold it until the award has arrived.</summary>
    public const string INFINITE_ENERGE_PAUSE = "INFINITE_ENERGE_PAUSE";
    /// <summary>A period of unlimited lives has started.</summary>
    public const string INFINITE_ENERGE_START = "INFINITE_ENERGE_START";
    /// <summary>The period of unlimited lives has ended.</summary>
    public const string INFINITE_ENERGE_END = "INFINITE_ENERGE_END";
    public const string PROP_TIME_START = "PROP_TIME_START";
    public const string PROP_TIME_END = "PROP_TIME_END";
    /// <summary>A prop is now unlimited for a time. Carries its id.</summary>
    public const string INFINITE_PROP_TIME_START = "INFINITE_PROP_TIME_START";
    /// <summary>A prop is no longer unlimited. Carries its id.</summary>
    public const string INFINITE_PROP_TIME_END = "INFINITE_PROP_TIME_END";
    /// <summary>Event progress now counts double.</summary>
    public const string INFINITE_DOUBLEBUFF_START = "INFINITE_DOUBLEBUFF_START";
    /// <summary>Event progress no longer counts double.</summary>
    public const string INFINITE_DOUBLEBUFF_END = "INFINITE_DOUBLEBUFF_END";
    public const string ENERGY_OVERSTEP = "ENERGY_OVERSTEP";
    public const string GET_ROUTER_CALLBACK = "GET_ROUTER_CALLBACK";
    public const string GET_AWARD = "GET_AWARD";
    public const string GET_LEVELBOX_AWAED = "GET_LEVELBOX_AWAED";
    /// <summary>The mailbox has been refreshed: messages and news.</summary>
    public const string GET_EMAIL_CALLBACK = "GET_EMAIL_CALLBACK";
    /// <summary>A message or gift was removed from the mailbox. Carries its id.</summary>
    public const string DELETE_EMAIL = "DELETE_EMAIL";
    public const string RECIEVE_SYNC_AWARD_EMAIL = "RECIEVE_SYNC_AWARD_EMAIL";
    /// <summary>The player has read a news item. Carries its id.</summary>
    public const string OPEN_ANNOUNCE_EMAIL = "OPEN_ANNOUNCE_EMAIL";
    public const string REFRESH_FREE_GIFT_RED_DOT = "REFRESH_FREE_GIFT_RED_DOT";
    /// <summary>The level restarts. Carries the ids of the props chosen for it, as a List.</summary>
    public const string RESTART_GAME = "RESTART_GAME";
    /// <summary>The player's number of an item has changed. Carries the item's id.</summary>
    public const string ITEM_COUNT_CHANGED = "ITEM_COUNT_CHANGED";
    public const string TASK_TARGET_COUNT_UPDATED = "TASK_TARGET_COUNT_UPDATED";
    public const string TASK_STATUS_UPDATED = "TASK_STATUS_UPDATED";
    public const string TASK_UPDATE = "TASK_UPDATE";
    public const string TASK_END = "TASK_END";
    /// <summary>A prop in play was used or cancelled. Carries the seconds until the player may continue, and whether the prop took effect.</summary>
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
    /// <summary>The page that offers a gift for watching a film before a level has closed. Carries the id of the prop won, or an empty string.</summary>
    public const string PREBATTLE_ADS_2_BATTLE = "PREBATTLE_ADS_2_BATTLE";
    public const string ENERGY_ADS_COLD_COMPLETE = "ENERGY_ADS_COLD_COMPLETE";
    public const string GOLD_ADS_COLD_COMPLETE = "GOLD_ADS_COLD_COMPLETE";
    /// <summary>The list of running events has been refreshed.</summary>
    public const string GET_ACTIVITY_LIST = "GET_ACTIVITY_LIST";
    /// <summary>The win streak event has started or ended.</summary>
    public const string CONTINUOUS_VICTORY_ACTIVITY_UPDATE = "CONTINUOUS_VICTORY_ACTIVITY_UPDATE";
    public const string GET_ADS_AWARD = "GET_ADS_AWARD";
    /// <summary>The offer for players who have run out of moves or lives has started or ended.</summary>
    public const string REBORN_ACTIVITY_UPDATE = "REBORN_ACTIVITY_UPDATE";
    public const string STAR_BOX_ACTIVITY_UPDATE = "STAR_BOX_ACTIVITY_UPDATE";
    public const string GET_STARBOX_AWARD = "GET_STARBOX_AWARD";
    public const string DELETE_TURNPLATE = "DELETE_TURNPLATE";
    public const string GET_TURNPLATE_INFO = "GET_TURNPLATE_INFO";
    public const string GET_TURNPLATE_AWARD = "GET_TURNPLATE_AWARD";
    public const string SINGLE_MATCH_START = "SINGLE_MATCH_START";
    /// <summary>The board has settled after a move.</summary>
    public const string SINGLE_MATCH_COMPLETE = "SINGLE_MATCH_COMPLETE";
    public const string MATCH_GUIDE_COMPLETE = "MATCH_GUIDE_COMPLETE";
    public const string GET_VIP_INFO = "GET_VIP_INFO";
    /// <summary>The server has reported the player's VIP status, or today's VIP gift was claimed.</summary>
    public const string VIP_INFO_UPDATE = "VIP_INFO_UPDATE";
    public const string VIP_AWARD_CLAIMED = "VIP_AWARD_CLAIMED";
    /// <summary>The last of the pages that open automatically has closed.</summary>
    public const string AUTO_POPUP_WINDOW_ALL_COMPLETE = "AUTO_POPUP_WINDOW_ALL_COMPLETE";
    public const string TRY_SWAP_PIECE_SUCCESS = "TRY_SWAP_PIECE_SUCCESS";
    /// <summary>The rules have entered another state, such as waiting for a move. Carries the MsgGameStateChange.</summary>
    public const string BATTLE_STATE_CHANGE = "BATTLE_STATE_CHANGE";
    /// <summary>A chocolate machine was placed on the board. Carries two numbers: column and row.</summary>
    public const string CREATE_CHOCOLATE_MACHINE = "CREATE_CHOCOLATE_MACHINE";
    /// <summary>A piece is falling; sent in each frame. Carries its id.</summary>
    public const string PIECES_DROP = "PIECES_DROP";
    public const string PETACHIEVEMENT_CLICK = "PETACHIEVEMENT_CLICK";
    public const string PETACHIEVEMENT_UPDATEUI = "PETACHIEVEMENT_UPDATEUI";
    public const string BUY_PETPIECES = "BUY_PETPIECES";
    public const string SHOW_PETBUYUI = "SHOW_PETBUYUI";
    /// <summary>A page has opened. Carries its name.</summary>
    public const string OPEN_WINDOW_COMPLETE = "OPEN_WINDOW_COMPLETE";
    /// <summary>A page has closed. Carries its name.</summary>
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
    /// <summary>The player has taken the awards out of an award box. Carries the name of the page that has opened it.</summary>
    public const string AWARDBOXPAGE_OPEN = "AWARDBOXPAGE_OPEN";
    public const string DELETE_WHEEL = "DELETE_WHEEL";
    public const string GET_WHEEL_INFO = "GET_WHEEL_INFO";
    /// <summary>A new day has started for the lucky wheel.</summary>
    public const string RESET_WHEEL_INFO = "RESET_WHEEL_INFO";
    public const string REWARD_ADS_PLAYEDCOMPLETE = "REWARD_ADS_PLAYEDCOMPLETE";
    public const string PRELOAD_REWARD_ADS_SUCCESS = "PRELOAD_REWARD_ADS_SUCCESS";
    /// <summary>The player has the maximum number of lives.</summary>
    public const string ENERGY_FULL = "ENERGY_FULL";
    public const string PRELOAD_INTERSTITIAL_ADS_SUCCESS = "PRELOAD_INTERSTITIAL_ADS_SUCCESS";
    /// <summary>The level has ended.</summary>
    public const string BATTLE_GAME_OVER = "BATTLE_GAME_OVER";
    public const string PETAUTO_DRUMSTICK_PLAYAD = "PETAUTO_DRUMSTICK_PLAYAD";
    public const string TEAM_PAGETEAM_REFERSH = "TEAM_PAGETEAM_REFERSH";
    public const string TEAM_BADGE_SELECT = "TEAM_BADGE_SELECT";
    public const string TEAM_JOINREQ_CALLBACK = "TEAM_JOINREQ_CALLBACK";
    /// <summary>A team has rejected the player's request to join. Carries the team's id.</summary>
    public const string TEAM_JOINREQ_REFUSED = "TEAM_JOINREQ_REFUSED";
    public const string PET_CHANGE_ROOM = "PET_CHANGE_ROOM";
    /// <summary>The board should shake. Carries the strength as a number.</summary>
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
    /// <summary>The offer of the pack that is on sale for a few days has started or ended.</summary>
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
    /// <summary>The server has sent the list of products.</summary>
    public const string PRODUCTION_LIST_READY = "PRODUCTION_LIST_READY";
    /// <summary>The player has received a purchase. Carries its ShopInfo.</summary>
    public const string PURCHASE_SUCCESS = "PURCHASE_SUCCESS";
    /// <summary>The player has bought the limited-time pack, and is about to receive its contents.</summary>
    public const string LIMIT_PACK_PURCHASE_COMPLETE = "LIMIT_PACK_PURCHASE_COMPLETE";
    public const string NOOB_LIMIT_PACK_PURCHASE_COMPLETE = "NOOB_LIMIT_PACK_PURCHASE_COMPLETE";
    public const string NOOB_LIMIT_PACK_CLOSE = "NOOB_LIMIT_PACK_CLOSE";
    /// <summary>The player has bought the season pass.</summary>
    public const string BUY_BATTLEPASS_COMPLETE = "BUY_BATTLEPASS_COMPLETE";
}
