using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Runs a fragment shader over a whole target, or over its scissor rectangle.</summary>
internal sealed class FullscreenPass
{
    /// <summary>The triangles of a box with the corners of <see cref="Bounds.Corner"/>, all wound alike.</summary>
    private static readonly ushort[] _boxSides =
    [
        0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5,
        0, 1, 5, 0, 5, 4, 2, 6, 7, 2, 7, 3,
        0, 2, 3, 0, 3, 1, 4, 5, 7, 4, 7, 6,
    ];

    private readonly VertexStream<Vector3> _triangle = new(3);
    private readonly VertexStream<Vector3> _box = new(3);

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
        SetState(blending, writesDepth);
        _triangle.Draw(0, 3);
    }

    /// <summary>Draws with the bound program where a box covers the bound target, or everywhere if the box reaches behind the camera.</summary>
    public void Draw(in Bounds box, in Matrix4x4 toClip)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < corners.Length; i++)
        {
            var clip = Vector4.Transform(box.Corner(i), toClip);
            if (!(clip.W > 1e-3f))
            {
                Draw();
                return;
            }

            corners[i] = new Vector3(clip.X, clip.Y, 0) / clip.W;
        }

        // The sides that face the camera cover each pixel once.
        Span<ushort> indices = stackalloc ushort[_boxSides.Length];
        var count = 0;
        for (var i = 0; i < _boxSides.Length; i += 3)
        {
            var (a, b, c) = (corners[_boxSides[i]], corners[_boxSides[i + 1]], corners[_boxSides[i + 2]]);
            if (Vector3.Cross(b - a, c - a).Z <= 0) continue;
            for (var corner = 0; corner < 3; corner++) indices[count++] = _boxSides[i + corner];
        }

        SetState(Blending.None, writesDepth: false);
        _box.Upload(corners, indices);
        _box.Draw(0, count);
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

    private static void SetState(Blending blending, bool writesDepth)
    {
        Gl.SetDepth(tests: writesDepth, writes: writesDepth);
        Gl.SetBlending(blending);
        Gl.SetCulling(false);
    }
}
