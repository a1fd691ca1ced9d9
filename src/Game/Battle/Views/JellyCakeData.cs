using System.Numerics;

namespace Hedgerow;

/// <summary>The view of a jelly cake: eight slices on a dish.</summary>
public sealed class JellyCakeData : Component
{
    [Node("Pieces")] readonly Node JellyCakes = null!;
    [Node("Bg")] readonly MotionPlayer Bg = null!;
    [Node("Skeleton")] readonly Figure Skeleton = null!;

    /// <summary>Shows the whole cake.</summary>
    public void ResetData()
    {
        foreach (Node piece in JellyCakes.Children) piece.IsActive = true;
        Skeleton.Node.IsActive = false;
        Bg.Node.IsActive = true;
    }

    public void SetOrderInLayer() => BattleHelper.SetRendererSortingOrder(Node, (int)EBattleOrderInLayer.JellyCake);

    /// <summary>Removes a slice with an animation.</summary>
    public void Clear(int index)
    {
        if (index < 0 || index >= JellyCakes.Children.Count)
        {
            LogUtil.LogError($"The jelly cake '{Node.Path}' has no slice {index}");
            return;
        }
        Util.PlayAnimation(Bg, "Jellybomb_Anim");
        JellyCakes.Children[index].IsActive = false;
        Skeleton.Node.IsActive = true;
        Util.PlaySpine(Skeleton, $"cake_{index + 1}", onComplete: () => Skeleton.Node.IsActive = false);
        GameManager.instance.Audio.PlayAudio("sfx_jellycake_match");
    }

    /// <summary>Called when all slices are gone. The dish trembles, and explodes when the rules strike.</summary>
    public void Bomb(Action? onComplete)
    {
        GameManager.instance.Audio.PlayAudio("sfx_JellyBombFinal");
        Bg.Node.IsActive = false;
        Skeleton.Node.IsActive = true;
        Util.PlaySpine(Skeleton, "dish", onComplete: onComplete);
        Burst(Node.WorldPosition, EBattleParticleType.Effect_JellyCakeBomb);
    }

    /// <summary>Makes an empty dish explode after a moment.</summary>
    public static void Burst(Vector2 place, EBattleParticleType type) =>
        Tween.Delay(BattleManager.instance.Attempt, Cof_JellyCakeBombMatchWaitTime, () =>
        {
            BattleManager.instance.PlayParticles(place, type);
            GameManager.instance.Audio.PlayAudio("sfx_jellycake_bomb");
        });
}
