namespace Hedgerow;

/// <summary>Where something flies on the home page.</summary>
public enum ECityFlyType { Lives, Team, Rank, Level }

/// <summary>Something of another page that flies to a place of the home page.</summary>
public sealed record CityFlySingleData(Node FlyGo, ECityFlyType Type);

/// <summary>Things that fly one after another, and what follows when all have landed.</summary>
public sealed record CityFlyDatas(List<CityFlySingleData> Datas, Action? Complete = null);
