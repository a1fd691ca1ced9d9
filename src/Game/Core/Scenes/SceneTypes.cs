namespace Hedgerow;

/// <summary>The scenes of the game. Several together say where a page may open.</summary>
[Flags]
public enum ESceneType { Start = 1, LoginScene = 2, CityScene = 4, BattleScene = 8, All = 15 }

/// <summary>How far the change to another scene is.</summary>
public enum ESceneLoadingState { None, LoadScene, LoadResources, LoadSceneWindow, HideLoading, Complete }

/// <summary>What covers the change to another scene.</summary>
public enum ELoadingType { None, Slider, Battle, Kite }
