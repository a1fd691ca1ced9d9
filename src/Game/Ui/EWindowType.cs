namespace Hedgerow;

/// <summary>The layer of a window. Each value is the lowest sorting order of its layer.</summary>
public enum EWindowType
{
    SceneBaseWindow = 900,
    FullScreen = 1000,
    Popup = 2000,
    AutoPopup = 3000,
    FloatTips = 4000,
    SingletonWidow = 5000,
    Emergency = 6000,
    Tips = 7000,
    Loading = 8000,
    Internet = 9000,
    GoldenFinger = 10000,
    Top = 20000,
}
