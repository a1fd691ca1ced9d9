using MatchThree;

namespace Hedgerow;

/// <summary>At the end of a won level, makes the remaining moves fly from their counter to pieces, which become special.</summary>
public sealed class MsgStepToEffectControl : BattleMsgControlBase
{
    const float FlightTime = 0.5f;

    /// <summary>Seconds between the first two moves, the factor by which each further gap gets shorter, and the shortest gap.</summary>
    const float FirstGap = 0.2f, Hurry = 0.8f, MinGap = 0.033f;

    /// <summary>Seconds that the trail takes to fade out after landing.</summary>
    const float TrailTime = 1;

    readonly List<Sequence> _effectSeqs = [];

    public override MsgDispatchType MsgType => Msg_StepToEffect;

    protected override void HandleMsg(MsgBase msg)
    {
        if (BattleManager.instance.IsSkipBattleEndAnimation) return;
        Pieces pieces = ((MsgStepToEffect)msg).toPieces;
        float gap = MathF.Max(FirstGap * MathF.Pow(Hurry, _effectSeqs.Count), MinGap);
        if (BattleManager.instance.GetElementObject(pieces.ObjUUID) is { } view) Fly(pieces, view, _effectSeqs.Count + 1);
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_UPDATE);
        // The rules set their own gap right after this message, so it must be changed later.
        Tween.Delay(BattleManager.instance.Attempt, 0, () => GameDirector.getInstance().setCurrentStateTime(gap));
    }

    protected override void OnGameOver()
    {
        foreach (Sequence flight in _effectSeqs) flight.Kill();
        _effectSeqs.Clear();
    }

    /// <param name="number">Number of moves in flight, including this one. The sound of the landing gets higher with it.</param>
    void Fly(Pieces pieces, Node view, int number)
    {
        BattleManager battle = BattleManager.instance;
        GameManager.instance.Audio.PlayAudio("sfx_step2effect");
        if (BattlePoolManager.instance.SpawnParticle(EBattleParticleType.Effect_Step_To_Board) is not { } spark) return;
        Action leave = BattlePoolManager.instance.CreateReturnAction(spark);
        BattleHelper.SetParticleSortingOrder(spark, battle.CurrentBattleUIData.SortingOrder + 1, multiply: false);
        if (battle.CurrentBattleUIData.StepObj is { } counter) spark.WorldPosition = counter.WorldPosition;
        Util.PlayParticleSystem(spark);

        var flight = new Sequence(battle.Attempt);
        _effectSeqs.Add(flight);
        flight.Append(spark.MoveToWorld(view.WorldPosition, FlightTime)).Call(Land).Wait(TrailTime).Call(() =>
        {
            _effectSeqs.Remove(flight);
            leave();
        });

        void Land()
        {
            Util.StopParticleSystem(spark);
            PiecesMatchControl.PlayComboSound(number);
            battle.PlayParticles(view.WorldPosition, EBattleParticleType.Effect_Pieces_Merge);
            battle.UpdatePiecesSprite(view, pieces);
            battle.ShowCollectedMove(view.WorldPosition);
        }
    }
}
