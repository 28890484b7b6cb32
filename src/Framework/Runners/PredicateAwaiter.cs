using System.Runtime.CompilerServices;

namespace Korvex.Quendel.Core;

/// <summary>
/// Tests a condition at once and then once per frame; the waiting code resumes inside the update provider's pass.
/// </summary>
public sealed class PredicateAwaiter : INotifyCompletion, IUpdateable
{
    private readonly Func<bool> _predicate;

    // Kept, because a soft reset empties the container while code still waits.
    private readonly IUpdateProvider? _updateProvider;
    private Action? _continuation;

    public PredicateAwaiter(Func<bool> predicate)
    {
        _predicate = predicate;
        IsCompleted = predicate();
        if (IsCompleted) return;
        _updateProvider = QuendelContainer.Get<IUpdateProvider>();
        _updateProvider.Register(this);
    }

    public bool IsCompleted { get; private set; }

    public void OnCompleted(Action continuation) => _continuation = continuation;

    public void Update()
    {
        if (IsCompleted || !_predicate()) return;
        IsCompleted = true;
        _updateProvider!.Deregister(this);
        _continuation?.Invoke();
    }

    public void GetResult()
    {
    }
}
