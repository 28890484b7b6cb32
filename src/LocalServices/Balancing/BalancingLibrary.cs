using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Http;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.LocalServices.Balancing;

/// <summary>The balancing versions in the content folder, one subfolder each.</summary>
internal sealed class BalancingLibrary
{
    /// <summary>The subfolder that is not a version: it holds the images that the versions refer to.</summary>
    public const string PictureFolder = "pictures";

    private const string StandardName = "standard";

    private readonly Dictionary<string, BalancingVersion> _versions = [];

    public IEnumerable<string> Names => _versions.Keys;

    /// <summary>The default version, served when a client names none or an unknown one.</summary>
    public BalancingVersion Standard =>
        _versions.GetValueOrDefault(StandardName) ?? throw KnownErrors.Balancing.IncorrectBalancing("The balancing data cannot be read");

    /// <summary>A version with an unreadable file is skipped, and the file is named in the log.</summary>
    public static BalancingLibrary Load(string folder, HouseFile house, string cacheFolder, RequestLog log)
    {
        var library = new BalancingLibrary();
        var converter = new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly);
        foreach (var version in new DirectoryInfo(folder).EnumerateDirectories().Where(entry => entry.Name != PictureFolder))
        {
            try
            {
                library._versions.Add(version.Name, BalancingVersion.Read(version, house, converter, cacheFolder));
            }
            catch (Exception e) when (e is InvalidDataException or ArgumentException or NimbralException or IOException)
            {
                log.Error($"The balancing version '{version.Name}' was skipped: {e.Message}");
            }
        }

        return library;
    }

    /// <summary>Caches the versions that were parsed from authored files, to speed up the next start.</summary>
    public void WriteCaches(RequestLog log)
    {
        foreach (var version in _versions.Values)
        {
            try
            {
                version.WriteCache();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                log.Error($"The balancing version '{version.Name}' could not be cached: {e.Message}");
            }
        }
    }

    /// <summary>An unknown name falls back to the standard version; an error would keep the game from ever starting.</summary>
    public BalancingVersion Find(string? name) => _versions.GetValueOrDefault(name ?? StandardName) ?? Standard;
}
