using System.Net;
using System.Security.Cryptography;

namespace Hedgerow.Server;

/// <summary>The settings of a server.</summary>
/// <param name="Folder">The folder for its data.</param>
/// <param name="Address">The address on which it listens. A path after the port is put before the name of each request.</param>
public sealed record Settings(string Folder, string Address)
{
    public const string Usage = """
        Arguments: the address and the data folder, for example http://0.0.0.0:8700 server-data
          --certificate FILE   certificate for an https address, in PEM format
          --key FILE           its private key, if it is in a separate file
          --proxy ADDRESS      a proxy, like 127.0.0.1 or 10.0.0.0/8, that is trusted to name the real clients
          --oldest VERSION     oldest version of the game that may connect, like 1.2.0; older ones must be updated

        """ + Moderation.Usage;

    const string Http = "http://127.0.0.1:0";

    public string? Certificate { get; private init; }

    public string? Key { get; private init; }

    /// <summary>The proxies that are trusted to name the real sender of a request, and to tell whether that sender uses HTTPS.</summary>
    public IReadOnlyList<IPNetwork> Proxies { get; private init; } = [];

    /// <summary>The oldest version of the game that can play here.</summary>
    public Version Oldest { get; private init; } = new();

    /// <summary>Whether a connection comes from one of these proxies.</summary>
    public bool IsProxy(EndPoint? client) => client is IPEndPoint { Address: var address }
        && Proxies.Any(proxy => proxy.Contains(address) || (address.IsIPv4MappedToIPv6 && proxy.Contains(address.MapToIPv4())));

    /// <summary>Settings for a game's own server: it listens on any free port of this machine, under a secret path.</summary>
    public static Settings Own(string folder) => new(folder, $"{Http}/{Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16))}");

    /// <summary>Parses the command line.</summary>
    public static Settings Read(string[] arguments)
    {
        var plain = new List<string>();
        var settings = new Settings("server-data", "http://127.0.0.1:8700");
        for (int i = 0; i < arguments.Length; i++)
        {
            string name = arguments[i];
            if (!name.StartsWith("--", StringComparison.Ordinal))
            {
                plain.Add(name);
                continue;
            }
            string value = arguments.ElementAtOrDefault(++i) ?? throw new FormatException($"'{name}' needs a value");
            settings = name switch
            {
                "--certificate" => settings with { Certificate = value },
                "--key" => settings with { Key = value },
                "--oldest" => settings with
                {
                    Oldest = Version.TryParse(value, out Version? oldest) ? oldest : throw new FormatException($"'{value}' is not a version like 1.2.0"),
                },
                "--proxy" => settings with { Proxies = [.. settings.Proxies, NetworkOf(value)] },
                _ => throw new FormatException($"Unknown option '{name}'"),
            };
        }
        if (plain.Count > 2) throw new FormatException($"Unexpected argument '{plain[2]}'. Put quotes around a path with spaces");
        return settings with
        {
            Address = plain.ElementAtOrDefault(0) ?? settings.Address,
            Folder = Path.GetFullPath(plain.ElementAtOrDefault(1) ?? settings.Folder),
        };
    }

    /// <summary>Parses a network. A single address counts as a network of one machine.</summary>
    static IPNetwork NetworkOf(string text) => IPAddress.TryParse(text, out IPAddress? machine)
        ? new IPNetwork(machine, machine.GetAddressBytes().Length * 8)
        : IPNetwork.TryParse(text, out IPNetwork network) ? network : throw new FormatException($"'{text}' is not an address like 127.0.0.1 or 10.0.0.0/8");
}
