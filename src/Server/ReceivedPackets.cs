using System.Net.Sockets;

namespace Hedgerow.Server;

/// <summary>Counts the packets that clients send.</summary>
static class ReceivedPackets
{
    /// <summary>The numbers of TCP and its option TCP_INFO in Linux, and the offset of the number of received packets with data.</summary>
    const int Tcp = 6, Info = 11, Offset = 152;

    /// <summary>The number of packets that have arrived on a connection, including unread ones.
    /// 0 on systems other than Linux, and if the connection is closed.</summary>
    public static int Of(Socket connection)
    {
        Span<byte> info = stackalloc byte[Offset + sizeof(int)];
        try
        {
            return OperatingSystem.IsLinux() && connection.GetRawSocketOption(Tcp, Info, info) == info.Length ? BitConverter.ToInt32(info[Offset..]) : 0;
        }
        catch (ObjectDisposedException)
        {
            return 0;
        }
    }
}
