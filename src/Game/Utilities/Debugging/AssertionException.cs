namespace Korvex.Vantor.Utilities;

/// <summary>A check of <see cref="VantorDebug"/> did not hold.</summary>
public sealed class AssertionException(string message) : Exception("Assertion failed: " + message);
