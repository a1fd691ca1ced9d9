using System.Buffers.Binary;
using System.Globalization;
using System.Net.Sockets;

namespace Hedgerow;

/// <summary>A minimal NTP client.</summary>
static class NTPDate
{
    const int NTP_SERVER_PORT = 123, NTP_BUFFER_SIZE = 48, TransmitTime = 40;

    /// <summary>Version 4, client mode.</summary>
    const byte NTP_HEADER = 0x23;
    const int ModeMask = 7, ServerMode = 4;
    static readonly TimeSpan NTP_TIMEOUT = TimeSpan.FromSeconds(3);
    static readonly DateTime Start = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Whether the last request failed. Requests are repeated every few seconds, so only the first failure is logged.</summary>
    static bool hasFailed;

    /// <summary>Returns the current UTC time, or null if no valid reply arrives in time.</summary>
    /// <param name="server">The host name, with ":port" if the port is not 123.</param>
    public static async Task<DateTime?> RefreshNetworkTimeAsync(string server)
    {
        string[] parts = server.Split(':');
        try
        {
            DateTime? time = await Task.Run(() => Exchange(parts[0], parts.Length > 1 ? int.Parse(parts[1], CultureInfo.InvariantCulture) : NTP_SERVER_PORT))
                .WaitAsync(NTP_TIMEOUT);
            hasFailed = false;
            return time;
        }
        catch (Exception error)
        {
            if (!hasFailed) LogUtil.Log($"The time server does not respond: using the clock of this machine until it does ({error.Message})");
            hasFailed = true;
            return null;
        }
    }

    /// <summary>Reads the time from a reply, or returns null if it is too short or was not sent by a server.</summary>
    internal static DateTime? Decode(ReadOnlySpan<byte> answer)
    {
        if (answer.Length < NTP_BUFFER_SIZE || (answer[0] & ModeMask) != ServerMode) return null;
        uint seconds = BinaryPrimitives.ReadUInt32BigEndian(answer[TransmitTime..]),
            fraction = BinaryPrimitives.ReadUInt32BigEndian(answer[(TransmitTime + 4)..]);
        return Start.AddSeconds(seconds + (double)fraction / uint.MaxValue);
    }

    static async Task<DateTime?> Exchange(string server, int port)
    {
        using var limit = new CancellationTokenSource(NTP_TIMEOUT);
        // A connected socket only accepts replies from that server.
        using var socket = new UdpClient(server, port);
        byte[] question = new byte[NTP_BUFFER_SIZE];
        question[0] = NTP_HEADER;
        await socket.SendAsync(question, limit.Token);
        // A server that does not know the time sends 0. A clock set to 1900 would end everything that has a time limit.
        return Decode((await socket.ReceiveAsync(limit.Token)).Buffer) is { } time && time > DateTime.UnixEpoch ? time : null;
    }
}
