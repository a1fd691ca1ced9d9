using System.Numerics;

namespace Hedgerow;

/// <summary>Celebrates a feature that has just opened: its picture stands in a wreath, its name on a ribbon.</summary>
public sealed class Page_SystemUnlock : AwardPage
{
    /// <summary>The wreath is there before the picture pops into it, and the picture before its name. Who has read that may go on.</summary>
    const float IconTime = 0.35f, NameTime = 0.5f, InviteTime = 1.2f;

    const float IconGrowTime = 0.3f;

    [Node("SafePanel/Tran_Wreath")] Figure Tran_Wreath = null!;
    [Node("SafePanel/Tran_Wreath/Tran_Icon")] Image Tran_Icon = null!;
    [Node("SafePanel/Mascot")] Node mascot = null!;
    [Node("SafePanel/Txt_Des/Txt_Soon")] Node Txt_Soon = null!;

    public override void InitData(object?[]? args)
    {
        string id = Given<string>(args);
        if (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(id, out ConfigSystemUnlock? feature))
        {
            LogUtil.LogError($"Nothing says what opens with '{id}': add it to the table of unlocks");
            ReturnBack();
            return;
        }
        GameManager.instance.Audio.PlayAudio("sfx_unlocksystem_window_open");
        SpriteLoader.instance.LoadSprite(Tran_Icon, feature.Icon);
        Tran_Icon.Node.Scale = Vector2.Zero;
        Tran_Icon.Node.ScaleTo(1, IconGrowTime).After(IconTime).Ease(Eases.OutBack);
        Delay(NameTime, () => Tran_Spine_Congratulations.Show(feature.SystemName));
        ShowWords(Txt_SpecialTitle, "unlocked_title");
        ShowWords(Txt_Des, feature.UnlockTips);
        // An event that does not run now has no button at home yet.
        Txt_Soon.IsActive = args is [_, true];
        Delay(InviteTime, () => Invite("level_taptoc", Leave));
    }

    void Leave()
    {
        GameManager.instance.Audio.PlayAudio("sfx_CommonWindowDisappear");
        Tran_Wreath.Play("out");
        mascot.ScaleTo(0, LeaveTime);
        Clear();
        Delay(LeaveTime, () => ReturnBack());
    }
}
