using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Widgets;

/// <summary>A canvas of 1600 x 900 pixels with one authored child, which starts inactive so that a test can prepare for it.</summary>
internal sealed class WidgetStage : IDisposable
{
    private readonly ContentFolder _content;

    /// <param name="widget">The fields of an object in YAML flow style, without braces.</param>
    /// <param name="files">More content.</param>
    public WidgetStage(string widget, params ReadOnlySpan<(string Path, string Text)> files)
    {
        _content = new ContentFolder([("project.yaml", "scenes: [Stage]"), .. files, ("Stage.scene", $$"""
            objects:
            - name: Screen
              rect: fill
              components: [{ type: Canvas, _referenceSize: [1600, 900] }, GraphicRaycaster]
              children: [{ name: Widget, active: false, {{widget.ReplaceLineEndings(" ")}} }]
            """)]);
        Host = _content.Open();
        Assert.Empty(_content.Messages);
        QuendelContainer.Bind<ILogger>(Log);
    }

    public TestHost Host { get; }

    public RecordingLogger Log { get; } = new();

    public static Vector2[] Points(Graphic graphic) =>
        [.. graphic.Mesh.Vertices.ToArray().Select(static vertex => Vector2.Round(vertex.Position.AsVector2() * 100) / 100)];

    public T Show<T>()
        where T : class
    {
        var widget = Find.All<Canvas>()[0].Owner.Children[0];
        widget.SetActive(true);
        Host.Run(2);
        return widget.GetComponentsInChildren<T>()[0];
    }

    public void Dispose()
    {
        Host.Dispose();
        _content.Dispose();
    }
}
