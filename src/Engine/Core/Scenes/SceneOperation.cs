namespace Korvex.Engine;

/// <summary>A pending scene load or unload. Awaiting code resumes inside the completion event.</summary>
public sealed class SceneOperation : Operation
{
    /// <summary>The scene being loaded or unloaded.</summary>
    public Scene? Scene { get; internal set; }

    internal void Succeed() => Complete();

    internal void Fail(string reason) => Complete(new InvalidOperationException(reason));
}
