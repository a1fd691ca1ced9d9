using System.Runtime.CompilerServices;

namespace Hedgerow;

/// <summary>Fills texts and pictures in the player's language, and again when that changes.</summary>
public class LocalizeHandler : Component
{
    // Filled things are remembered as long as they live.
    readonly ConditionalWeakTable<Label, LoadedLanguage> _loadedLanguages = [];
    readonly ConditionalWeakTable<Image, LoadedLocalizationSprite> _loadedSprites = [];

    /// <summary>Shows the words of a key with values put in, or a plain text where there is no key.</summary>
    public void LoadLanguage(Label? text, string key, string value, params object?[] args)
    {
        if (text is null) return;
        _loadedLanguages.AddOrUpdate(text, new LoadedLanguage(key, args));
        text.Text = key.Length > 0 ? GetLocalizeValue(key, args) : value;
    }

    /// <summary>The words of a key with values put in for "{0}", "{1}" and so on.</summary>
    public virtual string GetLocalizeValue(string key, params object?[] args) => "";

    public virtual bool ExistKey(string key) => false;

    /// <summary>Whether this machine has the letters of a language.</summary>
    public virtual bool IsReadable(ELanguageType language) => true;

    /// <summary>The language that the game speaks: the player's, or English where that can't be written.</summary>
    public ELanguageType ShownLanguage => IsReadable(GameManager.instance.LanguageType) ? GameManager.instance.LanguageType : ELanguageType.English;

    /// <summary>Shows the picture of a name that belongs to the language: "title_de", else "title_en", else the one for all, "title".</summary>
    public void SetImgByLanguage(Image? image, string key, bool setNativeSize)
    {
        if (image is null)
        {
            LogUtil.LogError($"The picture '{key}' has no image to be shown in");
            return;
        }
        string name = key.TrimEnd('_');
        string[] own = [$"{name}_{GetLocalizationSpritePostfix()}", name + "_en"];
        SpriteLoader.instance.LoadSprite(image, Array.Find(own, ResourceManager.instance.Exists) ?? name, setNativeSize);
        _loadedSprites.AddOrUpdate(image, new LoadedLocalizationSprite(key, setNativeSize));
    }

    public string GetLocalizationSpritePostfix() => ShownLanguage switch
    {
        ELanguageType.Zh_cn => "zh_cn",
        ELanguageType.Zh_tw => "zh_tc",
        ELanguageType.Es => "es",
        ELanguageType.Ja => "ja",
        ELanguageType.Fr => "fr",
        ELanguageType.De => "de",
        ELanguageType.It => "it",
        ELanguageType.Ko => "ko",
        ELanguageType.Pt => "pt",
        ELanguageType.Ru => "ru",
        _ => "en",
    };

    /// <summary>Changes the language of everything that is shown.</summary>
    public void SetCurrentLanguage(ELanguageType language)
    {
        if (language == GameManager.instance.LanguageType) return;
        GameManager.instance.LanguageType = language;
        ReloadAllLoadedLanguage();
        ReloadAllLocalizationSprite();
        OnLanguageChanged(language);
    }

    public void ReloadAllLoadedLanguage()
    {
        foreach ((Label text, LoadedLanguage loaded) in _loadedLanguages)
            if (!text.IsGone && loaded.Key.Length > 0) text.Text = GetLocalizeValue(loaded.Key, loaded.Params);
    }

    public void ReloadAllLocalizationSprite()
    {
        // Showing a picture notes it anew.
        foreach ((Image image, LoadedLocalizationSprite loaded) in _loadedSprites.ToArray())
            if (!image.IsGone) SetImgByLanguage(image, loaded.Key, loaded.SetNativeSize);
    }

    public virtual void LogOut() { }

    protected virtual void OnLanguageChanged(ELanguageType language) { }

    sealed record LoadedLanguage(string Key, object?[] Params);

    sealed record LoadedLocalizationSprite(string Key, bool SetNativeSize);
}

/// <summary>The words of this game, from its table of languages.</summary>
public sealed class MyLocalizeHandler : LocalizeHandler
{
    /// <summary>A letter of each language that the game's own typefaces lack: fonts of the machine must have it.</summary>
    static readonly Dictionary<ELanguageType, char> LetterOf = new()
    {
        [ELanguageType.Zh_cn] = '们',
        [ELanguageType.Zh_tw] = '們',
        [ELanguageType.Ja] = 'の',
        [ELanguageType.Ko] = '한',
    };

    readonly Dictionary<ELanguageType, bool> readable = [];

    /// <summary>Whether a letter can be shown on this machine.</summary>
    internal Func<int, bool> CanShow { get; set; } = letter => Typeface.Find(TextStyle.Plain.Font).CanShow(letter);

    public override string GetLocalizeValue(string key, params object?[] args)
    {
        if (!ConfigUtil.ConfigLanguageData.TryGetValue(key, out ConfigLanguage? row))
        {
            LogUtil.LogError($"There are no words for '{key}': add them to content/texts/en.txt");
            return key;
        }
        string words = GetLanguageConfigValue(row);
        if (args.Length > 0)
        {
            try
            {
                words = string.Format(System.Globalization.CultureInfo.InvariantCulture, words, args);
            }
            catch (FormatException error)
            {
                LogUtil.LogError($"The words for '{key}' don't fit the {args.Length} values that are put into them: {error.Message}");
            }
        }
        return words.Replace("\\n", "\n", StringComparison.Ordinal);
    }

    public override bool ExistKey(string key)
    {
        if (key.Length > 0) return ConfigUtil.ConfigLanguageData.ContainsKey(key);
        LogUtil.LogError("Words are asked for without a key");
        return false;
    }

    protected override void Created() => Node.World.Assets.ShowText = (text, key) => LoadLanguage(text, key, "");

    protected override void OnLanguageChanged(ELanguageType language)
    {
        MemoryHelper.SetLanguageType(language);
        if (SDKManager.instance.Exists()) SDKManager.instance.UpdateLanguage(language);
    }

    /// <summary>The words in the player's language; the English ones where nobody has translated them yet, or where they could not be read.</summary>
    string GetLanguageConfigValue(ConfigLanguage row)
    {
        string words = ShownLanguage switch
        {
            ELanguageType.Zh_cn => row.zhcn,
            ELanguageType.Zh_tw => row.zhtw,
            ELanguageType.Es => row.es,
            ELanguageType.Ja => row.ja,
            ELanguageType.Fr => row.fr,
            ELanguageType.De => row.de,
            ELanguageType.It => row.it,
            ELanguageType.Ko => row.ko,
            ELanguageType.Pt => row.pt,
            ELanguageType.Ru => row.ru,
            _ => "",
        };
        return words.Length > 0 ? words : row.en;
    }

    /// <summary>It is asked once.</summary>
    public override bool IsReadable(ELanguageType language)
    {
        if (!LetterOf.TryGetValue(language, out char letter)) return true;
        if (readable.TryGetValue(language, out bool isReadable)) return isReadable;
        isReadable = CanShow(letter);
        if (!isReadable)
            LogUtil.LogWarning($"No font of this machine has the letters of the language {language}: the game speaks English. "
                + "Install a font for it, such as Noto Sans CJK, and start again.");
        return readable[language] = isReadable;
    }
}
