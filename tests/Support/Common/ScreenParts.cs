using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Testing;

/// <summary>Helpers for building a UI in tests.</summary>
public static class ScreenParts
{
    /// <summary>A root canvas of 1600 x 900 pixels whose units are pixels.</summary>
    public static SceneObject Screen(this SceneAssembly scene, string name = "Screen", string layer = "UiLayer_0")
    {
        var root = scene.Create(name, null, new RectTransform());
        var canvas = scene.Add<Canvas>(root);
        canvas.ReferenceSize = new Vector2(1600, 900);
        canvas.RenderKind = CanvasKind.Camera;
        canvas.SortingLayer = layer;
        scene.Add<GraphicRaycaster>(root);
        return root;
    }

    /// <summary>A rectangle with an image, positioned relative to the parent's centre.</summary>
    public static SceneObject Box(this SceneAssembly scene, SceneObject parent, string name, float x, float y, float width, float height)
    {
        var box = scene.Create(name, parent, new RectTransform());
        var rect = (RectTransform)box.Transform;
        rect.SizeDelta = new Vector2(width, height);
        rect.AnchoredPosition = new Vector2(x, y);
        scene.Add<Image>(box);
        return box;
    }

    public static RectTransform Rect(this SceneObject box) => (RectTransform)box.Transform;
}
