using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// A drawing pass of one's own into a picture, such as pressing meshes into the ground's heights. Filled once or every
/// time, then handed to <see cref="Execute"/>.
/// </summary>
public sealed class DrawCommands
{
    private readonly List<DrawCommand> _commands = [];

    /// <summary>In order.</summary>
    public IReadOnlyList<DrawCommand> Commands => _commands;

    public void Clear() => _commands.Clear();

    /// <summary>What follows is drawn into this picture, with a view of one's own. Depth runs from -1 to 1.</summary>
    public void Begin(RenderTexture target, in Matrix4x4 viewProjection) =>
        _commands.Add(new DrawCommand(DrawCommandKind.Begin, target) { Matrix = viewProjection });

    /// <summary>Wipes the picture and its depth.</summary>
    public void Wipe(Color color) => _commands.Add(new DrawCommand(DrawCommandKind.Wipe) { Color = color });

    /// <summary>Fills a picture from another one, through a material that reads it as "_MainTex" if one is given.</summary>
    /// <param name="source">Is stretched to what it fills.</param>
    /// <param name="target">The picture.</param>
    /// <param name="through">Null copies the colours.</param>
    /// <param name="field">The pixels to fill, from the bottom left; null is all of them.</param>
    public void Copy(Texture source, RenderTexture target, Material? through = null, Rect? field = null) =>
        _commands.Add(new DrawCommand(DrawCommandKind.Copy, target) { Source = source, Material = through, Field = field });

    /// <summary>Draws the part once for each placement, all in one call.</summary>
    public void Draw(Mesh mesh, int part, Material material, params ReadOnlySpan<Matrix4x4> placements) =>
        _commands.Add(new DrawCommand(DrawCommandKind.Draw) { Mesh = mesh, Part = part, Material = material, Placements = placements.ToArray() });

    /// <summary>Draws everything now.</summary>
    public void Execute() => EngineHost.Current.Graphics.Execute(this);
}

/// <summary>What a command does.</summary>
public enum DrawCommandKind
{
    Begin,
    Wipe,
    Copy,
    Draw,
}

/// <summary>One step of a pass; which values count depends on its kind.</summary>
public sealed record DrawCommand(DrawCommandKind Kind, RenderTexture? Target = null)
{
    public Matrix4x4 Matrix { get; init; }

    public Matrix4x4[] Placements { get; init; } = [];

    public Rect? Field { get; init; }

    public Color Color { get; init; }

    public Texture? Source { get; init; }

    public Mesh? Mesh { get; init; }

    public int Part { get; init; }

    public Material? Material { get; init; }
}
