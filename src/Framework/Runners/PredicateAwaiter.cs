using System.Runtime.CompilerServices;

namespace Korvex.Quendel.Core;

/// <summary>
/// Tests a condition immediately and then once per frame; the awaiting code resumes inside the update provider's loop.
/// </summary>
public sealed class PredicateAwaiter : INotifyCompletion, IUpdateable
{
    private readonly Func<bool> _predicate;

    // Cached, because a soft reset clears the container while code may still be awaiting.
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
