namespace Korvex.Engine.Graphics;

/// <summary>Values for all shaders at once, such as the ground's heights. A material's or renderer's own value beats them.</summary>
public static class ShaderGlobals
{
    private static readonly HostValue<ShaderValues> _values = new(static () => new ShaderValues());

    public static ShaderValues Values => _values.Value;
}
