namespace Hedgerow;

/// <summary>What every reply of the server begins with.</summary>
public class ProtoResponseBase
{
    /// <summary>0 when all went well; -1 until there is a reply.</summary>
    public int status = -1;
}
