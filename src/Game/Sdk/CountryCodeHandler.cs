using System.Collections;

namespace Hedgerow;

/// <summary>The player's country: the one that the build's lookup service finds for the machine's address, else the one from the system's settings.</summary>
public sealed class CountryCodeHandler : SingletonBehaviourWhenNeed<CountryCodeHandler>
{
    const string Path = "/prod/getAddressInfo";
    const float FirstDelay = 1, Interval = 5, MaxSeconds = 20;

    string _networkCountryCode = "";

    /// <summary>The two-letter code of the player's country; empty if unknown.</summary>
    public string GetCountryCode() => _networkCountryCode.Length > 0 ? _networkCountryCode : Device.Locale.Country;

    protected override void Created()
    {
        if (GameConfig.Current.CountryServer.Length > 0) Run(GetCountryCodeFromNetwork());
    }

    /// <summary>Asks repeatedly until the country is known, without waiting for earlier replies.</summary>
    IEnumerator GetCountryCodeFromNetwork()
    {
        yield return Wait.Real(FirstDelay);
        string address = GameConfig.Current.CountryServer + Path;
        HttpClient http = GameManager.instance.Http;
        while (_networkCountryCode.Length == 0)
        {
            // Otherwise each attempt without a network would add a warning to the log.
            if (http.Transport.HasNetwork(address)) Run(http.DoGetRequest(address, OnReply, maxSeconds: MaxSeconds));
            yield return Wait.Real(Interval);
        }

        void OnReply(string? reply) => JsonHelper.DeserializeObjectWithCallback<NetworkAddressInfo>(reply, OnFound);
    }

    /// <summary>Uses the first reply that names a country.</summary>
    void OnFound(NetworkAddressInfo? info)
    {
        if (_networkCountryCode.Length == 0) _networkCountryCode = info?.data?.country ?? "";
    }
}

/// <summary>The reply of the lookup service. The game only uses the country.</summary>
public sealed class NetworkAddressInfo
{
    public int status;
    public NetworkAddressInfoDetail? data;
}

/// <summary>The location of a network address.</summary>
public sealed class NetworkAddressInfoDetail
{
    public List<long> range = [];
    public string country = "", region = "", eu = "", timezone = "", city = "";

    /// <summary>Latitude and longitude.</summary>
    public List<float> ll = [];
    public int metro, area;
    public string ip = "";
}
