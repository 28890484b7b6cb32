using Korvex.LocalServices.Store;

namespace Korvex.LocalServices;

/// <summary>
/// The keys of attribution and customer support, whose local implementations run inside the game and need no server.
/// </summary>
internal static class DeviceServiceKeys
{
    public static void AddTo(GameSettings settings, string dataFolder)
    {
        var attribution = InstallationSecret.ReadOrCreate(dataFolder, "attribution", length: 18);
        settings.Values["attribution.appToken"] = attribution[..12];
        settings.Values["attribution.purchaseEventToken"] = attribution[12..];
        settings.Values["support.apiKey"] = InstallationSecret.ReadOrCreate(dataFolder, "support", length: 32);
        settings.Values["support.domain"] = "localhost";
        settings.Values["support.appId"] = "vantor";
    }
}
