namespace Korvex.LocalServices;

/// <summary>The server addresses that the program passes to the game. They change at each start.</summary>
/// <param name="BackendAddress">Base address of the game's backend, ending in "/".</param>
public sealed record GameSettings(string BackendAddress);
