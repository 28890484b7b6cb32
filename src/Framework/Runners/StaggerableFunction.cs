using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core;

/// <summary>
/// Calls a function repeatedly and passes each result to a callback. Without a callback it does nothing. Not used by the game.
/// </summary>
public sealed class StaggerableFunction<TReturnType> : RepeatableStaggerableAction
{
    private readonly Func<TReturnType> _function;
    private readonly Action<TReturnType>? _callback;

    public StaggerableFunction(Func<TReturnType> function, Action<TReturnType>? callback, int count)
        : base(count)
    {
        _function = function;
        _callback = callback;
    }

    public override void Execute()
    {
        try
        {
            _callback?.Invoke(_function());
        }
        catch (Exception exception)
        {
            QuendelLogger.Instance.Error(exception, "Exception in callback for staggered function");
        }

        RemainingCount--;
    }
}
