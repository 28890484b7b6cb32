using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Runs a fragment shader over a whole target, or over its scissor rectangle.</summary>
internal sealed class FullscreenPass
{
    private readonly VertexStream<Vector3> _triangle = new(3);

    public FullscreenPass() => _triangle.Upload([new Vector3(-1, -1, 0), new Vector3(3, -1, 0), new Vector3(-1, 3, 0)], [0, 1, 2]);

    /// <summary>Binds a standard shader with its source texture.</summary>
    public static GpuProgram Use(string shader, uint source)
    {
        var program = ProgramSet.For(StandardShaders.Get(shader), ShaderPass.Own);
        program.Use();
        program.SetTexture(Uniforms.Source, source);
        return program;
    }

    /// <summary>Draws with the bound program into the bound target.</summary>
    public void Draw(Blending blending = Blending.None, bool writesDepth = false)
    {
        Gl.SetDepth(tests: writesDepth, writes: writesDepth);
        Gl.SetBlending(blending);
        Gl.SetCulling(false);
        _triangle.Draw(0, 3);
    }

    /// <summary>A separable Gaussian blur of a region; the step is a fifth of the standard deviation, in uv.</summary>
    public void Blur(GpuTarget from, GpuTarget between, GpuTarget to, Vector2 step, PixelRect region)
    {
        between.Begin(region.Inflate(BlurReach(step.Y, from.Height), from.Rect));
        Use("Blur", from.Color).Set(Uniforms.BlurStep, step with { Y = 0 });
        Draw();
        to.Begin(region);
        Use("Blur", between.Color).Set(Uniforms.BlurStep, step with { X = 0 });
        Draw();
    }

    /// <summary>The radius in pixels that <see cref="Blur"/> samples.</summary>
    public static int BlurReach(float step, int size) => (int)(12 * step * size) + 2;
}
