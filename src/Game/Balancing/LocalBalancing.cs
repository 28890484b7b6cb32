using Korvex.Vantor.Utilities;
using Nimbral.Common.Caldor;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <summary>Reads balancing files directly, for developers: from a backend checkout next to the game's, or else the game's own.</summary>
public static class LocalBalancing
{
    private const string VANTOR_BACKEND_FOLDER = "vantor-backend";
    private const string VANTOR_BALANCING_FOLDER = "vantor-balancing";
    private const string OwnBalancingFolder = "balancing";

    private static readonly ILogger _logger = LoggerProvider.Get(typeof(LocalBalancing));

    /// <param name="dataFolder">The game's data folder. The backend's sources are searched for three levels above it.</param>
    /// <param name="ownVersion">The version in the data folder's "balancing" folder that is read when there is no backend checkout.</param>
    /// <returns>Null, with a logged error, when the folders are not found.</returns>
    public static List<AbstractResource>? Read(string dataFolder, string? ownVersion = null)
    {
        var checkoutsFolder = new DirectoryInfo(dataFolder).Parent?.Parent?.Parent;
        var hasBackendCheckout = checkoutsFolder is not null && Directory.Exists(Path.Combine(checkoutsFolder.FullName, VANTOR_BACKEND_FOLDER));
        if (!hasBackendCheckout && ownVersion is not null)
        {
            var versions = new DirectoryInfo(Path.Combine(dataFolder, OwnBalancingFolder));
            return DirectoryUtils.GetDirectoryInfo(versions, ownVersion) is { } version ? Convert(version) : null;
        }

        if (checkoutsFolder is null) return ReportMissingFolder("second parent");
        if (DirectoryUtils.GetDirectoryInfo(checkoutsFolder, VANTOR_BACKEND_FOLDER) is not { } backend) return ReportMissingFolder("vantor backend");
        if (DirectoryUtils.GetDirectoryInfo(backend, VANTOR_BALANCING_FOLDER) is not { } balancing) return ReportMissingFolder("vantor balancing");
        return Convert(balancing);
    }

    private static List<AbstractResource> Convert(DirectoryInfo folder) =>
        new CaldorResourceConverter(typeof(BrushResource).Assembly).GetResource(folder.FullName);

    private static List<AbstractResource>? ReportMissingFolder(string folder)
    {
        _logger.Error("Local Balancing Error : The {0} directory was null. Is your folder setup correctly?", folder);
        return null;
    }
}
