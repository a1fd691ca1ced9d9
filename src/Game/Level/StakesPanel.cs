using System.Collections;

namespace Hedgerow;

/// <summary>Reasons to stay in a level, one at a time: first what the player would lose, then the award that the level would have brought.</summary>
public sealed class StakesPanel : Component
{
    /// <summary>Scale of the awards of events, whose widgets are larger than this panel allows.</summary>
    const float EventAwardSize = 0.82f;

    IEnumerator? reasons;

    [Node("Tran_Activity2")] Node Tran_Activity2 = null!;
    [Node("Tran_Activity2/Txt_Activity2Des")] Label Txt_Activity2Des = null!;
    [Node("Tran_Activity2/Tran_GiveUpTipIcons")] Node Tran_GiveUpTipIcons = null!;
    [Node("Tran_Activity3")] Node Tran_Activity3 = null!;
    [Node("Tran_Activity3/Txt_Activity3Des")] Label Txt_Activity3Des = null!;
    [Node("Tran_Activity3/Goal/Img_CollectionTarget")] Image Img_CollectionTarget = null!;
    [Node("Tran_Activity3/Goal/Txt_CollectProgress")] Label Txt_CollectProgress = null!;
    [Node("Tran_Activity3/Tran_CollectProgressAward")] Node Tran_CollectProgressAward = null!;

    /// <summary>Replaces the current reason with the next one. Returns false if there are no more, and the player may leave.</summary>
    public bool ShowNext() => ShowNext(TimedEvents.instance.Stakes);

    internal bool ShowNext(LevelStakes stakes) => (reasons ??= Show(stakes)).MoveNext();

    IEnumerator Show(LevelStakes stakes)
    {
        if (stakes.Lost.Count > 0)
        {
            Node.IsActive = Tran_Activity2.IsActive = true;
            string[] names = [.. stakes.Lost.Select(stake => Words(stake.Name))];
            if (names is [string only]) Txt_Activity2Des.SetStr("common_lose1", only);
            else Txt_Activity2Des.SetStr("common_lose2", string.Join(", ", names[..^1]), names[^1]);
            foreach (Stake stake in stakes.Lost) Sol_Target_Resurgence.Initialization(Tran_GiveUpTipIcons)?.InitData(stake);
            yield return null;
        }
        if (stakes.Missed is not { } award) yield break;
        Tran_Activity2.IsActive = false;
        Node.IsActive = Tran_Activity3.IsActive = true;
        Txt_Activity3Des.SetStr("common_lose3", Words(award.Name));
        SpriteLoader.instance.LoadSprite(Img_CollectionTarget, award.Icon);
        Txt_CollectProgress.SetSimpleStr($"{award.Needed}/{award.Needed}");
        ShowPrize(award.Prize);
        yield return null;
    }

    /// <summary>Shows an award as its event does: by itself, or as the closed box that contains it.</summary>
    void ShowPrize(AwardBoxBaseData prize)
    {
        switch (prize)
        {
            case ActivityCollectionAwardConfigData stage when Sol_Award_Collection.Initialization(Tran_CollectProgressAward) is { } widget:
                widget.Node.Scale = new(EventAwardSize);
                widget.UpdateData(stage);
                break;
            case ActivityBattlePassAwardConfigData level when Sol_Award_BattlePass.Initialization(Tran_CollectProgressAward) is { } widget:
                widget.Node.Scale = new(EventAwardSize);
                widget.UpdateData(level);
                break;
            default:
                foreach (Award each in CommonHelper.ConvertAwards(prize.award)) Sol_Award_Preview.Initialization(Tran_CollectProgressAward)?.InitData(each);
                break;
        }
    }

    static string Words(string key) => GameManager.instance.Localize.GetLocalizeValue(key);
}
