/*
 * Names the occasion for a film: AdsSDKManager records it with each showing, Page_Film picks the
 * gift picture by it, and HttpWrapper the server's switch.
 */
using System.ComponentModel;

namespace Hedgerow;

/// <summary>The placement of a film: 1 to 10 are rewarded films, 11 to 19 interstitials, and 20 is a banner.</summary>
public enum EAdsSundrys
{
    None = 0,

    /// <summary>
    /// Also recorded for each preload of a rewarded film, when the placement is not yet known.
    /// </summary>
    [Description("a reward")] 激励广告 = 1,
    [Description("continuing a lost level")] 激励广告_复活广告 = 2,
    [Description("a gift before a level")] 激励广告_关前广告 = 3,
    [Description("a life in the store")] 激励广告_体力商店_广告获得体力 = 4,
    [Description("the lucky wheel")] 激励广告_转盘广告 = 5,
    [Description("signing in")] 激励广告_签到广告 = 6,
    [Description("free lives")] 激励广告_免费礼物_广告获得体力 = 7,
    [Description("free coins")] 激励广告_免费礼物_广告获得金币 = 8,
    [Description("tasks")] 激励广告_任务广告 = 9,
    [Description("the coin shop")] 激励广告_金币商店 = 10,

    /// <summary>
    /// Also recorded for interstitial preloads. As a placement, IsTrigger refuses it: only 14, 15
    /// and 18 have a switch in the server's plan.
    /// </summary>
    [Description("a break in the game")] 插屏广告 = 11,
    [Description("leaving a level")] 插屏广告_退出战斗 = 13,
    [Description("a level won")] 插屏广告_关卡胜利 = 14,
    [Description("a level won with three stars")] 插屏广告_关卡胜利_三星 = 15,
    [Description("a test")] 插屏广告_测试 = 16,
    [Description("the offer to continue")] 插屏广告_关卡复活界面 = 17,
    [Description("trying a level again")] 插屏广告_关卡失败重试界面 = 18,
    [Description("a pause")] 插屏广告_关卡暂停 = 19,

    [Description("a banner")] Banner广告 = 20,
}
