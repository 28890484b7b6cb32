namespace Korvex.Engine.Assets;

/// <summary>The status of an asset load.</summary>
public enum AssetStatus
{
    Running,
    Succeeded,
    Failed,
}

/// <summary>A pending or completed asset load. It is also the handle to the asset: release it exactly once.</summary>
public abstract class AssetOperation : Operation
{
    public AssetStatus Status { get; private set; }

    /// <summary>Why the load failed. Awaiting a failed load returns null instead of throwing.</summary>
    public string FailureReason { get; private set; } = "";

    internal bool IsReleased { get; set; }

    /// <summary>The assets that this handle keeps in memory.</summary>
    internal IReadOnlyList<Content.AssetEntry> Held { get; set; } = [];

    protected void Finish(string? failure)
    {
        Status = failure is null ? AssetStatus.Succeeded : AssetStatus.Failed;
        FailureReason = failure ?? "";
        Complete();
    }
}

/// <inheritdoc/>
public sealed class AssetOperation<T> : AssetOperation
{
    /// <summary>Null while it runs and after a failure.</summary>
    public T? Result { get; private set; }

    public new ResultAwaiter GetAwaiter() => new(this);

    internal void Succeed(T result)
    {
        Result = result;
        Finish(null);
    }

    internal void Fail(string reason) => Finish(reason);

    /// <summary>Lets code await the loaded asset itself.</summary>
    public readonly struct ResultAwaiter(AssetOperation<T> operation) : global::System.Runtime.CompilerServices.INotifyCompletion
    {
        public bool IsCompleted => operation.IsDone;

        public void OnCompleted(Action continuation) => operation.Completed += continuation;

        public T? GetResult() => operation.Result;
    }
}
