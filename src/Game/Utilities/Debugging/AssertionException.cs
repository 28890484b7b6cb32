namespace Korvex.Vantor.Utilities;

/// <summary>A <see cref="VantorDebug"/> assertion failed.</summary>
public sealed class AssertionException(string message) : Exception("Assertion failed: " + message);
