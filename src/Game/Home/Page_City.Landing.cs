namespace Hedgerow;

/// <summary>The reaction of the home page when something lands: its target shrinks for a moment, flashes and makes a sound.</summary>
public sealed partial class Page_City
{
    const float ShakeTime = 0.05f, HeartShakeTime = 0.1f, ShakeSize = 0.9f;

    /// <summary>Also updates the display of lives, which waits until the new ones have landed.</summary>
    void ShakeHeart()
    {
        _isCanInfiniteEnergyTimer = true;
        LoadEnergyInfo();
        Flash("fx_common_feedback_light02", Tran_Heart.Node, SortingOrder + 5);
        Shake(Tran_Heart.Node, HeartShakeTime, "sfx_lives_fly");
    }

    void ShakeLevelButton()
    {
        Flash("fx_common_feedback_light01", Tran_BtnLevelPos, SortingOrder + 1);
        Shake(Btn_Level.Node, ShakeTime, "sfx_booster_collect");
    }

    void Flash(string effect, Node place, int order) => ResourceManager.instance.LoadEffect(effect, place, order)?.Destroy(LandingTime);

    static void Shake(Node node, float seconds, string sound)
    {
        GameManager.instance.Audio.PlayAudio(sound);
        node.ScaleTo(ShakeSize, seconds).OnDone(() => node.ScaleTo(1, seconds));
    }
}
