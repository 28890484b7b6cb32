using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core;

/// <summary>Calls a function a number of times and hands each result over. Without a receiver it calls nothing.</summary>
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
