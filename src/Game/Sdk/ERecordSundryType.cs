namespace Hedgerow;

/// <summary>What a report is about: where something comes from, what it is spent on, which button was pressed.</summary>
public enum ERecordSundryType
{
    None = 0, // not reported

    // Where coins and props come from.
    来源_每日任务奖励 = 1, // daily tasks
    来源_每日签到奖励 = 2, // signing in
    来源_每日签到奖励_观看广告后 = 3, // signing in, doubled by a film
    来源_转盘奖励 = 4, // the lucky wheel
    来源_星星宝箱 = 5, // the box for stars
    来源_关卡宝箱奖励领取 = 6, // the box for levels
    来源_宠物店挂机 = 7, // the pet shop while the player was away
    来源_宠物店成就 = 8, // deeds in the pet shop
    来源_宠物店广告 = 9, // a film in the pet shop
    来源_道具引导 = 12, // the guide to a prop
    来源_体力商店看广告 = 13, // a film in the store for lives
    来源_关前广告 = 14, // a film before a level
    来源_奖牌活动礼包 = 15, // the medal cup's parcel
    来源_奖牌活动结算奖励 = 16, // the medal cup's result
    来源_新手任务 = 18, // tasks for new players
    来源_加入团队 = 19, // the first team
    来源_道具金币购买 = 20, // the store for props
    来源_宠物店装修完成奖励 = 21, // a finished room of the pet shop
    来源_宠物店引导 = 22, // the guide to the pet shop
    来源_邮件下发 = 23, // letters
    来源_关卡获得 = 24, // levels
    来源_宠物引导回滚 = 25, // the guide to the pet shop, taken back
    来源_免费礼物 = 26, // free gifts
    来源_免费礼物_超值大礼 = 27, // the large free gift
    来源_奖牌活动_体力奖励 = 28, // the medal cup, lives
    来源_奖牌活动_金牌宝箱 = 29, // the medal cup, gold box
    来源_奖牌活动_最终奖励 = 30, // the medal cup, last award
    来源_CDKey_兑换CDKey = 31, // a gift code
    来源_推送_首次开启推送奖励 = 32, // allowing notices
    来源_VIP_VIP奖励获取 = 33, // being a VIP
    来源_甜品活动_制作甜品 = 34, // a dessert that was made
    来源_甜品活动_订单宝箱 = 35, // the box for desserts
    来源_通行证活动_进度奖励 = 36, // steps of the season pass
    来源_通行证活动_团队宝箱奖励 = 37, // a team's box of the season pass
    来源_通行证活动_最终奖励 = 38, // the season pass, last award
    来源_收集活动_进度奖励 = 39, // steps of a collection
    来源_团队收集活动_个人排名奖励 = 40, // the place in the team's collection
    来源_团队收集活动_团队进度宝箱奖励 = 41, // steps of the team's collection

    // What props are used for.
    道具消耗_关前道具使用 = 45, // taken into a level
    道具消耗_关内道具使用 = 46, // used in a level

    // How lives come and go.
    体力获得_体力商店_金币购买 = 47, // bought with coins
    体力获得_体力商店_体力广告 = 48, // a film in the store for lives
    体力获得_邮件_领取好友赠送体力 = 49, // given by a friend
    体力获得_免费礼物_体力广告 = 50, // a free gift
    体力获得_体力恢复 = 51, // came back by themselves
    体力获得_开启无限体力后恢复满体力 = 52, // filled by unlimited lives
    体力获得_购买通行证后恢复满体力 = 53, // filled by the season pass
    体力消耗_战斗消耗体力 = 54, // lost with a level

    // What coins are spent on. The first and the last are bounds.
    金币消耗_Start = 55,
    金币消耗_体力商店_购买体力 = 56, // lives
    金币消耗_复活 = 57, // going on in a lost level
    金币消耗_创建团队 = 58, // a team
    金币消耗_宠物店购买装饰物 = 59, // the pet shop's rooms
    金币消耗_道具商店 = 60, // props
    金币消耗_宠物喂食消耗 = 61, // food for pets
    金币消耗_转盘 = 62, // the lucky wheel
    金币消耗_End = 63,

    // How a lost level goes on.
    复活类型_金币复活 = 64, // for coins
    复活类型_广告复活 = 65, // for a film

    // Changes by developers, and the terms of a trade.
    金手指 = 68, // the panel for developers
    商店类型_道具商店 = 69, // in the store for props
    货币类型_金币 = 70, // paid in coins

    // How a level ends.
    关卡结束类型_胜利 = 71, // won
    关卡结束类型_失败 = 72, // lost
    关卡结束类型_未完成 = 73, // left

    // Buttons that are pressed.
    按钮点击_隐私条款_确定按钮 = 74, // accept the terms
    按钮点击_游戏开始_开始游戏按钮 = 75, // start
    按钮点击_游戏开始_保存进度按钮 = 76, // keep the progress in an account
    按钮点击_关卡宝箱_领取奖励按钮 = 77, // open the box for levels
    按钮点击_五星好评界面_关闭按钮 = 78, // no rating
    按钮点击_五星好评界面_评论按钮 = 79, // rate the game
    按钮点击_星星宝箱_解锁按钮 = 80, // open the box for stars
    按钮点击_主界面_关卡入口按钮 = 81, // next level
    按钮点击_主界面_VIP按钮 = 82, // VIP
    按钮点击_消除引导_跳过引导按钮 = 83, // skip the guide
    按钮点击_签到_翻倍奖励广告按钮 = 84, // double today's award by a film
    按钮点击_签到_领取奖励按钮 = 85, // take today's award
    按钮点击_战斗界面_暂停按钮 = 86, // pause
    按钮点击_暂停界面_退出游戏按钮 = 87, // leave the level
    按钮点击_主界面_设置按钮 = 88, // settings
    按钮点击_确认退出关卡界面_确认退出游戏按钮 = 89, // leave the level for certain
    按钮点击_金币商店_更多按钮 = 91, // more offers
    按钮点击_任务_礼包领取按钮 = 93, // take a task's award
    按钮点击_团队_解锁后团队按钮 = 94, // team
    按钮点击_团队_创建团队按钮 = 95, // found a team
    按钮点击_团队_请离按钮 = 96, // send a member away
    按钮点击_团队_退出团队按钮 = 97, // leave the team
    按钮点击_团队_帮助按钮 = 98, // give a life
    按钮点击_团队_发送消息按钮 = 99, // write to the team
    按钮点击_团队_请求体力按钮 = 100, // ask for lives
    按钮点击_邮件_获得团队赠送的体力按钮 = 101, // take a life from the team
    按钮点击_转盘_广告按钮 = 102, // turn the wheel
    按钮点击_章节剧情_跳过剧情按钮 = 103, // skip the story
    按钮点击_登陆_Facebook登陆 = 104, // sign in
    按钮点击_主界面_甜品店活动 = 105, // the dessert kitchen

    // What else is counted.
    系统解锁_关卡宝箱解锁 = 107, // the box for levels is there
    杂项统计_团队_创建团队成功 = 108, // teams founded
    杂项统计_团队_退出团队成功 = 109, // teams left
    杂项统计_团队_赠送体力 = 110, // lives given
    杂项统计_邮件_获得团队赠送的体力 = 111, // lives taken from the team
    杂项统计_战斗_选中道具 = 112, // props chosen in a level
    杂项统计_甜品店_甜品制作 = 113, // desserts made
    杂项统计_甜品店_进度领取 = 114, // boxes for desserts
    杂项统计_通行证_完成进度 = 115, // steps of the season pass
}
