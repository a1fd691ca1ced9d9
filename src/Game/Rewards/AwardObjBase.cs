using System.Numerics;

namespace Hedgerow;

/// <summary>What an award widget shows.</summary>
/// <param name="EffectSortingOrder">Sorting order of the effect, or -1 for no effect.</param>
public sealed record AwardObjData(Award Award, string EffectName = AwardObjBase.DefaultEffect, int EffectSortingOrder = -1, float EffectScale = 1);

/// <summary>
/// Shows an award with its amount, using the part of the template for its kind: a regular item, a timed item, unlimited lives or an avatar.
/// All parts are optional and are found by their default names. Widgets whose parts have other names override the properties.
/// </summary>
public abstract class AwardObjBase : Component
{
    public const string DefaultEffect = "fx_ui_reward_default";
    const float EffectFadeTime = 0.3f;

    Node? effect;

    public Award Award { get; private set; } = null!;
    public ConfigItem Config { get; private set; } = null!;
    public AwardObjData Data { get; private set; } = null!;
    public NotAwardObjData? NotAwardData { get; private set; }

    /// <summary>Name of the sprite that represents the award.</summary>
    protected virtual string Picture => Config.Icon;

    /// <summary>The node that the appearance animations move.</summary>
    protected virtual Node? Transform_Animation => Part("Tran_Animation");

    protected virtual Node? Transform_NormalAward => Part("Tran_NormalAward");
    protected virtual Image? Image_Icon => In<Image>(Transform_NormalAward, "Img_Icon");
    protected virtual Label? Text_Count => In<Label>(Transform_NormalAward, "Txt_Count");
    protected virtual Node? Transform_Infinit => Part("Tran_Infinite");
    protected virtual Image? Image_Icon_Infinite => In<Image>(Transform_Infinit, "Img_Icon_Infinite");
    protected virtual Label? Text_Infinit => In<Label>(Transform_Infinit, "Txt_Infinite");
    protected virtual Node? Transform_Head => Part("Tran_Head");
    protected virtual Image? Image_Head => In<Image>(Transform_Head, "Img_Head");
    protected virtual Label? Text_Count_Head => In<Label>(Transform_Head, "Txt_HeadCount");
    protected virtual Node? Transform_InfiniteEnergy => Part("Tran_InifiniteEnergy");
    protected virtual Image? Image_InifiniteEnergy => In<Image>(Transform_InfiniteEnergy, "Img_Icon_InifiniteEnergy");
    protected virtual Label? Text_Count_InifiniteEnergy => In<Label>(Transform_InfiniteEnergy, "Txt_Count_InifiniteEnergy");
    protected virtual Node? Transform_Effect => Part("Tran_Effect");
    protected virtual Node? Transform_Lock => Part("Tran_Lock");
    protected virtual Label? Text_UnlockLevel => In<Label>(Transform_Lock, "Txt_UnlockLevel");
    protected virtual Node? Transform_DoubleBuffItem => Part("Tran_DoubleBuffItem");
    protected virtual Image? Image_DoubleBuffIcon => In<Image>(Transform_DoubleBuffItem, "Img_DoubleBuffItemIcon");
    protected virtual Label? Text_DoubleBuffCount => In<Label>(Transform_DoubleBuffItem, "Txt_DoubleBuffItemCount");

    public void LoadData(Award award, int effectSortingOrder = -1, string effectName = DefaultEffect) =>
        LoadData(new AwardObjData(award, effectName, effectSortingOrder));

    /// <summary>Shows an award. Does nothing if the item is unknown.</summary>
    public void LoadData(AwardObjData data)
    {
        if (ConfigUtil.FindItem(data.Award.Id) is not { } config) return;
        (Data, Award, Config) = (data, data.Award, config);
        bool isHead = config.Type == ItemType.Head, isInfinite = config.IsInfiniteProp == 1, isLives = config.Type == ItemType.UnlimitedLives;
        Show(Transform_Head, isHead);
        Show(Transform_Infinit, isInfinite);
        Show(Transform_InfiniteEnergy, isLives);
        Show(Transform_NormalAward, !isHead && !isInfinite && !isLives);
        Show(Transform_DoubleBuffItem, false);
        if (Transform_Lock is { } padlock) padlock.IsActive = !UserDataManager.instance.IsPropUnlock(config.Id);
        Text_UnlockLevel?.SetStr("prop_unlock", config.LevelLimit + 1);
        if (isHead) LoadHeadInfo();
        else if (isInfinite) LoadInfiniteInfo();
        else if (isLives) LoadInfiniteEnergyInfo();
        else LoadNormalAwardInfo();
        LoadEffect();
    }

    /// <summary>Shows an image with a text instead of an award.</summary>
    public void LoadData(NotAwardObjData data)
    {
        NotAwardData = data;
        Show(Transform_Head, false);
        Show(Transform_Infinit, false);
        Show(Transform_InfiniteEnergy, false);
        Show(Transform_NormalAward, false);
        Show(Transform_DoubleBuffItem, true);
        if (Image_DoubleBuffIcon is { } icon)
        {
            SpriteLoader.instance.LoadSprite(icon, data.IconName, setNativeSize: true);
            icon.Node.Scale = new Vector2(data.IconScale);
        }
        Text_DoubleBuffCount?.SetSimpleStr(data.ItemText);
    }

    /// <summary>Returns the node to animate when the award appears, or null if the template has none.</summary>
    public Node? GetAnimationTransform()
    {
        if (Transform_Animation is { } animated) return animated;
        LogUtil.LogWarning($"'{Node.Path}' has no node for animations: it appears without one");
        return null;
    }

    /// <summary>Scales the image up from zero, with a small bounce.</summary>
    public Tween? PopUp()
    {
        if (GetAnimationTransform() is not { } picture) return null;
        picture.Scale = Vector2.Zero;
        return new Sequence(picture).Append(picture.ScaleTo(1.15f, 0.14f)).Append(picture.ScaleTo(0.98f, 0.1f))
            .Append(picture.ScaleTo(1.03f, 0.1f)).Append(picture.ScaleTo(1, 0.13f));
    }

    /// <summary>Puts an effect behind the image, replacing the previous one.</summary>
    public void CreateEffect(string effectName, int sortingOrder, float scale = 1)
    {
        Util.DestroyGameObject(effect);
        effect = null;
        if (Transform_Effect is not { } parent)
        {
            LogUtil.LogError($"'{Node.Path}' has no node for its effect '{effectName}'");
            return;
        }
        effect = ResourceManager.instance.LoadEffect(effectName, parent, sortingOrder);
        SetEffectScale(new Vector2(scale));
    }

    public void SetEffectSortingOrder(int sortingOrder, bool show)
    {
        if (!effect.Exists()) return;
        if (show) effect.IsActive = true;
        Util.SetParticleSortingOrder(effect, sortingOrder);
    }

    public void ShowAwardEffect(bool show) => Show(effect, show);

    public void SetEffectScale(Vector2 scale)
    {
        if (effect.Exists()) effect.Scale = scale;
    }

    /// <summary>Animates the scale of the effect. Does nothing if there is none.</summary>
    public void SetEffectScaleAnimation(Vector2 from, Vector2 to, float duration, Action? onComplete = null)
    {
        if (!effect.Exists()) return;
        Tween growth = Tween.Value(effect, 0, 1, duration, share => SetEffectScale(Vector2.Lerp(from, to, share)));
        if (onComplete is not null) growth.OnDone(onComplete);
    }

    /// <summary>Shrinks and removes the effect, for an award that is about to fly away.</summary>
    public void FadeEffect()
    {
        if (effect.Exists()) effect.ScaleTo(0, EffectFadeTime).OnDone(effect.Destroy);
    }

    protected virtual void LoadHeadInfo() => Fill(Image_Head, Text_Count_Head);

    protected virtual void LoadInfiniteInfo() => Fill(Image_Icon_Infinite, Text_Infinit);

    protected virtual void LoadNormalAwardInfo() => Fill(Image_Icon, Text_Count);

    protected virtual void LoadInfiniteEnergyInfo() => Fill(Image_InifiniteEnergy, Text_Count_InifiniteEnergy);

    protected virtual void LoadEffect()
    {
        if (Data.EffectSortingOrder != -1 && Transform_Effect is not null && !effect.Exists())
            CreateEffect(Data.EffectName, Data.EffectSortingOrder, Data.EffectScale);
    }

    /// <summary>Finds a part by its name, anywhere below the widget.</summary>
    protected Node? Part(string name) => Node.FindBelow(name);

    protected static void Show(Node? part, bool isShown)
    {
        if (part.Exists()) part.IsActive = isShown;
    }

    static T? In<T>(Node? part, string name) where T : class => part?.FindBelow(name)?.Get<T>();

    void Fill(Image? icon, Label? count)
    {
        if (icon is not null) SpriteLoader.instance.LoadSprite(icon, Picture);
        count?.SetPropStr(Award);
    }
}
