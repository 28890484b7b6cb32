namespace Korvex.Engine.Graphics;

/// <summary>
/// Per-renderer shader values that override those of the shared material. To change one value, get the renderer's block, modify
/// it and set it again.
/// </summary>
public sealed class PropertyBlock : ShaderValues;
