namespace Hedgerow;

/// <summary>Something that a player gets to go on with a lost level. More moves are what it is about, and stand out.</summary>
public sealed class Sol_Award_RebornConfirm : AwardObjBase, IWidget
{
    [Node("Tran_Moves")] Node Tran_Moves = null!;
    [Node("Tran_Moves/Txt_Moves")] Label Txt_Moves = null!;
    [Node("Other")] Node other = null!;

    public void InitData(Award award) => LoadData(award);

    protected override void LoadNormalAwardInfo()
    {
        int moves = BattlePropUseControl.MovesOf(Award.Id) * (int)Award.Count;
        Tran_Moves.IsActive = moves > 0;
        other.IsActive = moves == 0;
        Txt_Moves.SetSimpleStr($"+{moves}");
        base.LoadNormalAwardInfo();
    }
}
