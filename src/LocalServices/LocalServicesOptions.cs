using Korvex.LocalServices.Http;

namespace Korvex.LocalServices;

/// <summary>What the local services need to know of the program that starts them.</summary>
/// <param name="DataFolder">Keeps the database and the request log; made when missing.</param>
/// <param name="ContentFolder">The authored content, with the folder "balancing" in it.</param>
/// <param name="DeveloperMode">Answers the developers' routes. A constant of the program, never a setting.</param>
/// <param name="Clock">The one source of time for all rules.</param>
public sealed record LocalServicesOptions(string DataFolder, string ContentFolder, bool DeveloperMode, TimeProvider Clock)
{
    /// <summary>Gets each request with its answer, on the thread that answered it.</summary>
    public Action<Exchange>? Observer { get; init; }
}
