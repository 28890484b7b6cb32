using Korvex.LocalServices.Http;
using Nimbral.Common.Exceptions;
using Paths = Nimbral.Common.Routes;

namespace Korvex.LocalServices.Balancing;

/// <summary>Serves the balancing data of the session's version; developers can request any version.</summary>
internal sealed class BalancingRoutes : IRoutes
{
    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.Balancing.Get, call => call.Balancing.Encode(call.BaseAddress)),
        new("GET", Paths.Balancing.DebugGet, GetVersion) { DeveloperOnly = true, AllowAnonymous = true },
    ];

    private static byte[] GetVersion(Call call)
    {
        var name = call.Values["version"];
        return call.Library.Names.Contains(name) ? call.Library.Find(name).Encode(call.BaseAddress) : throw KnownErrors.General.NotFound;
    }
}
