using System.Net.Sockets;

namespace Hedgerow.Server;

/// <summary>Counts the packets that clients send.</summary>
static class ReceivedPackets
{
    /// <summary>The numbers of TCP and its option TCP_INFO in Linux, and the place at which this contains the number of received packets with data.</summary>
    const int Tcp = 6, Info = 11, Place = 152;

    /// <summary>The number of packets that have arrived on a connection, also if they haven't been read yet. 0 on other systems than Linux.</summary>
    public static int Of(Socket connection)
    {
        Span<byte> info = stackalloc byte[Place + sizeof(int)];
        return OperatingSystem.IsLinux() && connection.GetRawSocketOption(Tcp, Info, info) == info.Length ? BitConverter.ToInt32(info[Place..]) : 0;
    }
}
