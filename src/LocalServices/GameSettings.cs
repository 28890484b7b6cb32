namespace Korvex.LocalServices;

/// <summary>The server addresses and keys that the program passes to the game. The addresses change at each start.</summary>
/// <param name="BackendAddress">Base address of the game's backend, ending in "/".</param>
public sealed record GameSettings(string BackendAddress)
{
    /// <summary>Every value by "party.key", with the names of the game's settings file.</summary>
    public Dictionary<string, string> Values { get; } = new() { ["backend.address"] = BackendAddress };
}
