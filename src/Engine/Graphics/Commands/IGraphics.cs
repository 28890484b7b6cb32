namespace Korvex.Engine.Graphics;

/// <summary>Immediate GPU operations, outside the frame's normal rendering. They do nothing when headless.</summary>
public interface IGraphics
{
    /// <summary>Whether shaders are being compiled in the background. Meanwhile, drawing the world may stall for seconds.</summary>
    bool IsCompiling => false;

    /// <summary>Whether a progressive texture still has no picture.</summary>
    bool IsDrawingFirstPicture => false;

    /// <summary>Renders a view into its camera's render texture.</summary>
    void Render(CameraView view);

    void Execute(DrawCommands commands);

    /// <summary>Returns RGBA8 pixels, bottom row first.</summary>
    byte[] ReadPixels(RenderTexture texture);
}

/// <summary>The headless implementation: it draws nothing and reads back zeros.</summary>
public sealed class NoGraphics : IGraphics
{
    public void Render(CameraView view)
    {
    }

    public void Execute(DrawCommands commands)
    {
    }

    public byte[] ReadPixels(RenderTexture texture) => new byte[texture.Width * texture.Height * 4];
}
