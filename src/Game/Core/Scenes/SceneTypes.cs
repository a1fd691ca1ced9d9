namespace Hedgerow;

/// <summary>The scenes of the game. Flags can be combined to list the scenes in which a page may open.</summary>
[Flags]
public enum ESceneType { Start = 1, LoginScene = 2, CityScene = 4, BattleScene = 8, All = 15 }

/// <summary>The progress of a scene change.</summary>
public enum ESceneLoadingState { None, LoadScene, LoadResources, LoadSceneWindow, HideLoading, Complete }

/// <summary>The overlay that covers a scene change.</summary>
public enum ELoadingType { None, Slider, Battle, Kite }
