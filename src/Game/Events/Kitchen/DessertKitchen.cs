using MatchThree;

namespace Hedgerow;

/// <summary>The state of the dessert kitchen for the player.</summary>
public enum EDessertActivityTimeState
{
    None = 1,

    /// <summary>The event is running, but the player hasn't won a level for it yet.</summary>
    Wait = 2,
    Play = 4,

    /// <summary>The states after the end of an event with a ranking: it is being settled, shown, or its award is due. The kitchen has no ranking.</summary>
    Account = 8, Display = 16, Claim = 32,
}

/// <summary>The result of making a dessert. All awards have already been granted.</summary>
/// <param name="Box">Index of the award box that the dessert's plate has filled, or null.</param>
public sealed record DessertMade(DessertRecipe Recipe, int? Box);

/// <summary>The dessert kitchen event. Pieces from won levels are used to make desserts, which earn coins, and their plates fill award boxes.</summary>
public sealed class DessertKitchen : TimedEvent<Activity_Dessert>
{
    /// <summary>Number of orders shown side by side.</summary>
    public const int Places = 3;

    const string DESSERT_PLATE = "Plate";

    /// <summary>The score of a player who hasn't won a level for the event yet.</summary>
    const int NoScore = -100;

    /// <summary>Pieces matched in the current level, by colour. Null outside levels that count.</summary>
    Dictionary<string, int>? found;

    public override EActivityType Type => EActivityType.Dessert;

    public override string Countdown => "DESSERT_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_DESSERTACTIVITY_DATA;

    /// <summary>A cached list may still contain the event while it is hidden from players.</summary>
    public override bool IsOn => GameConfig.Current.EnableKitchen && base.IsOn
        && User.UserData.MaxPassLevelId >= Info!.limit_level && CustomTimer.instance.GetLeftTime(Countdown) > 0;

    public EDessertActivityTimeState State =>
        !IsOn ? EDessertActivityTimeState.None
        : Data.score < 0 ? EDessertActivityTimeState.Wait : EDessertActivityTimeState.Play;

    public bool IsInDessertActivity => State is EDessertActivityTimeState.Wait or EDessertActivityTimeState.Play;

    public DessertCookbook Book { get; private set; } = new(new());

    public int Plates => CountOf(DESSERT_PLATE);

    /// <summary>New pieces that the home page button hasn't shown yet.</summary>
    public int NewPieces => Record.NewPieces;

    static UserDataManager User => UserDataManager.instance;

    static UserActivityInfo_Dessert Record => User.GetUserActivityInfo(EActivityType.Dessert) as UserActivityInfo_Dessert ?? new();

    static DessertActivityData Data => Record.player_data;

    /// <summary>Returns how many pieces of a colour the player has.</summary>
    public int CountOf(string colour) => Data.items.Find(item => item.id == colour)?.count ?? 0;

    /// <summary>Returns the dessert ordered at a place, or null.</summary>
    public DessertRecipe? OrderAt(int place) => Data.Orders.Count > place ? Book.Find(Data.Orders[place]) : null;

    public bool CanMake(int place) => IsOn && OrderAt(place) is { Needs.Count: > 0 } order && order.Needs.All(need => CountOf(need.Key) >= need.Value);

    /// <summary>Reads the recipes of the current run.</summary>
    public void InitDessertActivityConfig()
    {
        Book = Info is { } info ? new DessertCookbook(info.cooking_config, info.theme) : new(new());
        LogUtil.Log($"The kitchen has {Book.Foods.Count} ingredients, {Book.Recipes.Count} desserts and {Book.Boxes.Count} boxes");
    }

    /// <summary>Makes the dessert ordered at a place and puts the next order there. Returns null if pieces are missing.</summary>
    public DessertMade? Make(int place)
    {
        if (!CanMake(place)) return null;
        DessertRecipe recipe = OrderAt(place)!;
        foreach ((string colour, int count) in recipe.Needs) Add(colour, -count);
        Add(DESSERT_PLATE, 1);
        Data.score = Math.Max(Data.score, 0) + recipe.Score;
        Data.Orders[place] = Book.After(recipe).Id;
        Give(recipe.Reward, ERecordSundryType.来源_甜品活动_制作甜品);
        RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_甜品店_甜品制作, []);

        int box = Book.Boxes.FindIndex(each => each.count == Plates);
        if (box >= 0)
        {
            Give(Book.Boxes[box].reward, ERecordSundryType.来源_甜品活动_订单宝箱);
            RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_甜品店_进度领取, [box]);
        }
        Save();
        return new DessertMade(recipe, box >= 0 ? box : null);
    }

    /// <summary>Adds pieces by colour. The home page shows them later.</summary>
    public void AddPieces(IReadOnlyDictionary<string, int> pieces)
    {
        foreach ((string colour, int count) in pieces) Add(colour, count);
        Record.NewPieces += pieces.Values.Sum();
        Data.score = Math.Max(Data.score, 0);
        Save();
    }

    /// <summary>Marks new pieces as shown by the home page. Returns false if there are none.</summary>
    public bool TakeGain()
    {
        bool hasNew = NewPieces > 0;
        Record.NewPieces = 0;
        User.SetUserDataDirty();
        return hasNew;
    }

    /// <summary>Sets the number of pieces of a colour, for developers. Plates can't be changed.</summary>
    public void ChangeDessertItemCount(string id, int count)
    {
        if (Book.Foods.All(food => food.Colour != id)) return;
        Add(id, count - CountOf(id));
        Save();
    }

    /// <summary>Returns to the state before the first level for the event, for developers. Pieces and plates are kept.</summary>
    public void ResetDessertDataScore()
    {
        Data.score = NoScore;
        Save();
        NotifyChanged();
    }

    public override void LevelStarted(EnterBattleData level) => found = IsOn ? [] : null;

    public override void PiecesMatched(PiecesType type, int count)
    {
        string? colour = type switch
        {
            PiecesType_A => "Red",
            PiecesType_F => "Yellow",
            PiecesType_D => "Blue",
            _ => null,
        };
        if (found is not null && colour is not null) found[colour] = found.GetValueOrDefault(colour) + count;
    }

    public override void LevelWon(EnterBattleData level)
    {
        if (IsOn && found is { Count: > 0 }) AddPieces(found);
    }

    public override void LevelEnded() => found = null;

    /// <summary>Takes the server's progress if it is ahead, which happens when the player has played on another device.</summary>
    protected override void RunUpdated(Activity_Dessert info)
    {
        InitDessertActivityConfig();
        bool isNew = Record.player_data.cycling != info.cycling;
        if (isNew) found = null;
        if (isNew || info.player_data.score > Data.score)
        {
            info.player_data.cycling = info.cycling;
            User.SetUserActivityInfo(Type, new UserActivityInfo_Dessert { cycling = info.cycling, player_data = info.player_data });
        }
        if (Book.Recipes.Count > 0) Data.Orders = Book.Fill(Data.Orders, Places, Util.Random.Next(Book.Recipes.Count));
        NotifyChanged();
    }

    static void Give(string awards, ERecordSundryType source) => User.ChangePropCount(awards, source, isBroadcastMessage: true);

    static void Add(string id, int count)
    {
        if (Data.items.Find(item => item.id == id) is { } known) known.count += count;
        else Data.items.Add(new DessertActivityDataItem { id = id, count = count });
    }

    static void Save()
    {
        User.SetUserDataDirty();
        if (HttpWrapper.instance.IsLogin) HttpWrapper.instance.HttpRequest(new Proto_DessertActivityReq { cycling = Data.cycling, player_data = Data });
    }
}
