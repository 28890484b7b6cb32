using Korvex.Engine;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.BootstrapSystem.Runtime;

/// <summary>Entry point in the start-up scene: runs the bootstrap when created and restarts everything on a soft reset.</summary>
public abstract class BootstrapRunner<TGameArea, TBootstrap>
    : ComponentSingletonTemplate<BootstrapRunner<TGameArea, TBootstrap>>, IBootstrapRunner
    where TGameArea : struct, Enum
    where TBootstrap : Bootstrap<TGameArea>, new()
{
    private static readonly TimeSpan _resetPause = TimeSpan.FromSeconds(0.5);

    private TBootstrap? _bootstrap;
    private string _startScene = "";
    private bool _isResetting;

    /// <inheritdoc/>
    public event Action? ShuttingDown;

    /// <inheritdoc/>
    public Func<Task<bool>>? CanReset { get; set; }

    protected abstract TGameArea StartGameArea { get; }

    /// <inheritdoc/>
    public async Task SoftReset()
    {
        if (_bootstrap is null || _isResetting) return;

        _isResetting = true;
        try
        {
            if (CanReset is { } canReset && !await canReset()) return;
            await _bootstrap.SoftReset(RaiseShuttingDown);
            _bootstrap = null;
            await Task.Delay(_resetPause, Time.Provider);

            // The first scene loads the start-up scene, which holds the next run's dependencies.
            while (Scenes.ByName(_startScene) is null) await Task.Delay(TimeSpan.FromMilliseconds(1), Time.Provider);
        }
        finally
        {
            _isResetting = false;
        }

        await StartBootstrap();
    }

    protected override void OnCreated()
    {
        _startScene = Owner.Scene!.Name;
        base.OnCreated();
    }

    protected override void SingletonAwake() => TaskRunner.Start(StartBootstrap(), onException: exception =>
    {
        EngineLog.Error("An exception happened when trying to bootstrap the application.");
        EngineLog.Exception(exception);
    });

    protected override void OnQuitting() => RaiseShuttingDown();

    /// <summary>A listener that throws must not block the other listeners or the reset.</summary>
    private void RaiseShuttingDown() => Listeners.Call(ShuttingDown);

    private async Task StartBootstrap()
    {
        if (_bootstrap is not null) return;
        _bootstrap = new TBootstrap();
        await _bootstrap.Run(StartGameArea, _startScene);
    }
}
