namespace Korvex.Engine.Devices;

/// <summary>The platform's web browser. Call it through <see cref="Browser"/>, which checks the address.</summary>
public interface IBrowser
{
    /// <summary>False when no browser could be started.</summary>
    bool Open(Uri address);
}

/// <summary>Opens web addresses. Other schemes and paths are refused: on a desktop they can start programs.</summary>
public static class Browser
{
    /// <summary>False when the link is not an absolute http or https address, or when the host has no browser.</summary>
    public static bool TryOpen(string link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" &&
        EngineHost.Current.Services.Browser?.Open(address) == true;
}

/// <summary>Records the addresses instead of opening them, for tests.</summary>
public sealed class MemoryBrowser : IBrowser
{
    public List<Uri> Opened { get; } = [];

    public bool Open(Uri address)
    {
        Opened.Add(address);
        return true;
    }
}
