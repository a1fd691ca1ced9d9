namespace Hedgerow;

/// <summary>Customer support: opens the help page of <see cref="GameConfig.HelpUrl"/> in the browser, in the player's language.
/// There is no service for conversations, so they open the same page.</summary>
public sealed class AIHelpSDK : SDKBase
{
    string language = "";

    public override void UpdateLanguage(ELanguageType language)
    {
        if (IsInitialized()) this.language = GetLanguageStr(language);
    }

    public void CallFAQ()
    {
        if (CheckInit()) Device.OpenPage(GameConfig.Current.HelpUrl.Replace("{0}", language, StringComparison.Ordinal));
    }

    public void CallRobot() => CallConversation();

    public void CallManual() => CallConversation();

    /// <summary>The code of a language on help pages.</summary>
    internal static string GetLanguageStr(ELanguageType language) => language switch
    {
        ELanguageType.Zh_cn => "zh_CN",
        ELanguageType.Zh_tw => "zh_TW",
        _ => LocalizeHandler.CodeOf(language),
    };

    protected override void Created()
    {
        if (GameConfig.Current.HelpUrl.Length > 0) OnAIHelpInitializedCallback();
    }

    void OnAIHelpInitializedCallback()
    {
        _isInitialized = true;
        language = GetLanguageStr(GameManager.instance.LanguageType);
    }

    /// <summary>Whether this build has a help page. Logs an error if not.</summary>
    bool CheckInit()
    {
        if (!_isInitialized) LogUtil.LogError("This build has no help page: set HelpUrl in gameconfig.json");
        return _isInitialized;
    }

    void CallConversation()
    {
        LogUtil.LogWarning("This build has no support conversations. The help page opens instead.");
        CallFAQ();
    }
}
