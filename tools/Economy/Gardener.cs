using Hedgerow;

namespace Economy;

/// <summary>How somebody plays.</summary>
/// <param name="TakesGifts">Share of the cards, turns and films that are taken.</param>
/// <param name="Spends">Share of the offers to go on, or to buy helpers, that are taken.</param>
sealed record Habit(string Name, double TakesGifts, double Spends);

/// <summary>A player who plays ten levels a day and buys nothing with money.</summary>
sealed class Gardener
{
    const int LevelsEachDay = 10;

    /// <summary>Share of difficult moments in which somebody thinks of a helper.</summary>
    const double UsesHelper = 0.5;

    /// <summary>Share of lost levels that five more moves win, and of defeats that a helper turns into a win.</summary>
    const double WonByMoves = 0.6, WonByHelper = 0.5;

    readonly Course course;
    readonly Habit habit;
    readonly Random chance;
    readonly Dictionary<string, float> items = [];

    public Gardener(Course course, Habit habit, Random chance)
    {
        (this.course, this.habit, this.chance) = (course, habit, chance);
        Take("the start", $"Gold={ConfigUtil.GetGlobalInt("InitGoldCount")}+{ConfigUtil.ConfigGlobalData["InitProp"].Value}");
    }

    /// <summary>The next level.</summary>
    public int Level { get; private set; } = 1;

    public int Coins => (int)items.GetValueOrDefault("Gold");

    public int Helpers => (int)items.Where(item => item.Key.StartsWith("Prop_")).Sum(item => item.Value);

    /// <summary>Won levels, hard ones three times, as events count them.</summary>
    public int Points { get; private set; }

    /// <summary>Coins by where they came from and what they went for.</summary>
    public Dictionary<string, int> Coinbook { get; } = [];

    /// <summary>How often the player wanted to pay for something, and could.</summary>
    public int Wishes { get; private set; }
    public int Bought { get; private set; }

    public bool TakesGift => chance.NextDouble() < habit.TakesGifts;

    bool Spends => chance.NextDouble() < habit.Spends;

    public T Pick<T>(IReadOnlyList<T> from) => from[chance.Next(from.Count)];

    /// <summary>Gets awards, written as text.</summary>
    public void Take(string source, string awards)
    {
        foreach (Award award in CommonHelper.ConvertAwards(awards))
        {
            items[award.Id] = items.GetValueOrDefault(award.Id) + award.Count;
            if (award.Id == "Gold") Book(source, (int)award.Count);
        }
    }

    public void PlayLevels()
    {
        bool hasLost = false;
        for (int i = 0; i < LevelsEachDay; i++)
        {
            (double won, bool isHard) = course[Level];
            // Whoever has lost a level, or reads that it is hard, takes a helper along.
            bool isHelped = (hasLost || isHard) && UseHelper();
            hasLost = chance.NextDouble() >= 1 - (1 - won) * (isHelped ? 1 - WonByHelper : 1) && !GoOn();
            if (hasLost) continue;
            Level++;
            foreach (ConfigGuide lesson in ConfigUtil.ConfigGuideData.Values) if (lesson.TriggerLevelId == Level && lesson.AwardProp.Length > 0) Take("lessons", lesson.AwardProp);
            Points += isHard ? 3 : 1;
        }
    }

    /// <summary>Pays for more moves until the level is won, or it is too much.</summary>
    bool GoOn()
    {
        foreach (ConfigReborn offer in ConfigUtil.ConfigRebornData.Values.OrderBy(offer => offer.Id))
        {
            if (!Spends || !Pay("going on", offer.SpendGold)) return false;
            if (chance.NextDouble() < WonByMoves) return true;
        }
        return false;
    }

    /// <summary>Uses one of those that there are most of. When all are gone the player may buy some of the cheapest.</summary>
    bool UseHelper()
    {
        if (chance.NextDouble() > UsesHelper) return false;
        if (Helpers == 0)
        {
            if (!Spends) return false;
            ConfigPropStore offer = ConfigUtil.ConfigPropStoreData.Values.MinBy(offer => offer.Price)!;
            if (!Pay("helpers", offer.Price)) return false;
            items[offer.PropID] = items.GetValueOrDefault(offer.PropID) + offer.BuyCount;
        }
        items[items.Where(item => item.Key.StartsWith("Prop_") && item.Value > 0).MaxBy(item => item.Value).Key]--;
        return true;
    }

    bool Pay(string what, int price)
    {
        Wishes++;
        if (Coins < price) return false;
        Bought++;
        items["Gold"] -= price;
        Book(what, -price);
        return true;
    }

    void Book(string what, int coins) => Coinbook[what] = Coinbook.GetValueOrDefault(what) + coins;
}
