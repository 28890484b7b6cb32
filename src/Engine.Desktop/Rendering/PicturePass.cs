using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Draws over whole pictures, one after the other.</summary>
internal sealed class PicturePass
{
    private readonly VertexStream<Vector3> _triangle = new(3);

    public static GpuProgram Use(string shader)
    {
        var program = ProgramSet.For(StandardShaders.Get(shader), ShaderPass.Own);
        program.Use();
        return program;
    }

    /// <summary>Covers the current picture with the program that is switched on.</summary>
    public void Draw()
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        _triangle.Upload([new Vector3(-1, -1, 0), new Vector3(3, -1, 0), new Vector3(-1, 3, 0)], [0, 1, 2]);
        _triangle.Draw(0, 3);
    }

    /// <summary>Blurs in both directions; the second picture is needed on the way.</summary>
    public void Blur(string shader, GpuTarget from, GpuTarget between, GpuTarget to, Vector2 step, Action<GpuProgram>? prepare = null)
    {
        var program = Use(shader);
        prepare?.Invoke(program);
        between.Begin();
        program.SetTexture(Names.Picture, from.Color);
        program.Set(Names.BlurStep, step with { Y = 0 });
        Draw();
        to.Begin();
        program.SetTexture(Names.Picture, between.Color);
        program.Set(Names.BlurStep, step with { X = 0 });
        Draw();
    }
}
