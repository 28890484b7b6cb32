using System.ComponentModel;
using System.Diagnostics;
using Korvex.Engine.Devices;

namespace Korvex.Engine.Desktop;

/// <summary>Passes a URL to the desktop's default handler as a single argument, without a shell.</summary>
public sealed class SystemBrowser : IBrowser
{
    public bool Open(Uri address)
    {
        var start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo("rundll32", ["url.dll,FileProtocolHandler", address.AbsoluteUri])
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [address.AbsoluteUri]);
        try
        {
            using var opener = Process.Start(start);
            return opener is not null;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
