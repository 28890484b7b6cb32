using System.Collections.Frozen;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Http;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Challenges;

/// <summary>Serves the pictures of designs: players' from the database, house players' from the content.</summary>
internal sealed class PictureRoutes(string folder) : IRoutes
{
    // Requested names are looked up here and never joined into a path, which rules out path traversal.
    private readonly FrozenDictionary<string, string> _files =
        Directory.GetFiles(folder, "*.jpg").ToFrozenDictionary(file => Path.GetFileName(file));

    public IEnumerable<Route> Routes => [new("GET", PictureAddress.Route, Read) { AllowAnonymous = true }];

    private Picture Read(Call call)
    {
        var id = call.Values["id"];
        return new Picture(_files.TryGetValue(id, out var file)
            ? File.ReadAllBytes(file)
            : call.Database.QueryFirst("SELECT data FROM pictures WHERE id = $1", row => (byte[])row[0], id) ?? throw KnownErrors.General.NotFound);
    }
}
