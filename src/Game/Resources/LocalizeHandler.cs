using System.Runtime.CompilerServices;

namespace Hedgerow;

/// <summary>Shows texts and images in the player's language, and updates them when the language changes.</summary>
public class LocalizeHandler : Component
{
    // Weak tables: entries disappear together with their label or image.
    readonly ConditionalWeakTable<Label, LoadedLanguage> _loadedLanguages = [];
    readonly ConditionalWeakTable<Image, LoadedLocalizationSprite> _loadedSprites = [];

    /// <summary>Shows the localised text of a key with its placeholders filled in, or a plain text if the key is empty.</summary>
    public void LoadLanguage(Label? text, string key, string value, params object?[] args)
    {
        if (text is null) return;
        var entry = new LoadedLanguage(text, key, args) { Value = key.Length > 0 ? GetLocalizeValue(key, args) : value };
        _loadedLanguages.AddOrUpdate(text, entry);
        LoadText(entry);
    }

    /// <summary>The localised text of a key. Values replace the placeholders "{0}", "{1}" and so on.</summary>
    public virtual string GetLocalizeValue(string key, params object?[] args) => "";

    /// <summary>The font of texts without a style. The engine replaces it for characters that it lacks.</summary>
    public virtual Typeface GetLocalizeFont() => Typeface.Find(TextStyle.Plain.Font);

    public virtual bool ExistKey(string key) => false;

    /// <summary>Whether this machine has a font for a language.</summary>
    public virtual bool IsReadable(ELanguageType language) => true;

    /// <summary>The language in use: the player's, or English if there is no font for it.</summary>
    public ELanguageType ShownLanguage => IsReadable(GameManager.instance.LanguageType) ? GameManager.instance.LanguageType : ELanguageType.English;

    /// <summary>Shows the localised version of an image: "title_de" if it exists, else "title_en", else "title".</summary>
    public void SetImgByLanguage(Image? image, string key, bool setNativeSize)
    {
        if (image is null)
        {
            LogUtil.LogError($"There is no image to show the picture '{key}'");
            return;
        }
        string name = key.TrimEnd('_');
        string[] own = [$"{name}_{GetLocalizationSpritePostfix()}", name + "_en"];
        SpriteLoader.instance.LoadSprite(image, Array.Find(own, ResourceManager.instance.Exists) ?? name, setNativeSize);
        _loadedSprites.AddOrUpdate(image, new LoadedLocalizationSprite(key, setNativeSize));
    }

    public string GetLocalizationSpritePostfix() => CodeOf(ShownLanguage);

    /// <summary>The code of a language in the names of images.</summary>
    public static string CodeOf(ELanguageType language) => language switch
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

    /// <summary>Changes the language of all texts and images.</summary>
    public void SetCurrentLanguage(ELanguageType language)
    {
        if (language == GameManager.instance.LanguageType) return;
        GameManager.instance.LanguageType = language;
        ReloadAllLoadedLanguage();
        ReloadAllLocalizationSprite();
        InitCustomTimerLocalization();
        OnLanguageChanged(language);
    }

    /// <summary>Sets the words that countdowns use for days, hours, minutes and seconds.</summary>
    public void InitCustomTimerLocalization() => TimeHelper.InitLocalization(
        GetLocalizeValue("key_day"), GetLocalizeValue("key_hour"), GetLocalizeValue("key_minute"), GetLocalizeValue("key_second"));

    public void ReloadAllLoadedLanguage()
    {
        foreach ((_, LoadedLanguage loaded) in _loadedLanguages)
        {
            if (loaded.Key.Length == 0) continue;
            loaded.Value = GetLocalizeValue(loaded.Key, loaded.Params);
            LoadText(loaded);
        }
    }

    public void ReloadAllLocalizationSprite()
    {
        // Copied, because showing an image updates the table.
        foreach ((Image image, LoadedLocalizationSprite loaded) in _loadedSprites.ToArray())
            if (!image.IsGone) SetImgByLanguage(image, loaded.Key, loaded.SetNativeSize);
    }

    public virtual void LogOut() { }

    protected override void Created() => Init();

    protected virtual void Init() { }

    /// <summary>Shows a text on its label, if that still exists.</summary>
    protected virtual void LoadText(LoadedLanguage entry)
    {
        if (!entry.Target.IsGone) entry.Target.Text = entry.Value;
    }

    protected virtual void OnLanguageChanged(ELanguageType language) { }

    /// <summary>The text of a label, with the key and the values from which it was made.</summary>
    protected sealed record LoadedLanguage(Label Target, string Key, object?[] Params)
    {
        public string Value { get; set; } = "";
    }

    sealed record LoadedLocalizationSprite(string Key, bool SetNativeSize);
}

/// <summary>The texts of this game, from its language table.</summary>
public sealed class MyLocalizeHandler : LocalizeHandler
{
    /// <summary>A sample character of each language that the game's own fonts don't cover. A system font must contain it.</summary>
    static readonly Dictionary<ELanguageType, char> LetterOf = new()
    {
        [ELanguageType.Zh_cn] = '们',
        [ELanguageType.Zh_tw] = '們',
        [ELanguageType.Ja] = 'の',
        [ELanguageType.Ko] = '한',
    };

    readonly Dictionary<ELanguageType, bool> readable = [];

    /// <summary>Whether a character can be displayed on this machine. Tests can replace it.</summary>
    internal Func<int, bool>? CanShow { get; set; }

    public override string GetLocalizeValue(string key, params object?[] args)
    {
        if (!ConfigUtil.ConfigLanguageData.TryGetValue(key, out ConfigLanguage? row))
        {
            LogUtil.LogError($"There is no text for '{key}': add it to content/texts/en.txt");
            return key;
        }
        string words = GetLanguageConfigValue(row);
        if (args.Length > 0)
        {
            try
            {
                words = GString.Format(words, args);
            }
            catch (FormatException error)
            {
                LogUtil.LogError($"The text for '{key}' can't be formatted with {args.Length} values: {error.Message}");
            }
        }
        return words.Replace("\\n", "\n", StringComparison.Ordinal);
    }

    public override bool ExistKey(string key)
    {
        if (key.Length > 0) return ConfigUtil.ConfigLanguageData.ContainsKey(key);
        LogUtil.LogError("Can't look up a text without a key");
        return false;
    }

    protected override void Init() => Node.World.Assets.ShowText = (text, key) => LoadLanguage(text, key, "");

    protected override void OnLanguageChanged(ELanguageType language)
    {
        MemoryHelper.SetLanguageType(language);
        if (SDKManager.instance.Exists()) SDKManager.instance.UpdateLanguage(language);
    }

    /// <summary>The text in the current language, or in English if it is not translated.</summary>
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

    /// <summary>Checks the fonts only once for each language.</summary>
    public override bool IsReadable(ELanguageType language)
    {
        if (!LetterOf.TryGetValue(language, out char letter)) return true;
        if (readable.TryGetValue(language, out bool isReadable)) return isReadable;
        isReadable = CanShow?.Invoke(letter) ?? GetLocalizeFont().CanShow(letter);
        if (!isReadable)
            LogUtil.LogWarning($"No font on this machine supports the language {language}, so it is not available. "
                + "Install a font for it, such as Noto Sans CJK, and start again.");
        return readable[language] = isReadable;
    }
}
