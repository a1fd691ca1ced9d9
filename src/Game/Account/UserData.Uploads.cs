using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The upload history. It shows which of two copies of the save data continues the other, and what the player would lose by choosing one.</summary>
public sealed partial class UserData
{
    /// <summary>The maximum length of the history. Another machine may have been used for weeks, or the server may have restored an earlier copy.</summary>
    const int MaxRuns = 100;

    /// <summary>The runs of the game that have uploaded this save data, the latest last. The latest run on each machine is kept the longest,
    /// because a machine may not be used for months. Don't move parts of the history to new fields: earlier builds copy fields that
    /// they don't know from the server's save data, even if the player's continues from another upload.</summary>
    public List<GameRun> Runs = [];

    /// <summary>What the player owned at the last upload, and the first upload that contained all of it.</summary>
    public Dictionary<string, long> SentBelongings = [];
    public GameRun SentBy = new();

    /// <summary>Whether this save data continues from an upload.</summary>
    public bool ContinuesFrom(GameRun sent) => Runs.Exists(run => run.Id == sent.Id && run.Uploads >= sent.Uploads);

    /// <summary>Whether everything that the player owns has been uploaded.</summary>
    [JsonIgnore]
    public bool IsSent => Covers(SentBelongings, Belongings());

    /// <summary>Whether other save data continues from a copy with everything that the player owns here.</summary>
    public bool IsIn(UserData other) => IsSent && (other.ContinuesFrom(SentBy)
        // Later runs have uploaded all of it again.
        || Runs.SkipWhile(run => run.Id != SentBy.Id).Skip(1).Any(run => other.ContinuesFrom(new() { Id = run.Id })));

    /// <summary>Whether the player owns at least as much here as in other save data.</summary>
    public bool HasAllOf(UserData other) => Covers(Belongings(), other.Belongings());

    /// <summary>Records an upload in the history.</summary>
    /// <param name="run">The current run of the game.</param>
    public void NoteUpload(GameRun run)
    {
        // Hashed, because guests sign in with the id.
        run.Machine = Util.GetMd5EncryptStr(Device.UniqueId);
        if (!Runs.Contains(run)) Runs.Add(run);
        if (Runs.Count > MaxRuns) Runs.Remove(Runs.Find(old => Runs.FindLast(later => later.Machine == old.Machine) != old) ?? Runs[0]);
        run.Uploads++;
        foreach (PendingDelivery owed in (PendingDelivery[])[.. OpenPurchases, .. SeenFilms]) owed.SentBy ??= new() { Id = run.Id, Uploads = run.Uploads };
        Dictionary<string, long> belongings = Belongings();
        if (!Covers(SentBelongings, belongings)) SentBy = new() { Id = run.Id, Uploads = run.Uploads };
        SentBelongings = belongings;
    }

    /// <summary>Takes over what other save data still owes the player, except what this save data already contained, so that nothing is given twice.</summary>
    public void TakePendingDeliveries(UserData other)
    {
        if (other.UserId != UserId) return;
        OpenPurchases.AddRange(NewOf(other.OpenPurchases));
        SeenFilms.AddRange(NewOf(other.SeenFilms));

        List<T> NewOf<T>(List<T> all) where T : PendingDelivery
        {
            List<T> missing = all.FindAll(owed => owed.SentBy is null || !ContinuesFrom(owed.SentBy));
            foreach (T owed in missing) owed.SentBy = null;
            return missing;
        }
    }

    /// <summary>Everything that the player would miss, with the amount. Items with a time limit count by their end time.</summary>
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

/// <summary>The uploads of one run of the game, from its start to its end.</summary>
public sealed class GameRun
{
    public string Id = "";

    /// <summary>The hashed id of the machine; empty if the run was last saved by an earlier build.</summary>
    public string Machine = "";
    public int Uploads;
}

/// <summary>Something that the player has bought or earned but not received yet.</summary>
public abstract class PendingDelivery
{
    /// <summary>The id under which the server delivers it, only once.</summary>
    public string Id = "";

    /// <summary>The first upload that contained it; null if the server's copy can't contain it yet.</summary>
    public GameRun? SentBy;
}
