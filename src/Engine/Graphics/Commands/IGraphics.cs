namespace Korvex.Engine.Graphics;

/// <summary>What can be asked of the graphics card at once instead of at the frame's end. Without a window nothing is drawn.</summary>
public interface IGraphics
{
    /// <summary>Draws what a camera sees into its picture.</summary>
    void Render(CameraView view);

    void Execute(DrawCommands commands);

    /// <summary>8 bits each of red, green, blue and alpha, first row at the bottom.</summary>
    byte[] ReadPixels(RenderTexture picture);
}

/// <summary>Stands in without a window: every picture is empty.</summary>
public sealed class NoGraphics : IGraphics
{
    public void Render(CameraView view)
    {
    }

    public void Execute(DrawCommands commands)
    {
    }

    public byte[] ReadPixels(RenderTexture picture) => new byte[picture.Width * picture.Height * 4];
}
