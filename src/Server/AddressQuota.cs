using System.Collections.Concurrent;
using System.Diagnostics;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>
/// The share of the server that the clients of one address can use. Everything they send is processed in <see cref="Turns"/>,
/// so players at other addresses hardly wait for it, however expensive it is.
/// The store has limits of its own: all its jobs run one after another, those of busy addresses last, and what they add stays on the disk.
/// </summary>
sealed class AddressQuota(string address)
{
    /// <summary>The maximum number of jobs in the store at once, of those among them that cause messages to other players,
    /// and of jobs that wait for each of these limits. Every sign-in also notifies the player's team, up to twice.
    /// When a school signs in, these jobs must leave some places for the next players, and all of them must be able to wait.</summary>
    const int MaxJobs = 60, MaxBroadcasts = 45, MaxWaiting = 4000;

    /// <summary>The maximum number of bytes that wait until the clients of an address have received them. They stay in memory meanwhile.
    /// If the thousand players of a school sign in at once, they need a quarter of that,
    /// and nearly all of it if strangers have filled the lists of their teams.</summary>
    public const int MaxUnsent = 100_000_000;

    /// <summary>The number of bytes that a waiting message or reply takes in memory besides its content. For a reply to a ping, that's most of it.</summary>
    const int Overhead = 100;

    /// <summary>The maximum size of a short message or reply, and the time by which it is sent earlier than a long one.
    /// A channel often sends many, one after another, and would fall behind if each of them waited.</summary>
    const int MaxShort = 1000;
    static readonly TimeSpan ShortLead = TimeSpan.FromSeconds(2);

    /// <summary>The minimum number of bytes that count for a message to a player at another address.
    /// Each message takes processor time, and its receiver gets nothing else until the earlier ones of that address have been sent.</summary>
    const int MinBroadcast = 300;

    /// <summary>The minimum number of known addresses at which those that aren't in use are removed.</summary>
    const int MaxAddresses = 10_000;

    static readonly AsyncLocal<AddressQuota?> current = new();

    readonly Turns turns = new();

    /// <summary>The newest job comes first. Otherwise, a client that sends more than the store can do would block all others at its address.</summary>
    readonly ConcurrencyLimiter free = CreatePlaces(MaxJobs), freeForBroadcasts = CreatePlaces(MaxBroadcasts);

    /// <summary>The seconds in which the store works for the address: a quarter of its time. Jobs over the limit wait.
    /// A school that signs in while the processor is busy needs nearly all that can be used at once.</summary>
    readonly Allowance time = new(atOnce: 8, perSecond: 0.25);

    /// <summary>The bytes by which the database grows: 20 MB a day. A school with a thousand players needs less, even on its first day.</summary>
    readonly Allowance space = new(atOnce: 40e6, perSecond: 20e6 / TimeSpan.SecondsPerDay);

    /// <summary>The bytes of save data that its clients store. A game uploads some dozens of kilobytes per minute.</summary>
    readonly Allowance uploads = new(atOnce: 20e6, perSecond: 1e6);

    /// <summary>The passwords that its clients send, except correct ones. The server hashes them one at a time, and each takes a tenth of a second.
    /// A whole class may create accounts together.</summary>
    readonly Allowance passwords = new(atOnce: 200, perSecond: 1.0 / 30);

    /// <summary>The seconds for which passwords of its clients were hashed. There is no limit, but those of others come first until they have recovered.
    /// After a class has created accounts, that takes until the next lesson.</summary>
    readonly Allowance hashing = new(atOnce: 0, perSecond: 1.0 / 300);

    /// <summary>The bytes that are sent to its clients, except messages that other addresses cause.
    /// Without a limit, one address could use up the server's connection to the internet.
    /// With less, a thousand pupils who start at the same moment would wait longer than their games do.</summary>
    readonly Allowance traffic = new(atOnce: 1e6, perSecond: 10e6);

    /// <summary>The bytes of messages to players at other addresses, such as lines in the chat of a team. Jobs that cause more wait.
    /// These bytes don't count as traffic of the receivers. Otherwise, invented players in many teams could use up the traffic of a school.</summary>
    readonly Allowance broadcastTraffic = new(atOnce: 1e6, perSecond: 2e6);

    /// <summary>The packets that its clients send. The system reports each of them before it is the client's turn,
    /// so thousands of connections that send tiny packets would keep everybody waiting. A school that starts needs less than half as many.</summary>
    readonly Allowance packets = new(atOnce: 50_000, perSecond: 5000);

    int unsent, users;

    public string Address => address;

    /// <summary>The quota for the request that is being handled. Null for the server's own jobs.</summary>
    public static AddressQuota? Current { get => current.Value; set => current.Value = value; }

    /// <summary>The time at which everything that the address has used of the store's time has recovered, in ticks of <see cref="Stopwatch"/>.</summary>
    public long TimeRecoveredAt => time.RecoveredAt;

    /// <summary>Whether its clients may send more passwords.</summary>
    public bool HasPasswords => passwords.Excess <= TimeSpan.Zero;

    /// <summary>The seconds for which passwords of its clients were hashed lately.</summary>
    public double HashingUsed => hashing.Used;

    /// <summary>The turns in which messages that its clients cause are sent to players at other addresses.
    /// If these were turns of the receivers, a few lines in the chats of many teams would make everybody wait.</summary>
    public Turns BroadcastTurns { get; } = new();

    /// <summary>The turns in which new connections of its clients are opened, or closed if there are too many.
    /// If they waited behind costly requests, there could be tens of thousands, and Linux would keep the data that each has received.</summary>
    public Turns OpeningTurns { get; } = new();

    bool IsInUse => turns.IsInUse || BroadcastTurns.IsInUse || OpeningTurns.IsInUse
        || free.GetStatistics()!.CurrentAvailablePermits < MaxJobs * Clock.RateLimitFactor
        || time.IsInUse || space.IsInUse || uploads.IsInUse || passwords.IsInUse || hashing.IsInUse || traffic.IsInUse || broadcastTraffic.IsInUse
        || packets.IsInUse || unsent > 0 || users > 0;

    /// <summary>Counts a connection or request that uses this quota. If the quota were replaced meanwhile, the address could do twice as much.</summary>
    /// <param name="change">1 at the start, and -1 at the end.</param>
    public void CountUser(int change) => Interlocked.Add(ref users, change);

    /// <summary>Waits for the next turn of the address. The caller continues immediately if its turn isn't over yet.</summary>
    public Turns.Turn NextTurn() => turns.Next();

    /// <summary>Counts the time for which a password was hashed. It also delays the next turn.</summary>
    public void UseHashing(TimeSpan used)
    {
        hashing.Use(used.TotalSeconds);
        turns.Use(used);
    }

    /// <summary>Waits until another job may be added to the store. Dispose the result when the job is done.</summary>
    public Task<IDisposable> Enter() => Enter(free, time);

    /// <summary>Waits until another job may be started that causes messages to other players. Dispose the result when the job is done.
    /// Call this before <see cref="Enter()"/>, as the other order could make jobs wait for each other forever.</summary>
    public Task<IDisposable> EnterWithBroadcast() => Enter(freeForBroadcasts, broadcastTraffic);

    static async Task<IDisposable> Enter(ConcurrencyLimiter places, Allowance limit)
    {
        RateLimitLease place = await places.AcquireAsync();
        if (!place.IsAcquired) throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
        if (limit.Excess is var early && early > TimeSpan.Zero) await Task.Delay(early);
        return place;
    }

    static ConcurrencyLimiter CreatePlaces(int count) => new(new()
    {
        PermitLimit = count * Clock.RateLimitFactor, QueueLimit = MaxWaiting * Clock.RateLimitFactor, QueueProcessingOrder = QueueProcessingOrder.NewestFirst,
    });

    /// <summary>Counts the time that a job has taken.</summary>
    public void UseTime(TimeSpan used) => time.Use(used.TotalSeconds);

    /// <summary>Rejects a job that adds data if the clients of the address have already added too much.</summary>
    public void CheckSpace(long added)
    {
        if (added <= 0 || space.Excess <= TimeSpan.Zero) return;
        ServerLog.Fail("New data is rejected for now", $"too much came from {address}. If that is a proxy, add it with --proxy");
        throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
    }

    /// <summary>Counts the bytes that a job has added to the database.</summary>
    public void UseSpace(long added) => space.Use(Math.Max(added, 0));

    /// <summary>Counts the bytes of save data that a client stores. Rejects it if the clients of the address have already stored too much.</summary>
    public void UseUploads(int size)
    {
        if (uploads.Excess > TimeSpan.Zero) throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
        uploads.Use(size);
    }

    /// <summary>Counts packets that have arrived on a connection. Returns false if the clients of the address have sent too many.</summary>
    public bool UsePackets(int count)
    {
        packets.Use(count);
        if (packets.Excess <= TimeSpan.Zero) return true;
        ServerLog.Fail("Too many packets", $"some connections of {address} are closed");
        return false;
    }

    /// <summary>Counts a password that is wrong or new.</summary>
    public void UsePassword() => passwords.Use(1);

    /// <summary>Counts the bytes of a message to a player at another address.</summary>
    public void UseBroadcast(int size) => broadcastTraffic.Use(Math.Max(size, MinBroadcast));

    /// <summary>Counts a message or reply that will be sent to a client. Returns false if the clients of the address read too slowly for it.</summary>
    public bool StartSending(int size)
    {
        if (Interlocked.Add(ref unsent, size + Overhead) <= MaxUnsent) return true;
        EndSending(size);
        ServerLog.Fail("Too many slow clients", $"some replies to {address} are not sent");
        return false;
    }

    /// <summary>Counts the bytes of a message or reply, and waits until it may be sent.</summary>
    public async Task UseTraffic(int size, CancellationToken end)
    {
        traffic.Use(size);
        TimeSpan early = traffic.Excess - (size <= MaxShort ? ShortLead : TimeSpan.Zero);
        if (early <= TimeSpan.Zero) return;
        try
        {
            await Task.Delay(early, end);
        }
        catch (OperationCanceledException)
        {
            // Otherwise, clients that leave early would keep the others at their address waiting.
            traffic.Use(-size);
            throw;
        }
    }

    /// <summary>Counts a message or reply that has been sent or given up.</summary>
    public void EndSending(int size) => Interlocked.Add(ref unsent, -size - Overhead);

    /// <summary>The quotas of all addresses.</summary>
    public sealed class OfAddresses
    {
        readonly ConcurrentDictionary<string, AddressQuota> known = [];
        int maxKnown = MaxAddresses;

        public AddressQuota this[string address]
        {
            get
            {
                // Counting them would make all requests wait for each other, so this is only done for new addresses.
                if (known.TryGetValue(address, out AddressQuota? quota)) return quota;
                if (known.Count > maxKnown)
                {
                    foreach ((string other, AddressQuota unused) in known)
                        if (!unused.IsInUse) known.TryRemove(other, out _);
                    // If most are in use, searching all of them again for each new one would take long.
                    maxKnown = Math.Max(MaxAddresses, known.Count * 2);
                }
                return known.GetOrAdd(address, static address => new AddressQuota(address));
            }
        }
    }
}
