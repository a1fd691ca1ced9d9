namespace Hedgerow;

/// <summary>The target of an object that flies to the home page.</summary>
public enum ECityFlyType { Lives, Team, Rank, Level }

/// <summary>An object from another page that flies to the home page.</summary>
public sealed record CityFlySingleData(Node FlyGo, ECityFlyType Type);

/// <summary>Objects that fly one after another, and a callback for when all have landed.</summary>
public sealed record CityFlyDatas(List<CityFlySingleData> Datas, Action? Complete = null);
