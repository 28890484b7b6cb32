namespace Korvex.Engine;

/// <summary>A scene's load or unload under way. Awaiting code resumes inside the completion event.</summary>
public sealed class SceneOperation : Operation
{
    /// <summary>The scene that this very operation loads or unloads.</summary>
    public Scene? Scene { get; internal set; }

    internal void Succeed() => Complete();

    internal void Fail(string reason) => Complete(new InvalidOperationException(reason));
}
