namespace Korvex.Vantor.Global.UI;

/// <summary>
/// Emits confetti from the pivot of its rectangle. All pieces are one mesh, and nothing is drawn between bursts.
/// </summary>
public sealed class ConfettiBurst : Graphic
{
    private const float FadeSeconds = 0.5f;
    private const float Drag = 3.2f;

    /// <summary>In canvas units: about a pixel, over which the edges fade out.</summary>
    private const float EdgeWidth = 1.4f;

    private readonly List<Piece> _pieces = [];

    [Authored] private int _count = 90;
    [Authored] private float _seconds = 2.6f;

    /// <summary>Canvas units per second.</summary>
    [Authored] private float _launchSpeed = 2400;

    [Authored] private List<Color> _colors = [];

    private float _age;

    public bool IsPlaying => _pieces.Count > 0;

    public void Play()
    {
        Stop();
        var random = Random.Shared;
        for (var i = 0; i < _count; i++)
        {
            var angle = (random.NextSingle() * 1.3f - 0.15f) * MathF.PI;
            _pieces.Add(new Piece(
                new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * _launchSpeed * (0.45f + 0.55f * random.NextSingle()),
                FallSpeed: 170 + 130 * random.NextSingle(),
                Spin: 14 * (random.NextSingle() - 0.5f),
                Phase: MathF.Tau * random.NextSingle(),
                _colors.Count > 0 ? _colors[i % _colors.Count] : Color));
        }
    }

    public void Stop()
    {
        _pieces.Clear();
        _age = 0;
        MarkVerticesDirty();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        _age += Time.Delta;
        if (_age >= _seconds) Stop();
        else MarkVerticesDirty();
    }

    protected override void OnDisabled()
    {
        Stop();
        base.OnDisabled();
    }

    protected override void BuildMesh(UiMesh mesh)
    {
        // With linear drag the launch velocity decays while the fall approaches its terminal speed.
        var coasted = (1 - MathF.Exp(-Drag * _age)) / Drag;
        var alpha = Math.Clamp((_seconds - _age) / FadeSeconds, 0, 1);
        foreach (var piece in _pieces)
        {
            var sway = 16 * MathF.Sin(piece.Phase + 4 * _age);
            var center = piece.Velocity * coasted + new Vector2(sway, -piece.FallSpeed * (_age - coasted));
            var (sin, cos) = MathF.SinCos(piece.Phase + piece.Spin * _age);
            var width = 2 + 4 * MathF.Abs(MathF.Cos(piece.Phase + 7 * _age));
            var inner = AddCorners(mesh, center, new Vector2(cos, sin), new Vector2(13, width), piece.Color.WithAlpha(alpha));
            var outer = AddCorners(mesh, center, new Vector2(cos, sin), new Vector2(13 + EdgeWidth, width + EdgeWidth), piece.Color.WithAlpha(0));
            mesh.AddTriangle(inner, inner + 1, inner + 2);
            mesh.AddTriangle(inner, inner + 2, inner + 3);
            for (var i = 0; i < 4; i++)
            {
                var next = (i + 1) % 4;
                mesh.AddTriangle(inner + i, outer + i, outer + next);
                mesh.AddTriangle(inner + i, outer + next, inner + next);
            }
        }
    }

    /// <summary>Returns the index of the first of four vertices.</summary>
    private static int AddCorners(UiMesh mesh, Vector2 center, Vector2 direction, Vector2 halfSize, Color color)
    {
        var along = direction * halfSize.X;
        var across = new Vector2(-direction.Y, direction.X) * halfSize.Y;
        var first = mesh.AddVertex(new Vector3(center - along - across, 0), color, Vector2.Zero);
        mesh.AddVertex(new Vector3(center - along + across, 0), color, Vector2.Zero);
        mesh.AddVertex(new Vector3(center + along + across, 0), color, Vector2.Zero);
        mesh.AddVertex(new Vector3(center + along - across, 0), color, Vector2.Zero);
        return first;
    }

    private readonly record struct Piece(Vector2 Velocity, float FallSpeed, float Spin, float Phase, Color Color);
}
