namespace Korvex.Engine.Graphics;

/// <summary>Global shader values, such as the terrain height map. Material and renderer values override them.</summary>
public static class ShaderGlobals
{
    private static readonly HostValue<ShaderValues> _values = new(static () => new ShaderValues());

    public static ShaderValues Values => _values.Value;
}
