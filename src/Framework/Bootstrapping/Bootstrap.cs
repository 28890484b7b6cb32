using Korvex.Engine;

namespace Korvex.Quendel.BootstrapSystem.Runtime;

/// <summary>Runs the boot sequence: the application context first, then the first area.</summary>
public abstract class Bootstrap<TGameArea>
    where TGameArea : struct, Enum
{
    private bool _hasRun;

    /// <summary>Created by <see cref="Run"/>; disposed after a soft reset.</summary>
    public GameAreaManager? GameAreaManager { get; private set; }

    public async Task Run(TGameArea gameArea, string sceneName)
    {
        if (_hasRun) return;
        _hasRun = true;

        try
        {
            GameAreaManager = CreateGameAreaManager();
            await GameAreaManager.InitializeApplicationContext(gameArea);
            if (_hasRun) await LoadGameArea(gameArea, sceneName);
        }
        catch (OperationCanceledException) when (!_hasRun)
        {
            // A soft reset happened while the contexts were loading; the next bootstrap starts over.
        }
        catch (Exception exception) when (_hasRun)
        {
            OnStartFailed(exception);
            throw;
        }
    }

    /// <summary>Tears everything down and replaces all scenes with the program's first scene.</summary>
    /// <param name="onShuttingDown">Called just before the teardown, which waits for the end of the frame.</param>
    public async Task SoftReset(Action? onShuttingDown = null)
    {
        await Scenes.UnloadAll(() =>
        {
            onShuttingDown?.Invoke();
            _hasRun = false;
            GameAreaManager?.Dispose();
        });
        if (Scenes.Load(0, SceneMode.Single) is { } loading) await loading;
    }

    protected abstract GameAreaManager CreateGameAreaManager();

    /// <summary>Override to report that the application or its first area could not be loaded.</summary>
    protected virtual void OnStartFailed(Exception exception)
    {
    }

    /// <summary>Loads the first area.</summary>
    protected abstract Task LoadGameArea(TGameArea gameArea, string sceneName);
}
