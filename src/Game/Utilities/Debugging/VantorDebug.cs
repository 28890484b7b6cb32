namespace Korvex.Vantor.Utilities;

/// <summary>Assertions for programming errors.</summary>
public static class VantorDebug
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(VantorDebug));

    /// <summary>When true, a failed assertion throws instead of only logging.</summary>
    public static bool RaiseExceptions { get; set; }

    public static void Assert(bool condition, string message)
    {
        if (condition) return;
        var failure = new AssertionException(message);
        if (RaiseExceptions) throw failure;
        _logger.Error(failure.Message);
    }
}
