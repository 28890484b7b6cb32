namespace Korvex.Engine.Assets;

/// <summary>Ends the reading of a file on another thread: it needs more than itself, or has faults to report.</summary>
internal sealed class NotAheadException : Exception;
