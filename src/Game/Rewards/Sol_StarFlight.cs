using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Animates the stars won in a level, which rise over the home page and fly into the star box one by one.</summary>
public sealed class Sol_StarFlight : Component, IWidget
{
    const float RiseGap = 0.1f, RiseTime = 0.3f, FlyGap = 0.1f, FlyTime = 0.5f;
    const float EndSize = 0.5f, FlashTime = 2;

    /// <summary>Distance below their place from which the stars rise.</summary>
    const float Depth = 265;

    /// <summary>The maximum number of stars per level.</summary>
    public const int Most = 3;

    /// <summary>A star that has risen pulses twice.</summary>
    const float PulseSize = 1.2f, PulseTime = 0.15f;
    const int Pulses = 2;

    readonly Node[] stars = new Node[Most];

    readonly List<Node> effects = [];

    public void OnLoadedUIObj()
    {
        for (int i = 0; i < stars.Length; i++) stars[i] = Node.Find($"Img_Star_{i + 1}")!;
    }

    /// <param name="landed">Called when a star reaches the box, once for each star.</param>
    public void Fly(int count, Node box, int order, Action landed)
    {
        Util.SetCanvasSortingOrder(Node, order + 1);
        Run(Fly());

        IEnumerator Fly()
        {
            for (int i = 0; i < count; i++)
            {
                stars[i].IsActive = true;
                Vector2 place = stars[i].Position;
                stars[i].Position = place - new Vector2(0, Depth);
                stars[i].Scale = Vector2.Zero;
                stars[i].MoveTo(place, RiseTime).Ease(Eases.OutBack);
                stars[i].ScaleTo(1, RiseTime).Ease(Eases.OutBack);
                GameManager.instance.Audio.PlayAudio("sfx_StarBox_Star_Fly");
                yield return Wait.Real(RiseGap);
            }
            yield return Wait.Real(RiseTime);
            for (int i = 0; i < count; i++) Run(Pulse(stars[i]));
            yield return Wait.Real(PulseTime * 2 * Pulses);
            for (int i = 0; i < count; i++)
            {
                Node star = stars[i];
                string sound = $"sfx_StarBox_Star_Arrive_{i + 1}";
                Keep(ResourceManager.instance.LoadEffect("fx_starfly_trail", star, order));
                star.ScaleTo(EndSize, FlyTime).Ease(Eases.InQuint);
                star.MoveToWorld(box.WorldPosition, FlyTime).Ease(Eases.InBack).OnDone(() =>
                {
                    star.IsActive = false;
                    Node? flash = ResourceManager.instance.LoadEffect("fx_starfly_traget", box, order + 1);
                    flash?.Destroy(FlashTime);
                    Keep(flash);
                    GameManager.instance.Audio.PlayAudio(sound);
                    landed();
                });
                yield return Wait.Real(FlyGap);
            }
            yield return Wait.Real(FlyTime);
            Node.Destroy();
        }
    }

    /// <summary>Removes all trails and flashes at once.</summary>
    public void DoStarFlyEffectsClearCheck()
    {
        foreach (Node effect in effects) Util.DestroyGameObject(effect);
        effects.Clear();
    }

    void Keep(Node? effect)
    {
        if (effect is not null) effects.Add(effect);
    }

    static IEnumerator Pulse(Node star)
    {
        for (int i = 0; i < Pulses; i++)
        {
            star.ScaleTo(PulseSize, PulseTime).Ease(Eases.OutBack);
            yield return Wait.Real(PulseTime);
            star.ScaleTo(1, PulseTime).Ease(Eases.OutBack);
            yield return Wait.Real(PulseTime);
        }
    }
}
