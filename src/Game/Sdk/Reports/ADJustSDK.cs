namespace Hedgerow;

/// <summary>Attribution: identifies the machine on which an advertised game was installed. The IDs are empty, because no such service is connected.</summary>
public sealed class ADJustSDK : SDKBase
{
    public string ADID => "";

    public string IDFA => "";

    public string GPSADID => "";
}
