/*
 * Gives analytics events one flat set of numbered subjects, divided into groups by number and by
 * the prefix of each name. Callers pass a value to recording methods such as RecordConsumeGold or
 * RecordLevelEnd, and the receiver compares it with single members: ADJustSDK does so for a won
 * level and for continuing with coins. The Description texts are metadata that only reflection can
 * read, so changing one alters neither the number nor what ToString returns. The same act can have
 * a value in several groups, for example once as a use of coins and once as a source of lives.
 */
using System.ComponentModel;

namespace Hedgerow;

/// <summary>The subject of an analytics event: the source of an item, what it is spent on, or the button that was pressed.</summary>
public enum ERecordSundryType
{
    /// <summary>
    /// Zero is the default of an enum, so a field or array element that was never set reads as this
    /// value.
    /// </summary>
    [Description("no reason given")] None = 0, // not reported

    // Sources of coins and props.
    [Description("daily tasks")] 来源_每日任务奖励 = 1,
    [Description("signing in")] 来源_每日签到奖励 = 2,
    /// <summary>
    /// Separate from 2, so that awards taken after a film can be told from plain ones. One award
    /// needs one of the two, not both.
    /// </summary>
    [Description("signing in, doubled by a film")] 来源_每日签到奖励_观看广告后 = 3,
    [Description("the lucky wheel")] 来源_转盘奖励 = 4,
    [Description("the star box")] 来源_星星宝箱 = 5,
    [Description("the level box")] 来源_关卡宝箱奖励领取 = 6,
    [Description("the pet shop while the player was away")] 来源_宠物店挂机 = 7,
    [Description("achievements in the pet shop")] 来源_宠物店成就 = 8,
    [Description("a film in the pet shop")] 来源_宠物店广告 = 9,
    [Description("the shop")] 来源_内购 = 10,
    /// <summary>
    /// The number 11 is unassigned. Each value is written out, so a gap or an inserted line does
    /// not shift the members after it.
    /// </summary>
    [Description("the guide to a prop")] 来源_道具引导 = 12,
    [Description("a film in the store for lives")] 来源_体力商店看广告 = 13,
    [Description("a film before a level")] 来源_关前广告 = 14,
    [Description("the medal cup's package")] 来源_奖牌活动礼包 = 15,
    [Description("the medal cup's result")] 来源_奖牌活动结算奖励 = 16,
    [Description("tasks for new players")] 来源_新手任务 = 18,
    [Description("the first team")] 来源_加入团队 = 19,
    [Description("the store for props")] 来源_道具金币购买 = 20,
    [Description("a finished room of the pet shop")] 来源_宠物店装修完成奖励 = 21,
    [Description("the guide to the pet shop")] 来源_宠物店引导 = 22,
    [Description("letters")] 来源_邮件下发 = 23,
    [Description("levels")] 来源_关卡获得 = 24,
    /// <summary>
    /// Stands among the sources although it means that something is taken back. A sum over 1 to 41
    /// that treats each value as a gain would count it with the wrong sign.
    /// </summary>
    [Description("the guide to the pet shop, taken back")] 来源_宠物引导回滚 = 25,
    [Description("free gifts")] 来源_免费礼物 = 26,
    [Description("the large free gift")] 来源_免费礼物_超值大礼 = 27,
    [Description("the medal cup, lives")] 来源_奖牌活动_体力奖励 = 28,
    [Description("the medal cup, gold box")] 来源_奖牌活动_金牌宝箱 = 29,
    [Description("the medal cup, last award")] 来源_奖牌活动_最终奖励 = 30,
    [Description("a gift code")] 来源_CDKey_兑换CDKey = 31,
    [Description("allowing notices")] 来源_推送_首次开启推送奖励 = 32,
    [Description("being a VIP")] 来源_VIP_VIP奖励获取 = 33,
    [Description("a dessert that was made")] 来源_甜品活动_制作甜品 = 34,
    [Description("the dessert box")] 来源_甜品活动_订单宝箱 = 35,
    [Description("steps of the season pass")] 来源_通行证活动_进度奖励 = 36,
    [Description("a team's box of the season pass")] 来源_通行证活动_团队宝箱奖励 = 37,
    [Description("the season pass, last award")] 来源_通行证活动_最终奖励 = 38,
    [Description("steps of a collection")] 来源_收集活动_进度奖励 = 39,
    [Description("the place in the team's collection")] 来源_团队收集活动_个人排名奖励 = 40,
    [Description("steps of the team's collection")] 来源_团队收集活动_团队进度宝箱奖励 = 41,

    // Uses of props.
    [Description("taken into a level")] 道具消耗_关前道具使用 = 45,
    [Description("used in a level")] 道具消耗_关内道具使用 = 46,

    // Sources and uses of lives.
    [Description("bought with coins")] 体力获得_体力商店_金币购买 = 47,
    /// <summary>
    /// Has the same text as 13, which names the film as a source of items, while this one belongs
    /// to the lives. Tell them apart by value, not by text.
    /// </summary>
    [Description("a film in the store for lives")] 体力获得_体力商店_体力广告 = 48,
    [Description("given by a friend")] 体力获得_邮件_领取好友赠送体力 = 49,
    [Description("a free gift")] 体力获得_免费礼物_体力广告 = 50,
    [Description("regenerated over time")] 体力获得_体力恢复 = 51,
    [Description("filled by unlimited lives")] 体力获得_开启无限体力后恢复满体力 = 52,
    [Description("filled by the season pass")] 体力获得_购买通行证后恢复满体力 = 53,
    /// <summary>
    /// The only loss in this group: 47 to 53 add lives. No marker separates the two directions,
    /// only the prefix of the name.
    /// </summary>
    [Description("lost with a level")] 体力消耗_战斗消耗体力 = 54,

    // Uses of coins. The first and the last value only mark the range.
    金币消耗_Start = 55,
    /// <summary>
    /// The counterpart of 47: buying lives is a use of coins here and a source of lives there.
    /// </summary>
    [Description("lives")] 金币消耗_体力商店_购买体力 = 56,
    [Description("continuing a lost level")] 金币消耗_复活 = 57,
    [Description("creating a team")] 金币消耗_创建团队 = 58,
    [Description("the pet shop's rooms")] 金币消耗_宠物店购买装饰物 = 59,
    [Description("props")] 金币消耗_道具商店 = 60,
    [Description("food for pets")] 金币消耗_宠物喂食消耗 = 61,
    [Description("the lucky wheel")] 金币消耗_转盘 = 62,
    /// <summary>
    /// Exclusive, like 55: a test for values above 55 and below 63 accepts 56 to 62. Those seven
    /// numbers are all taken and 64 follows directly, so another use of coins does not fit between
    /// the markers without renumbering.
    /// </summary>
    金币消耗_End = 63,

    // Ways to continue a lost level.
    [Description("for coins")] 复活类型_金币复活 = 64,
    /// <summary>
    /// ADJustSDK.RecordLevelReborn records its general event for this way too, but adds the "coins"
    /// event only for 64.
    /// </summary>
    [Description("for a film")] 复活类型_广告复活 = 65,
    [Description("with a pack from the shop")] 复活类型_购买复活礼包 = 66,
    [Description("for the season pass")] 复活类型_购买通行证 = 67,

    // Changes by developers, and the shop and currency of a purchase.
    [Description("the developer panel")] 金手指 = 68,
    [Description("in the store for props")] 商店类型_道具商店 = 69,
    [Description("paid in coins")] 货币类型_金币 = 70,

    // Results of a level.
    [Description("won")] 关卡结束类型_胜利 = 71,
    /// <summary>
    /// ADJustSDK.RecordLevelEnd returns at once for 72 and 73, so only a win, 71, leads to
    /// attribution events there.
    /// </summary>
    [Description("lost")] 关卡结束类型_失败 = 72,
    [Description("left")] 关卡结束类型_未完成 = 73,

    // Buttons pressed.
    [Description("accept the terms")] 按钮点击_隐私条款_确定按钮 = 74,
    [Description("start")] 按钮点击_游戏开始_开始游戏按钮 = 75,
    [Description("keep the progress in an account")] 按钮点击_游戏开始_保存进度按钮 = 76,
    [Description("open the level box")] 按钮点击_关卡宝箱_领取奖励按钮 = 77,
    [Description("no rating")] 按钮点击_五星好评界面_关闭按钮 = 78,
    [Description("rate the game")] 按钮点击_五星好评界面_评论按钮 = 79,
    [Description("open the star box")] 按钮点击_星星宝箱_解锁按钮 = 80,
    [Description("next level")] 按钮点击_主界面_关卡入口按钮 = 81,
    [Description("VIP")] 按钮点击_主界面_VIP按钮 = 82,
    [Description("skip the guide")] 按钮点击_消除引导_跳过引导按钮 = 83,
    /// <summary>
    /// Names the press of the button; the doubled award itself is 3. In the same way 85 belongs to
    /// 2.
    /// </summary>
    [Description("double today's award by a film")] 按钮点击_签到_翻倍奖励广告按钮 = 84,
    [Description("take today's award")] 按钮点击_签到_领取奖励按钮 = 85,
    [Description("pause")] 按钮点击_战斗界面_暂停按钮 = 86,
    [Description("leave the level")] 按钮点击_暂停界面_退出游戏按钮 = 87,
    [Description("settings")] 按钮点击_主界面_设置按钮 = 88,
    [Description("confirm leaving the level")] 按钮点击_确认退出关卡界面_确认退出游戏按钮 = 89,
    [Description("buy in the shop")] 按钮点击_金币商店_购买项按钮 = 90,
    [Description("more offers")] 按钮点击_金币商店_更多按钮 = 91,
    [Description("buy a pack for a limited time")] 按钮点击_限时礼包_购买项按钮 = 92,
    [Description("take a task's award")] 按钮点击_任务_礼包领取按钮 = 93,
    [Description("team")] 按钮点击_团队_解锁后团队按钮 = 94,
    [Description("create a team")] 按钮点击_团队_创建团队按钮 = 95,
    [Description("remove a member")] 按钮点击_团队_请离按钮 = 96,
    [Description("leave the team")] 按钮点击_团队_退出团队按钮 = 97,
    [Description("give a life")] 按钮点击_团队_帮助按钮 = 98,
    [Description("write to the team")] 按钮点击_团队_发送消息按钮 = 99,
    [Description("ask for lives")] 按钮点击_团队_请求体力按钮 = 100,
    [Description("take a life from the team")] 按钮点击_邮件_获得团队赠送的体力按钮 = 101,
    [Description("spin the wheel")] 按钮点击_转盘_广告按钮 = 102,
    [Description("skip the story")] 按钮点击_章节剧情_跳过剧情按钮 = 103,
    [Description("sign in")] 按钮点击_登陆_Facebook登陆 = 104,
    [Description("the dessert kitchen")] 按钮点击_主界面_甜品店活动 = 105,
    [Description("buy the season pass")] 按钮点击_通行证_购买项按钮 = 106,

    // Other statistics.
    [Description("the level box is unlocked")] 系统解锁_关卡宝箱解锁 = 107,
    /// <summary>
    /// Counts the success, whereas 95 is the press of the button, which may come to nothing.
    /// Leaving a team has the same pair, 97 and 109.
    /// </summary>
    [Description("teams created")] 杂项统计_团队_创建团队成功 = 108,
    [Description("teams left")] 杂项统计_团队_退出团队成功 = 109,
    [Description("lives given")] 杂项统计_团队_赠送体力 = 110,
    [Description("lives taken from the team")] 杂项统计_邮件_获得团队赠送的体力 = 111,
    [Description("props chosen in a level")] 杂项统计_战斗_选中道具 = 112,
    [Description("desserts made")] 杂项统计_甜品店_甜品制作 = 113,
    [Description("dessert boxes")] 杂项统计_甜品店_进度领取 = 114,
    /// <summary>
    /// Shares its text with 36, the source of the awards for these steps, so the texts can't serve
    /// as unique keys.
    /// </summary>
    [Description("steps of the season pass")] 杂项统计_通行证_完成进度 = 115,
}
