using System.Numerics;
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Motion;

/// <summary>A scene of authored objects, created but not yet started, whose clock steps by an exact binary fraction.</summary>
internal sealed class MotionStage : IDisposable
{
    public const float Frame = 1f / 64;

    private readonly ContentFolder _content;

    /// <param name="objects">A YAML list of objects. They become children of one root.</param>
    /// <param name="files">More content.</param>
    public MotionStage(string objects, params ReadOnlySpan<(string Path, string Text)> files)
    {
        _content = new ContentFolder([
            ("project.yaml", "scenes: [Stage]\nlayers: { Water: 4 }\ntags: [Eye]"),
            ("Stage.scene", "objects: [{ name: Empty }]"),
            ("Root.template", "children:\n" + objects),
            .. files]);
        Host = _content.Open();
        QuendelContainer.Bind<ILogger>(Log);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        var template = Host.Load<SceneObject>("Root");
        Assert.Empty(_content.Messages);
        Root = Templates.Instantiate(template!);
    }

    public TestHost Host { get; }

    public SceneObject Root { get; }

    public RecordingLogger Log { get; } = new();

    public SceneObject this[string path] => Root.FindChild(path) ?? throw new ArgumentException($"No object at {path}.");

    public static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"Expected {expected}, got {actual}.");

    public T First<T>()
        where T : class =>
        Root.GetComponentsInChildren<T>(includeInactive: true)[0];

    public void Run(float seconds) => Host.Run((int)MathF.Round(seconds / Frame), Frame);

    public void Dispose()
    {
        var errors = Host.Log.Errors.ToList();
        Host.Dispose();
        _content.Dispose();
        Assert.Empty(errors);
    }
}

/// <summary>Counts the authored calls that it receives.</summary>
public sealed class CallCounter : Component
{
    public int Calls { get; private set; }

    public void Count() => Calls++;
}
