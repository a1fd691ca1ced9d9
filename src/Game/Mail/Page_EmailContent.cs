/*
 * Fills the letter popup and chooses its single visible button. InitData stores the letter, which
 * Open later needs for its id, and has ShowAwards size the card before the frame is laid out.
 * Without awards, the open request goes out at once; otherwise it waits for the claim button, and
 * closing the award page then runs this page's close handler.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>Shows a letter. A letter without awards is removed from the mailbox as soon as it is read.</summary>
public sealed class Page_EmailContent : PopupPage
{
    /// <summary>Size of an award, space for all awards, and border of the card around them.</summary>
    const float AwardSize = 250, AwardsWidth = 760, AwardsHeight = 380, CardBorder = 20;

    EmailInfo letter = null!;

    [Node("SafePanel/Frame")] LetterFrame Frame = null!;
    [Node("SafePanel/Frame/Tran_HaveAward")] Node Tran_HaveAward = null!;
    [Node("SafePanel/Frame/Tran_HaveAward/Tran_AwardList")] Node Tran_AwardList = null!;
    [Node("SafePanel/Frame/Btn_ClaimAward")] MyButton Btn_ClaimAward = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    public override void InitData(object?[]? args)
    {
        letter = GetArgument<EmailInfo>(args);
        List<Award> awards = CommonHelper.ConvertAwards(letter.awards);
        bool hasAwards = awards.Count > 0;
        Tran_HaveAward.IsActive = Btn_ClaimAward.Node.IsActive = hasAwards;
        Btn_Ok.Node.IsActive = !hasAwards;
        // Read before ShowAwards overwrites it, since the frame is passed the change in height:
        // new minus old, or minus the whole card without awards.
        float card = Tran_HaveAward.Box!.Height;
        if (hasAwards) ShowAwards(awards);
        Frame.Show(Page_Email.TranslateKey(letter.title), Page_Email.TranslateKey(letter.content), (hasAwards ? Tran_HaveAward.Box.Height : 0) - card);
        if (!hasAwards) Open(static _ => { });
    }

    /// <summary>Arranges the awards in the number of rows that lets them be largest.</summary>
    void ShowAwards(List<Award> awards)
    {
        // Five awards fit at 152 in one row, 190 in two and about 127 in three, so two rows win.
        // On a tie, MaxBy keeps the fewer rows.
        int rows = Enumerable.Range(1, Tran_AwardList.Children.Count).MaxBy(SizeIn), columns = ColumnsOf(rows);
        for (int i = 0; i < awards.Count; i++)
            Sol_Award_Email.Initialization(Tran_AwardList.Children[i / columns])?.LoadData(awards[i]);
        for (int i = 0; i < Tran_AwardList.Children.Count; i++) Tran_AwardList.Children[i].IsActive = i < rows;
        Tran_AwardList.Scale = new Vector2(SizeIn(rows) / AwardSize);
        // Two rows at 190 give 400.
        Tran_HaveAward.Box!.Height = rows * SizeIn(rows) + CardBorder;

        // Rounds up, so five awards in two rows need three columns.
        int ColumnsOf(int rows) => (awards.Count + rows - 1) / rows;

        float SizeIn(int rows) => MathF.Min(AwardSize, MathF.Min(AwardsWidth / ColumnsOf(rows), AwardsHeight / rows));
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Ok.Clicked += OnCloseBtnClick;
        Btn_ClaimAward.Clicked += () => Open(awards => Page_AwardGeneral.Show(awards, onClosed: OnCloseBtnClick));
    }

    void Open(Action<List<Award>> onOpened) => HttpWrapper.instance.RequestOpenEmail([new OpenEmailInfo { id = letter.id }], onOpened);
}
