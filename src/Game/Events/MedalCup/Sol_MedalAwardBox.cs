namespace Hedgerow;

/// <summary>The awards for a number of medals.</summary>
public sealed class MedalActivityAwardData
{
    /// <summary>The number of medals.</summary>
    public string Key = "";
    public List<Award> Awards = [];
}

/// <param name="IsInRankPage">Whether the box is shown in a ranking, where tapping it previews its awards.</param>
public sealed record Sol_MedalAwardBoxData(MedalActivityAwardData AwardData, bool IsInRankPage, EAwardBoxType Type = EAwardBoxType.MedalAwardBox);

public enum EAwardBoxState { Close, Open }

/// <summary>A box that opens at a number of medals. No page of the medal cup contains one at present.</summary>
public sealed class Sol_MedalAwardBox : Component, IWidget
{
    Sol_MedalAwardBoxData? data;
    EAwardBoxState _eAwardBoxState;

    [Node("Img_Box")] Image Img_Box = null!;
    [Node("Txt_Score")] Label Txt_Score = null!;
    [Node("Btn_Box")] MyButton Btn_Box = null!;

    public void OnLoadedUIObj() => Btn_Box.Clicked += () =>
    {
        if (data is { IsInRankPage: true } && _eAwardBoxState == EAwardBoxState.Close)
            Permanent_AwardPreview.instance.Show(new PermanentAwardData
            {
                AwardStr = CommonHelper.ConvertAwardStr(data.AwardData.Awards), WorldPos = Btn_Box.Node.WorldPosition,
            });
    };

    /// <summary>Shows the box for the number of medals that the player has seen. Outside the ranking, the latest medal is still on its way.</summary>
    public void UpdateData(Sol_MedalAwardBoxData shown)
    {
        data = shown;
        int medals = MemoryHelper.GetMedalActivityGoldCount() - (shown.IsInRankPage ? 0 : 1);
        _eAwardBoxState = int.TryParse(shown.AwardData.Key, out int needed) && medals >= needed ? EAwardBoxState.Open : EAwardBoxState.Close;
        if (!shown.IsInRankPage) Txt_Score.Color = Color.White;
        Txt_Score.Text = shown.AwardData.Key;
        SpriteLoader.instance.LoadSprite(Img_Box, _eAwardBoxState == EAwardBoxState.Open ? "kite_gift1_2" : "kite_gift1");
    }
}
