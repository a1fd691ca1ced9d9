namespace Hedgerow;

/// <summary>An award for continuing a lost level. Extra moves are what the player needs most, so they stand out.</summary>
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
