using System.Numerics;

namespace Hedgerow;

/// <summary>Shows awards that pop up where they were claimed, one after the other. The widgets are pooled.</summary>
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
    /// <param name="disPos">Offset between two awards, in world units.</param>
    /// <param name="disTime">Delay between two awards, in seconds.</param>
    public void ShowFloatAwards(List<FloatAwardData> datas, Vector2 disPos, float disTime)
    {
        float middle = (Math.Min(datas.Count, PerRow) - 1) / 2f;
        for (int i = 0; i < datas.Count; i++)
        {
            FloatAwardData data = datas[i];
            data.Pos += (i % PerRow - middle) * disPos;
            if (i == 0) ShowFloatAward(data);
            else Tween.Delay(GameManager.instance.Node, i * disTime, () => ShowFloatAward(data));
        }
    }

    Sol_ClaimAward_Float? GetFloatAward()
    {
        if (_solFloat.Count == 0)
        {
            Sol_ClaimAward_Float? made = Sol_ClaimAward_Float.Initialization(Tran_AwardShow);
            if (made is not null) Util.UseRealTime(made.Node);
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

    /// <summary>Returns all widgets that are still playing to the pool, because their animations never finish if the window closes early.</summary>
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
