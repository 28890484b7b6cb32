using System.Collections.Concurrent;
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

    private readonly ConcurrentDictionary<string, BalancingVersion> _versions = [];
    private readonly Func<string, BalancingVersion> _read;

    private BalancingLibrary(Func<string, BalancingVersion> read) => _read = read;

    public IEnumerable<string> Names => _versions.Keys;

    /// <summary>
    /// The default version, served when a client names none or an unknown one. While one of its files is invalid, each access reads them
    /// again, so that the game can log in once the file is corrected.
    /// </summary>
    public BalancingVersion Standard => _versions.GetValueOrDefault(StandardName) ?? Read(StandardName);

    /// <summary>A version with an unreadable file is skipped, and the file is named in the log.</summary>
    public static BalancingLibrary Load(string folder, HouseFile house, string cacheFolder, RequestLog log)
    {
        var converter = new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly);
        var library = new BalancingLibrary(name => BalancingVersion.Read(new DirectoryInfo(Path.Combine(folder, name)), house, converter, cacheFolder));
        foreach (var version in new DirectoryInfo(folder).EnumerateDirectories().Where(entry => entry.Name != PictureFolder))
        {
            try
            {
                library.Read(version.Name);
            }
            catch (NimbralException e)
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

    private BalancingVersion Read(string name)
    {
        try
        {
            return _versions.GetOrAdd(name, _read);
        }
        catch (Exception e) when (e is InvalidDataException or ArgumentException or NimbralException or IOException)
        {
            throw KnownErrors.Balancing.IncorrectBalancing($"The balancing data cannot be read: {e.Message}");
        }
    }
}
