/*
 * Switches between areas, so that at most one area context is active beside the application
 * context. Bootstrap first calls InitializeApplicationContext, after which derived classes load
 * areas through LoadArea. Loading and reloading both dispose the active context before Activate
 * creates and initializes the next one. Dispose ends the area first and the application context
 * last.
 */
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

namespace Korvex.Quendel.BootstrapSystem.Runtime;

/// <summary>Owns the active area's context and the application context; only a soft reset replaces the latter.</summary>
public abstract class GameAreaManager : IDisposable
{
    /// <summary>
    /// Lets a reload that is still waiting notice that the manager was disposed in the meantime.
    /// </summary>
    private bool _isDisposed;

    protected GameAreaManager(ILogger logger) => Logger = logger;

    protected ILogger Logger { get; }

    protected IGameAreaContext? ActiveAreaContext { get; set; }

    protected IGameAreaContext? ApplicationContext { get; set; }

    public async Task InitializeApplicationContext<TGameArea>(TGameArea gameArea)
        where TGameArea : struct, Enum
    {
        ApplicationContext = CreateApplicationContext(gameArea);
        // The property is already set at this point, so Dispose can reach the context while it is
        // still loading.
        await ApplicationContext.Initialize();
    }

    /// <summary>Disposes the active area, waits briefly and loads the same area again.</summary>
    public async Task ReloadCurrentArea<TContext>(Func<TContext> createContext)
        where TContext : class, IGameAreaContext
    {
        // Also false when no area is active, so a reload then only logs the warning.
        if (!IsActive<TContext>())
        {
            Logger.Warn("Didn't reload area because you passed in a different area context type.");
            return;
        }

        DisposeActiveArea();
        await Task.Delay(TimeSpan.FromMilliseconds(1), Time.Provider);

        // A soft reset or another area may have started during the wait.
        if (!_isDisposed && ActiveAreaContext is null) await Activate(createContext);
    }

    public void Dispose()
    {
        _isDisposed = true;
        DisposeActiveArea();
        DisposeContext(ApplicationContext);
        GC.SuppressFinalize(this);
    }

    /// <summary>Creates the application context without initializing it.</summary>
    protected abstract IGameAreaContext CreateApplicationContext<TGameArea>(TGameArea gameArea)
        where TGameArea : struct, Enum;

    protected async Task LoadArea<TContext>(Func<TContext> createContext)
        where TContext : class, IGameAreaContext
    {
        if (IsActive<TContext>())
        {
            Logger.Warn("Didn't load area because it's already loaded.");
            return;
        }

        DisposeActiveArea();
        await Activate(createContext);
    }

    /// <summary>
    /// Compares the exact runtime type: a context derived from TContext doesn't match. It is
    /// already true while that area is still loading.
    /// </summary>
    protected bool IsActive<TContext>() => ActiveAreaContext?.GetType() == typeof(TContext);

    private async Task Activate<TContext>(Func<TContext> createContext)
        where TContext : class, IGameAreaContext
    {
        // Set before the await, so that a switch or a soft reset during loading disposes this
        // context.
        ActiveAreaContext = createContext();
        await ActiveAreaContext.Initialize();
    }

    private void DisposeActiveArea()
    {
        var context = ActiveAreaContext;
        // Cleared before the disposal, so code that runs during it sees no active area and can't
        // dispose the same context again.
        ActiveAreaContext = null;
        DisposeContext(context);
    }

    private void DisposeContext(IGameAreaContext? context)
    {
        try
        {
            context?.Dispose();
        }
        catch (Exception exception)
        {
            // Logged and not rethrown, so a failing area prevents neither the next area nor the
            // disposal of the application context. The context can't be null here, since a null
            // one skips the call.
            Logger.Error(exception, "Disposing {0} failed", context!.GetType().FullName);
        }
    }
}
