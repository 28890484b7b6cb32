using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Tests.Ui;

/// <summary>A host with one canvas; at 1920 x 1080, one canvas unit is one pixel.</summary>
public sealed class UiScene : IDisposable
{
    private readonly TestHost _host;

    public UiScene(Vector2? window = null)
    {
        _host = new TestHost(change: s =>
        {
            s.Device.ScreenSize = window ?? new Vector2(1920, 1080);
            return s;
        });
        Root = new SceneObject("Canvas", new RectTransform());
        Canvas = Root.AddComponent<Canvas>();
    }

    public SceneObject Root { get; }

    public Canvas Canvas { get; }

    public TestHost.RecordingLog Log => _host.Log;

    /// <summary>Adds an element centred on the canvas or on a parent.</summary>
    public T Add<T>(float width, float height, SceneObject? parent = null, Vector2 at = default) where T : Component
    {
        var rect = new RectTransform { SizeDelta = new Vector2(width, height), AnchoredPosition = at };
        var made = new SceneObject(typeof(T).Name, rect);
        made.SetParent(parent ?? Root, keepWorldPlacement: false);
        return made.AddComponent<T>();
    }

    public void Run(int frames = 1) => _host.Run(frames);

    public void Dispose() => _host.Dispose();
}
