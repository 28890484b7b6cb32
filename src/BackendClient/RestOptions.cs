using System.Collections.Concurrent;
using System.Globalization;
using Nimbral.Common;
using Nimbral.Common.Authentication;

namespace Nimbral.ClientAPI;

/// <summary>
/// Settings shared by both transports: base address, default headers and timeout. A login stores its session header here,
/// so every later request carries it.
/// </summary>
public sealed class RestOptions
{
    private string _baseUri = "/";

    /// <summary>Always ends with "/", so that paths can follow directly.</summary>
    public string BaseUri
    {
        get => _baseUri;
        set => _baseUri = value.EndsWith('/') ? value : value + "/";
    }

    /// <summary>Written on the main thread while workers read it.</summary>
    public IDictionary<string, string> Headers { get; } = new ConcurrentDictionary<string, string>();

    /// <summary>Seconds.</summary>
    public int Timeout { get; set; } = 30;

    public string UserId => Headers[NimbralConstants.HeaderConstants.UserId];

    public string BalancingVersion => Headers[NimbralConstants.HeaderConstants.BalancingVersion];

    public long InventoryVersion
    {
        get => long.Parse(Headers[NimbralConstants.HeaderConstants.InventoryVersion], CultureInfo.InvariantCulture);
        set => Headers[NimbralConstants.HeaderConstants.InventoryVersion] = value.ToString(CultureInfo.InvariantCulture);
    }

    public void RegisterSessionInfo(SessionInfoDto session)
    {
        Set(NimbralConstants.HeaderConstants.UserId, session.UserId);
        Set(NimbralConstants.HeaderConstants.Sessiontoken, session.SessionToken);
        Set(NimbralConstants.HeaderConstants.BalancingVersion, session.BalancingVersion);
    }

    public void ClearAuthentication()
    {
        Headers.Remove(NimbralConstants.HeaderConstants.UserId);
        Headers.Remove(NimbralConstants.HeaderConstants.Sessiontoken);
        Headers.Remove(NimbralConstants.HeaderConstants.BalancingVersion);
    }

    private void Set(string header, string? value)
    {
        if (value is null)
            Headers.Remove(header);
        else
            Headers[header] = value;
    }
}
