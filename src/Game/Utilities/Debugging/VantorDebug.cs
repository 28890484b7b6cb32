using Korvex.Library.Logging;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.Utilities;

/// <summary>Checks that hold unless there is a mistake in the program.</summary>
public static class VantorDebug
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(VantorDebug));

    /// <summary>Ends the work that failed a check instead of only logging it.</summary>
    public static bool RaiseExceptions { get; set; }

    public static void Assert(bool condition, string message)
    {
        if (condition) return;
        var failure = new AssertionException(message);
        if (RaiseExceptions) throw failure;
        _logger.Error(failure.Message);
    }
}
