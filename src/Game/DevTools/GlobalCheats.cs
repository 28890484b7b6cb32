using Korvex.Quendel.DevCon;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities.Constants;
using Environment = Korvex.Vantor.System.Environment;
using GameArea = Korvex.Quendel.DevCon.GameArea;

namespace Korvex.Vantor.Global.Cheats;

/// <summary>The console commands that belong to no single service.</summary>
public sealed partial class GlobalCheats : IDisposable
{
    private const int Uncapped = -1;
    private const int CappedFrameRate = 60;

    private static readonly ILogger _logger = LoggerProvider.Get<GlobalCheats>();

    private readonly ServiceLocator _services;

    public GlobalCheats(ServiceLocator serviceLocator)
    {
        _services = serviceLocator;
        GlobalServices.Require<IDevConsoleService>().RegisterObject(this);
    }

    [CheatCommand("SoftReset", "ReInitializes the game bootstrap", CheatCategories.BUILD, GameArea.Global)]
    public static void SoftReset() => VantorBootstrapRunner.Restart();

    [CheatCommand("ToggleFpsCap", "Will toggle FPS cap between 60 and uncapped", CheatCategories.PERFORMANCE, GameArea.Global)]
    public void ToggleFpsCap()
    {
        var device = Machine.Device;
        var wasUncapped = device.TargetFrameRate == Uncapped;
        _logger.Info(wasUncapped ? "Setting targetFrameRate to 60" : "Setting targetFrameRate to -1 (Uncapped)");
        device.TargetFrameRate = wasUncapped ? CappedFrameRate : Uncapped;
    }

    [CheatCommand("ShowBuildInformation", "Prints build information such as build version, environment, etc", CheatCategories.BUILD, GameArea.Global)]
    public string ShowBuildInformation()
    {
        var info = Environment.BuildInfo;
        var text = "Build info:\n" +
                   $"Build version: {info.BuildVersion}\n" +
                   $"Branch: {info.BranchName}\n" +
                   $"Environment: {Environment.TargetBackendEnvironment.Name}\n" +
                   $"Balancing version: {info.BalancingVersionName}\n" +
                   $"Loca version: {info.LocaVersion}\n";
        EngineLog.Info(text);
        return text;
    }

    public void Dispose()
    {
    }
}
