using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

namespace Korvex.Quendel.BootstrapSystem.Runtime;

/// <summary>
/// Owns the application's context, alive until the next soft reset, and the context of the area the player is in.
/// </summary>
public abstract class GameAreaManager : IDisposable
{
    private bool _isDisposed;

    protected GameAreaManager(ILogger logger) => Logger = logger;

    protected ILogger Logger { get; }

    protected IGameAreaContext? ActiveAreaContext { get; set; }

    protected IGameAreaContext? ApplicationContext { get; set; }

    public async Task InitializeApplicationContext<TGameArea>(TGameArea gameArea)
        where TGameArea : struct, Enum
    {
        ApplicationContext = CreateApplicationContext(gameArea);
        await ApplicationContext.Initialize();
    }

    /// <summary>Takes the active area down, waits a moment and brings the same area up anew.</summary>
    public async Task ReloadCurrentArea<TContext>(Func<TContext> createContext)
        where TContext : class, IGameAreaContext
    {
        if (!IsActive<TContext>())
        {
            Logger.Warn("Didn't reload area because you passed in a different area context type.");
            return;
        }

        DisposeActiveArea();
        await Task.Delay(TimeSpan.FromMilliseconds(1), Time.Provider);

        // The moment is long enough for a soft reset or for another area.
        if (!_isDisposed && ActiveAreaContext is null) await Activate(createContext);
    }

    public void Dispose()
    {
        _isDisposed = true;
        DisposeActiveArea();
        DisposeContext(ApplicationContext);
        GC.SuppressFinalize(this);
    }

    /// <summary>A new context for the whole application, not yet initialized.</summary>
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

    protected bool IsActive<TContext>() => ActiveAreaContext?.GetType() == typeof(TContext);

    private async Task Activate<TContext>(Func<TContext> createContext)
        where TContext : class, IGameAreaContext
    {
        ActiveAreaContext = createContext();
        await ActiveAreaContext.Initialize();
    }

    private void DisposeActiveArea()
    {
        var context = ActiveAreaContext;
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
            Logger.Error(exception, "Disposing {0} failed", context!.GetType().FullName);
        }
    }
}
