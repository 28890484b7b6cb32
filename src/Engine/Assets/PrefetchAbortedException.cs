namespace Korvex.Engine.Assets;

/// <summary>Aborts the prefetch of a file that has dependencies or errors to report.</summary>
internal sealed class PrefetchAbortedException : Exception;
