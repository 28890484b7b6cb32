using Korvex.LocalServices.Http;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.LocalServices.Balancing;

/// <summary>The balancing versions that the content holds, each in a folder of its name.</summary>
internal sealed class BalancingLibrary
{
    /// <summary>Stands beside the versions and holds the pictures that they name.</summary>
    public const string PictureFolder = "pictures";

    private const string StandardName = "standard";

    private readonly Dictionary<string, BalancingVersion> _versions = [];

    public IEnumerable<string> Names => _versions.Keys;

    /// <summary>Served to who asks for none, or for one that is not there.</summary>
    public BalancingVersion Standard =>
        _versions.GetValueOrDefault(StandardName) ?? throw KnownErrors.Balancing.IncorrectBalancing("The balancing data cannot be read");

    /// <summary>A version with an unreadable file is left out, and the log names the file.</summary>
    public static BalancingLibrary Load(string folder, string keepingFolder, RequestLog log)
    {
        var library = new BalancingLibrary();
        var converter = new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly);
        foreach (var version in new DirectoryInfo(folder).EnumerateDirectories().Where(entry => entry.Name != PictureFolder))
        {
            try
            {
                library._versions.Add(version.Name, BalancingVersion.Read(version, converter, keepingFolder));
            }
            catch (Exception e) when (e is InvalidDataException or ArgumentException or NimbralException or IOException)
            {
                log.Error($"The balancing version '{version.Name}' is not served: {e.Message}");
            }
        }

        return library;
    }

    /// <summary>Writes down what was read from authored files, so that the next start is quick.</summary>
    public void Keep(RequestLog log)
    {
        foreach (var version in _versions.Values)
        {
            try
            {
                version.Keep();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                log.Error($"The balancing version '{version.Name}' cannot be kept for the next start: {e.Message}");
            }
        }
    }

    /// <summary>A mistyped name gives the standard version: refusing it would keep the game from ever starting.</summary>
    public BalancingVersion Find(string? name) => _versions.GetValueOrDefault(name ?? StandardName) ?? Standard;
}
