namespace Hedgerow;

/// <summary>Where a film is shown: 1 to 10 bring a reward, 11 to 19 come in between, 20 is a banner.</summary>
public enum EAdsSundrys
{
    None = 0,

    // For a reward: any, going on in a lost level, before a level, a life in the store, the lucky wheel, sign-in, free lives, free coins, tasks, the coin shop.
    激励广告 = 1,
    激励广告_复活广告 = 2,
    激励广告_关前广告 = 3,
    激励广告_体力商店_广告获得体力 = 4,
    激励广告_转盘广告 = 5,
    激励广告_签到广告 = 6,
    激励广告_免费礼物_广告获得体力 = 7,
    激励广告_免费礼物_广告获得金币 = 8,
    激励广告_任务广告 = 9,
    激励广告_金币商店 = 10,

    // In between: any, leaving a level, a level won, won with three stars, a test, the offer to go on, trying again, a pause.
    插屏广告 = 11,
    插屏广告_退出战斗 = 13,
    插屏广告_关卡胜利 = 14,
    插屏广告_关卡胜利_三星 = 15,
    插屏广告_测试 = 16,
    插屏广告_关卡复活界面 = 17,
    插屏广告_关卡失败重试界面 = 18,
    插屏广告_关卡暂停 = 19,

    Banner广告 = 20,
}
