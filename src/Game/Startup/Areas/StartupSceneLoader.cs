using Korvex.Engine.Assets;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The only component in the program's first scene. Loads the start-up scene on every boot.</summary>
public sealed class StartupSceneLoader : Component
{
    [Authored] private string _startupScene = "";

    /// <summary>When this boot began; start-up durations are measured from here.</summary>
    public static DateTime StartupSceneLoadedTime { get; private set; }

    /// <summary>How long this boot has waited for the player to read legal documents. Reported loading times exclude it.</summary>
    public static TimeSpan ReadingTime { get; internal set; }

    protected override void OnCreated()
    {
        StartupSceneLoadedTime = Time.UtcNow;
        ReadingTime = TimeSpan.Zero;
        Environment.ReloadBalancingVersion();
    }

    protected override void OnStarted()
    {
        App.Assets.Priority = LoadingPriority.High;
        Scenes.Load(_startupScene, SceneMode.Single);
    }
}
