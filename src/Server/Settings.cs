using System.Net;
using System.Security.Cryptography;

namespace Hedgerow.Server;

/// <summary>How a server is started.</summary>
/// <param name="Folder">Where it keeps what it knows.</param>
/// <param name="Address">Where it listens. What stands behind the port comes before each request's name.</param>
public sealed record Settings(string Folder, string Address)
{
    public const string Usage = """
        It takes an address and a folder, like: http://0.0.0.0:8700 server-data
          --certificate FILE   the certificate for an https address, as PEM
          --key FILE           its private key, if that lies in a file of its own
          --proxy ADDRESS      a proxy before it, like 127.0.0.1 or 10.0.0.0/8: who it says is asking counts
          --oldest VERSION     the oldest game that may play, like 1.2.0: older ones must be updated
        """;

    const string Http = "http://127.0.0.1:0";

    public string? Certificate { get; private init; }

    public string? Key { get; private init; }

    /// <summary>From where it is believed for whom a request comes, and whether that one's line is safe.</summary>
    public IReadOnlyList<IPNetwork> Proxies { get; private init; } = [];

    /// <summary>The oldest game that may play here.</summary>
    public Version Oldest { get; private init; } = new();

    /// <summary>A server for the one who starts it: at any free port of this machine, under a word that nobody else knows.</summary>
    public static Settings Own(string folder) => new(folder, $"{Http}/{Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16))}");

    /// <summary>What the command line says.</summary>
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
            string value = arguments.ElementAtOrDefault(++i) ?? throw new FormatException($"'{name}' says nothing");
            settings = name switch
            {
                "--certificate" => settings with { Certificate = value },
                "--key" => settings with { Key = value },
                "--oldest" => settings with
                {
                    Oldest = Version.TryParse(value, out Version? oldest) ? oldest : throw new FormatException($"'{value}' is no version"),
                },
                "--proxy" => settings with { Proxies = [.. settings.Proxies, NetworkOf(value)] },
                _ => throw new FormatException($"'{name}' is not known"),
            };
        }
        return settings with
        {
            Address = plain.ElementAtOrDefault(0) ?? settings.Address,
            Folder = Path.GetFullPath(plain.ElementAtOrDefault(1) ?? settings.Folder),
        };
    }

    /// <summary>A single machine is the smallest network.</summary>
    static IPNetwork NetworkOf(string text) => IPAddress.TryParse(text, out IPAddress? machine)
        ? new IPNetwork(machine, machine.GetAddressBytes().Length * 8)
        : IPNetwork.Parse(text);
}
