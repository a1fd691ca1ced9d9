using System.Numerics;

namespace Hedgerow;

/// <summary>Celebrates a feature that has just been unlocked, with its picture in a wreath and its name on a ribbon.</summary>
public sealed class Page_SystemUnlock : AwardPage
{
    /// <summary>Seconds until the hedgehog appears, the picture pops into the wreath, its name appears, and the player can continue.</summary>
    const float MascotTime = 0.12f, IconTime = 0.35f, NameTime = 0.5f, InviteTime = 1.2f;

    const float GrowTime = 0.3f;

    [Node("SafePanel")] Node SafePanel = null!;
    [Node("SafePanel/Tran_Wreath/Tran_Icon")] Image Tran_Icon = null!;
    [Node("SafePanel/Tran_Spine_Congratulations/Img_Congratulate/Img_Words")] Image Img_Words = null!;
    [Node("SafePanel/Txt_Des/Txt_Soon")] Node Txt_Soon = null!;
    [Node("SafePanel/Mascot")] Node Mascot = null!;

    protected override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        GameManager.instance.Audio.PlayAudio("sfx_CommonWindowAppear");
    }

    public override void InitData(object?[]? args)
    {
        string id = GetArgument<string>(args);
        if (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(id, out ConfigSystemUnlock? feature))
        {
            LogUtil.LogError($"'{id}' is missing in the table of unlocks: add it");
            ReturnBack();
            return;
        }
        GameManager.instance.Audio.PlayAudio("sfx_unlocksystem_window_open");
        SpriteLoader.instance.LoadSprite(Tran_Icon, feature.Icon);
        Grow(Mascot, MascotTime);
        Grow(Tran_Icon.Node, IconTime);
        bool hasPicture = feature.WordsImage.Length > 0;
        Img_Words.Node.IsActive = hasPicture;
        if (hasPicture) Img_Words.SetLocalizeImg(feature.WordsImage);
        Delay(NameTime, () => Tran_Spine_Congratulations.Show(hasPicture ? "" : feature.SystemName));
        ShowWords(Txt_SpecialTitle, "unlocked_title");
        ShowWords(Txt_Des, feature.UnlockTips);
        // An event that isn't running has no button on the home page yet.
        Txt_Soon.IsActive = args is [_, true];
        Delay(InviteTime, () => Invite("level_taptoc", Leave));
    }

    static void Grow(Node part, float after)
    {
        part.Scale = Vector2.Zero;
        part.ScaleTo(1, GrowTime).After(after).Ease(Eases.OutBack);
    }

    void Leave()
    {
        GameManager.instance.Audio.PlayAudio("sfx_CommonWindowDisappear");
        // Everything shrinks as one.
        SafePanel.ScaleTo(0, LeaveTime).Ease(Eases.InBack);
        ClearBackdrop();
        Delay(LeaveTime, () => ReturnBack());
    }
}
