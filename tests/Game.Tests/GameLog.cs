using NLog;
using NLog.Config;
using NLog.Targets;

namespace Korvex.Vantor.Tests;

/// <summary>Captures what the game's classes log while a test runs, as "Error text".</summary>
public sealed class GameLog : IDisposable
{
    private readonly MemoryTarget _target = new() { Layout = "${level} ${message}${onexception: ${exception:format=Message}}" };

    public GameLog()
    {
        var rules = new LoggingConfiguration();
        rules.AddRuleForAllLevels(_target);
        LogManager.Configuration = rules;
    }

    public IList<string> Lines => _target.Logs;

    public void Dispose() => LogManager.Configuration = null;
}
