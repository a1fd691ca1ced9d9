using Hedgerow;

namespace Economy;

/// <summary>How somebody plays.</summary>
/// <param name="Levels">Tries on each day with the game.</param>
/// <param name="DaysOff">Days of each week without it.</param>
/// <param name="Skill">From 0 for who plays carelessly to 1 for who follows the hints.</param>
/// <param name="TakesFilms">Share of the films that are watched for a gift, and of the turns of the wheel.</param>
sealed record Habit(string Name, int Levels, int DaysOff, double Skill, double TakesFilms);

/// <summary>A player who buys nothing with money.</summary>
sealed class Gardener
{
    /// <summary>Who has so many helpers takes one in every difficult moment, who has half of them in every other.</summary>
    const double Plenty = 20, LeastThought = 10;

    /// <summary>Helpers that somebody uses in the last moves of a level.</summary>
    const int MostAtOnce = 2;

    /// <summary>Share of lost levels that five more moves win, and of defeats that a helper turns into a win.</summary>
    const double WonByMoves = 0.6, WonByHelper = 0.5;

    /// <summary>Nobody spends the last coins: who has so many times the price always pays it, who has half of that pays it every other time.</summary>
    const int Thrift = 5;

    /// <summary>Levels that somebody plays in an hour.</summary>
    const int LevelsEachHour = 15;

    const int DaysOfSeason = 28;

    readonly Course course;
    readonly Habit habit;
    readonly Random chance;
    readonly Dictionary<string, float> items = [];

    /// <summary>The smallest offer of each helper.</summary>
    readonly ConfigPropStore[] offers =
        [.. ConfigUtil.ConfigPropStoreData.Values.GroupBy(offer => offer.PropID).Select(each => each.MinBy(offer => offer.Price)!)];

    /// <summary>Levels that still count double today, and those into which a helper comes along for its time.</summary>
    double doubled, aided;

    /// <summary>Levels won in a row.</summary>
    int streak;

    bool hasTeam;

    public Gardener(Course course, Habit habit, Random chance)
    {
        (this.course, this.habit, this.chance) = (course, habit, chance);
        (FirstDay, Room) = (chance.Next(DaysOfSeason), chance.Next(1000));
        Take("the start", $"Gold={ConfigUtil.GetGlobalInt("InitGoldCount")}+{ConfigUtil.ConfigGlobalData["InitProp"].Value}");
    }

    /// <summary>When this player begins: not all of them do with a season.</summary>
    public int FirstDay { get; }

    /// <summary>Stands for the company in cups and in the team.</summary>
    public int Room { get; }

    /// <summary>The next level.</summary>
    public int Level { get; private set; } = 1;

    public int Coins => (int)items.GetValueOrDefault("Gold");

    public int Helpers => (int)items.Where(item => item.Key.StartsWith("Prop_")).Sum(item => item.Value);

    /// <summary>Won levels as events count them: hard ones three times, and all of them twice with a double bonus.</summary>
    public int Points { get; private set; }

    /// <summary>Coins, and helpers, by where they came from and what they went for.</summary>
    public Dictionary<string, int> Coinbook { get; } = [];
    public Dictionary<string, int> Helperbook { get; } = [];

    /// <summary>The runs of events that this player has lived through, by event and number.</summary>
    public Dictionary<(int Event, int Run), Run> Runs { get; } = [];

    public bool TakesFilm => chance.NextDouble() < habit.TakesFilms;

    public bool IsThere() => chance.NextDouble() * 7 >= habit.DaysOff;

    public T Pick<T>(IReadOnlyList<T> from) => from[chance.Next(from.Count)];

    /// <summary>Gets awards, written as text.</summary>
    public void Take(string source, string awards)
    {
        foreach (Award award in CommonHelper.ConvertAwards(awards))
        {
            if (award.Id == "InfiniteDoubleBuff") doubled += award.Count * LevelsEachHour;
            else if (award.Id.StartsWith("InfiniteProp_")) aided += award.Count * LevelsEachHour;
            items[award.Id] = items.GetValueOrDefault(award.Id) + award.Count;
            if (award.Id == "Gold") Book(Coinbook, source, (int)award.Count);
            else if (award.Id.StartsWith("Prop_")) Book(Helperbook, source, (int)award.Count);
        }
    }

    /// <summary>The first team welcomes the player.</summary>
    public void JoinTeam()
    {
        if (!hasTeam) Take("the first team", $"Gold={ConfigUtil.GetGlobalInt("FirstJoinTeamAward")}");
        hasTeam = true;
    }

    /// <param name="hasStreak">Whether wins in a row bring helpers today.</param>
    /// <param name="films">Films that may take the place of coins for going on.</param>
    public void PlayLevels(bool hasStreak, int films)
    {
        bool hasLost = false;
        for (int i = 0; i < habit.Levels; i++, aided--, doubled--)
        {
            (double won, bool isHard) = course.Level(Level, habit.Skill);
            // Whoever has lost a level, or reads that it is hard, takes a helper along.
            bool isHelped = aided > 0 || (hasStreak && streak > 0) || ((hasLost || isHard) && UseHelper());
            double risk = (1 - won) * (isHelped ? 1 - WonByHelper : 1);
            hasLost = chance.NextDouble() < risk && !SaveByHelpers() && !GoOn(ref films);
            // As many are won so closely that a helper goes into them all the same.
            if (!hasLost && chance.NextDouble() < risk) UseHelper();
            streak = hasLost ? 0 : streak + 1;
            if (hasLost) continue;
            Level++;
            foreach (ConfigGuide lesson in ConfigUtil.ConfigGuideData.Values)
                if (lesson.TriggerLevelId == Level && lesson.AwardProp.Length > 0) Take("lessons", lesson.AwardProp);
            Points += (isHard ? 3 : 1) * (doubled > 0 ? 2 : 1);
        }
        aided = doubled = 0;
    }

    /// <summary>When the moves run out some helpers may still win.</summary>
    bool SaveByHelpers()
    {
        for (int i = 0; i < MostAtOnce && UseHelper(); i++) if (chance.NextDouble() < WonByHelper) return true;
        return false;
    }

    /// <summary>Pays for more moves until the level is won, or it is too much. A film helps out whoever can't pay, once a level.</summary>
    bool GoOn(ref int films)
    {
        foreach (ConfigReborn offer in ConfigUtil.ConfigRebornData.Values.OrderBy(offer => offer.Id))
        {
            bool isFree = offer.Id == 1 && Coins < offer.SpendGold && films > 0 && TakesFilm;
            if (isFree) films--;
            else if (!Pay("going on", offer.SpendGold)) return false;
            if (chance.NextDouble() < WonByMoves) return true;
        }
        return false;
    }

    /// <summary>Uses the helper that the moment asks for. Where it is missing the player buys some, or leaves it.</summary>
    bool UseHelper()
    {
        if (chance.NextDouble() * Plenty > Math.Max(Helpers, LeastThought)) return false;
        ConfigPropStore offer = Pick(offers);
        if (items.GetValueOrDefault(offer.PropID) < 1)
        {
            if (!Pay("helpers", offer.Price)) return false;
            Take("the shop", $"{offer.PropID}={offer.BuyCount}");
        }
        items[offer.PropID]--;
        Book(Helperbook, "levels", -1);
        return true;
    }

    bool Pay(string what, int price)
    {
        if (Coins < price || chance.NextDouble() * Thrift * price > Coins) return false;
        items["Gold"] -= price;
        Book(Coinbook, what, -price);
        return true;
    }

    static void Book(Dictionary<string, int> book, string what, int count) => book[what] = book.GetValueOrDefault(what) + count;
}
