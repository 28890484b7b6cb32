namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Something drawn over the cameras' pictures, such as the interface's canvases.</summary>
public interface IDrawsOnWindow
{
    void Draw(Painter painter);
}
