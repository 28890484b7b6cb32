using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Hands a material's values to its program. A renderer's own beat the material's, and those the global ones.</summary>
internal static class MaterialValues
{
    public static void Set(Painter painter, GpuProgram program, Material material, PropertyBlock? block)
    {
        var globals = ShaderGlobals.Values;
        var properties = material.Shader.Properties;
        for (var i = 0; i < properties.Count; i++)
        {
            var property = properties[i];
            if (!program.Has(property.Id)) continue;
            if ((block is null || !block.TryGet(property.Id, out var value)) && !material.Values.TryGet(property.Id, out value) &&
                !globals.TryGet(property.Id, out value)) value = property.Default;
            switch (property.Default.Kind)
            {
                case ShaderValueKind.Float: program.Set(property.Id, value.Vector.X); break;
                case ShaderValueKind.Int: program.Set(property.Id, (int)value.Vector.X); break;
                case ShaderValueKind.Matrix: program.Set(property.Id, value.Matrix); break;
                case ShaderValueKind.Texture: program.SetTexture(property.Id, painter.Upload(value.Texture)); break;
                default: program.Set(property.Id, value.Vector); break;
            }
        }
    }
}
