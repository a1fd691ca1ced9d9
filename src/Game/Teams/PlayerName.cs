namespace Hedgerow;

/// <summary>A player's name, with icons for team captains and for simulated players.</summary>
public sealed class PlayerName : Component
{
    [Node("")] RowLayout Row = null!;
    [Node("Txt_Name")] Label Txt_Name = null!;
    [Node("Txt_Name")] TextFit Fit = null!;
    [Node("Img_Captain")] Node Img_Captain = null!;
    [Node("Img_Simulated")] Node Img_Simulated = null!;

    /// <param name="tag">Bits of <see cref="UserTag"/>.</param>
    public void Show(string? name, int tag, string color, bool isCaptain = false)
    {
        CommonHelper.SetNameText(Txt_Name, name);
        CommonHelper.SetUserTagTextState(Txt_Name, tag, Color.Parse($"#{color}"));
        Img_Captain.IsActive = isCaptain;
        Img_Simulated.IsActive = (tag & UserTag.Simulated) != 0;
        // A row that grows with the name has its own limit.
        if (!Row.FitsWide) Fit.MaxWidth = Node.Box!.Width - RoomOf(Img_Captain) - RoomOf(Img_Simulated);
    }

    float RoomOf(Node sign) => sign.IsActive ? sign.Box!.Width + Row.Spacing : 0;
}

/// <summary>A rank on a leaderboard. The first three get a medal.</summary>
public sealed class RankPlace : Component
{
    const int Medals = 3;

    [Node("Img_Rank")] Image Img_Rank = null!;
    [Node("Txt_Rank")] Label Txt_Rank = null!;

    public void Show(int rank, bool isOwn)
    {
        (Img_Rank.Node.IsActive, Txt_Rank.Node.IsActive) = (rank <= Medals, rank > Medals);
        if (rank <= Medals) SpriteLoader.instance.LoadSprite(Img_Rank, $"team_icon_ranking{rank}");
        Txt_Rank.Text = $"{rank}";
        Txt_Rank.OutlineColor = Color.Parse(isOwn ? "#2e6e14" : "#8b3928");
    }
}
