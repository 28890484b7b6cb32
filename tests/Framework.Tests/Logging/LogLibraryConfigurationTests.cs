using System.Reflection;
using System.Text;
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.DevCon;
using NLog;

namespace Korvex.Quendel.Tests.Logging;

public sealed class LogLibraryConfigurationTests : IDisposable
{
    private readonly TestHost _test = new();
    private readonly LogLibraryConfiguration _configuration = new();

    // Created before any configuration, as the loggers of most classes are.
    private readonly LogLibraryAdapter _logger = new(typeof(LogLibraryConfigurationTests));

    public void Dispose()
    {
        LogManager.Configuration = null;
        _test.Dispose();
    }

    [Fact]
    public void Messages_reach_the_engine_log_according_to_the_active_configuration()
    {
        Author("_developmentConfig", Config("development", "EngineConsole", "Trace"));
        Author("_productionConfig", Config("production", "EngineConsole", "Warn"));

        _logger.Error("before any configuration");
        _configuration.LoadDevelopmentConfig();
        _logger.Debug("{0} of {1:F1}", 1, 2.5);
        _configuration.LoadProductionConfig();
        _logger.Info("too quiet");
        _logger.Warn("a warning");
        _logger.Fatal("the end");

        Assert.Equal(
            [(LogKind.Log, "development 1 of 2.5"), (LogKind.Warning, "production a warning"), (LogKind.Error, "production the end")],
            _test.Log.Lines);
        Assert.Equal("production", _configuration.ActiveConfig!.Name);
    }

    [Fact]
    public void A_custom_configuration_is_found_by_exact_name_and_the_override_wins()
    {
        Author("_customConfigs", new List<TextAsset> { Config("Mine", "EngineConsole", "Trace") });

        Assert.False(_configuration.LoadCustomConfig("mine"));
        Assert.Equal((LogKind.Log, "Couldn't find config with name mine!"), Assert.Single(_test.Log.Lines));
        Assert.True(_configuration.LoadCustomConfig("Mine"));
        Assert.Equal("Mine", _configuration.ActiveConfig!.Name);

        Author("_overrideConfig", Config("Loud", "EngineConsole", "Trace"));
        _configuration.LoadProductionConfig();
        Assert.Equal("Loud", _configuration.ActiveConfig.Name);
    }

    [Fact]
    public void The_developer_console_gets_exceptions_in_full_and_on_the_main_thread()
    {
        Author("_developmentConfig", Config("development", "DevConsole", "Trace"));
        _configuration.LoadDevelopmentConfig();
        _logger.Info("nobody listens yet");
        var console = DispatchProxy.Create<IDevConsole, RecordingConsole>();
        QuendelContainer.Bind<IDevConsole>(console);

        var failure = new InvalidOperationException("broken");
        _logger.Error(failure, "Saving failed");
        _logger.Warn("careful");
        var worker = new Thread(() => _logger.Info("from afar"));
        worker.Start();
        worker.Join();

        var lines = ((RecordingConsole)console).Lines;
        Assert.Equal([(LogKind.Exception, failure.ToString()), (LogKind.Warning, "development careful")], lines);
        _test.Run();
        Assert.Equal((LogKind.Log, "development from afar"), lines[^1]);
    }

    private static TextAsset Config(string name, string target, string level) => new(name, Encoding.UTF8.GetBytes(
        $$"""
        <nlog>
          <targets><target name="out" type="{{target}}" layout="{{name}} ${message}" /></targets>
          <rules><logger name="*" minlevel="{{level}}" writeTo="out" /></rules>
        </nlog>
        """));

    private void Author(string field, object value) => typeof(LogLibraryConfiguration)
        .GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(_configuration, value);

    public class RecordingConsole : DispatchProxy
    {
        public List<(LogKind Kind, string Text)> Lines { get; } = [];

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            if (targetMethod?.Name == nameof(IDevConsole.LogMessage)) Lines.Add(((LogKind)args![0]!, (string)args[1]!));
            return null;
        }
    }
}
