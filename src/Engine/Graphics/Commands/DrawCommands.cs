using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// A command buffer for a custom render pass, such as drawing meshes into the terrain's height map. Record it once or every time,
/// then call <see cref="Execute"/>.
/// </summary>
public sealed class DrawCommands
{
    private readonly List<DrawCommand> _commands = [];

    /// <summary>The recorded commands, in order.</summary>
    public IReadOnlyList<DrawCommand> Commands => _commands;

    /// <summary>Sets the render target and view-projection matrix for the following commands. Depth ranges from -1 to 1.</summary>
    public void Begin(RenderTexture target, in Matrix4x4 viewProjection) =>
        _commands.Add(new DrawCommand(DrawCommandKind.Begin, target) { Matrix = viewProjection });

    /// <summary>Clears the target's colour and depth.</summary>
    public void Clear(Color color) => _commands.Add(new DrawCommand(DrawCommandKind.Clear) { Color = color });

    /// <summary>Blits a texture to a render target, optionally through a material that reads it as "_MainTex".</summary>
    /// <param name="source">Stretched to the destination rectangle.</param>
    /// <param name="target">The render target.</param>
    /// <param name="material">Null for a plain copy.</param>
    /// <param name="viewport">The destination rectangle in pixels, origin bottom-left; null for the whole target.</param>
    public void Copy(Texture source, RenderTexture target, Material? material = null, Rect? viewport = null) =>
        _commands.Add(new DrawCommand(DrawCommandKind.Copy, target) { Source = source, Material = material, Viewport = viewport });

    /// <summary>Draws a submesh once per placement, in one instanced call.</summary>
    public void Draw(Mesh mesh, int part, Material material, params ReadOnlySpan<Matrix4x4> placements) =>
        _commands.Add(new DrawCommand(DrawCommandKind.Draw) { Mesh = mesh, Part = part, Material = material, Placements = placements.ToArray() });

    /// <summary>Executes the commands immediately.</summary>
    public void Execute() => EngineHost.Current.Graphics.Execute(this);
}

/// <summary>The type of a draw command.</summary>
public enum DrawCommandKind
{
    Begin,
    Clear,
    Copy,
    Draw,
}

/// <summary>One recorded command; its kind determines which properties apply.</summary>
public sealed record DrawCommand(DrawCommandKind Kind, RenderTexture? Target = null)
{
    public Matrix4x4 Matrix { get; init; }

    public Matrix4x4[] Placements { get; init; } = [];

    public Rect? Viewport { get; init; }

    public Color Color { get; init; }

    public Texture? Source { get; init; }

    public Mesh? Mesh { get; init; }

    public int Part { get; init; }

    public Material? Material { get; init; }
}
