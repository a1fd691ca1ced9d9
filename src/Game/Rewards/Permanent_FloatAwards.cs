using System.Numerics;

namespace Hedgerow;

/// <summary>Awards that pop up where they were claimed, one after the other. Their widgets are used again.</summary>
public sealed class Permanent_FloatAwards : SingletonWindow<Permanent_FloatAwards>
{
    const int PerRow = 3;

    readonly List<Sol_ClaimAward_Float> _solFloat = [], playing = [];

    [Node("Tran_AwardPool")] Node Tran_AwardPool = null!;
    [Node("Tran_AwardShow")] Node Tran_AwardShow = null!;

    public override EWindowType WindowType => EWindowType.FloatTips;

    public void ShowFloatAward(FloatAwardData data)
    {
        Show();
        if (GetFloatAward() is not { } sol) return;
        playing.Add(sol);
        sol.InitData(data);
        sol.ShowFloatAniAndCallBack(RecycleFloatAward);
    }

    /// <summary>Shows several awards in rows of three.</summary>
    /// <param name="disPos">From one to the next, in the world.</param>
    /// <param name="disTime">Seconds from one to the next.</param>
    public void ShowFloatAwards(List<FloatAwardData> datas, Vector2 disPos, float disTime)
    {
        if (datas.Count == 1)
        {
            ShowFloatAward(datas[0]);
            return;
        }
        for (int i = 0; i < datas.Count; i++)
        {
            FloatAwardData data = datas[i];
            data.Pos += (i % PerRow - 1) * disPos;
            if (i == 0) ShowFloatAward(data);
            else Tween.Delay(GameManager.instance.Node, i * disTime, () => ShowFloatAward(data));
        }
    }

    Sol_ClaimAward_Float? GetFloatAward()
    {
        if (_solFloat.Count == 0)
        {
            Sol_ClaimAward_Float? made = Sol_ClaimAward_Float.Initialization(Tran_AwardShow);
            if (made is not null) Util.MoveInRealTime(made.Node);
            return made;
        }
        Sol_ClaimAward_Float sol = _solFloat[0];
        _solFloat.RemoveAt(0);
        sol.Node.IsActive = true;
        return sol;
    }

    void RecycleFloatAward(Sol_ClaimAward_Float sol)
    {
        PutAway(sol);
        playing.Remove(sol);
        if (playing.Count == 0) Close();
    }

    /// <summary>Closed early, it takes back all that is still playing: their ends would never come.</summary>
    protected override void OnClose()
    {
        playing.ForEach(PutAway);
        playing.Clear();
    }

    void PutAway(Sol_ClaimAward_Float sol)
    {
        sol.Node.SetParent(Tran_AwardPool, keepPlace: false);
        sol.Node.IsActive = false;
        _solFloat.Add(sol);
    }
}
