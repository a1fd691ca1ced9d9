namespace Hedgerow;

/// <summary>What the record knows of its copies on the server and on other machines: which one goes on from which, and what the player would miss.</summary>
public sealed partial class UserData
{
    /// <summary>Runs that a record remembers: another machine may have been played for weeks, or the server may have gone back to an earlier copy.</summary>
    const int MostRuns = 100;

    /// <summary>The runs of the game that have sent this record to the server, the last one at the end.</summary>
    public List<GameRun> Runs = [];

    /// <summary>What the player owned when the record was sent last, and the first upload with all of that.</summary>
    public Dictionary<string, long> SentBelongings = [];
    public GameRun SentBy = new();

    /// <summary>Whether this record goes on from what was sent to the server then.</summary>
    public bool GoesOnFrom(GameRun sent) => Runs.Exists(run => run.Id == sent.Id && run.Uploads >= sent.Uploads);

    /// <summary>Whether nothing that the player owns has come since it was sent.</summary>
    public bool IsSent => Covers(SentBelongings, Belongings());

    /// <summary>Whether another record goes on from all that the player owns in this one.</summary>
    public bool IsIn(UserData other) => IsSent && other.GoesOnFrom(SentBy);

    /// <summary>Whether the player owns at least what another record holds.</summary>
    public bool HasAllOf(UserData other) => Covers(Belongings(), other.Belongings());

    /// <summary>Notes in the record that it is sent to the server.</summary>
    /// <param name="run">The run of the game that sends it.</param>
    public void NoteUpload(GameRun run)
    {
        if (!Runs.Contains(run)) Runs.Add(run);
        if (Runs.Count > MostRuns) Runs.RemoveAt(0);
        run.Uploads++;
        foreach (Owed owed in (Owed[])[.. OpenPurchases, .. SeenFilms]) owed.SentBy ??= new() { Id = run.Id, Uploads = run.Uploads };
        Dictionary<string, long> belongings = Belongings();
        if (!Covers(SentBelongings, belongings)) SentBy = new() { Id = run.Id, Uploads = run.Uploads };
        SentBelongings = belongings;
    }

    /// <summary>Takes over what the player is still owed by another record, unless this one goes on from it: then it has come, or waits here too.</summary>
    public void TakeOwed(UserData other)
    {
        if (other.UserId != UserId) return;
        OpenPurchases.AddRange(NewOf(other.OpenPurchases));
        SeenFilms.AddRange(NewOf(other.SeenFilms));

        List<T> NewOf<T>(List<T> all) where T : Owed
        {
            List<T> missing = all.FindAll(owed => owed.SentBy is null || !GoesOnFrom(owed.SentBy));
            foreach (T owed in missing) owed.SentBy = null;
            return missing;
        }
    }

    /// <summary>What the player would miss, and how much of it there is. What lasts for a time counts by its end.</summary>
    Dictionary<string, long> Belongings()
    {
        long now = ServerTimeManager.instance.CurrrentTimeStamp;
        var all = new Dictionary<string, long> { ["Level"] = MaxPassLevelId, ["Gold"] = Gold };
        AddEnd("Energy", InfiniteEnergyEnd);
        foreach (Prop item in PropData.Props.Values)
        {
            all[item.Id] = item.Count;
            AddEnd(item.Id, item.InfinitePropEndTime);
        }
        return all;

        void AddEnd(string id, long end)
        {
            if (end > now) all[$"{id} until"] = end;
        }
    }

    static bool Covers(Dictionary<string, long> one, Dictionary<string, long> other) => other.All(item => one.GetValueOrDefault(item.Key) >= item.Value);
}

/// <summary>What one run of the game has sent to the server, from its start to its end.</summary>
public sealed class GameRun
{
    public string Id = "";
    public int Uploads;
}

/// <summary>Something that the player has bought or earned and not been given yet.</summary>
public abstract class Owed
{
    /// <summary>The number under which the server gives it once.</summary>
    public string Id = "";

    /// <summary>The first upload with it; none while the server's copy can't know of it.</summary>
    public GameRun? SentBy;
}
