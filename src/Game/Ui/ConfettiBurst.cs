namespace Korvex.Vantor.Global.UI;

/// <summary>
/// Emits confetti from the pivot of its rectangle. All pieces are one mesh, and nothing is drawn between bursts.
/// </summary>
public sealed class ConfettiBurst : Graphic
{
    private const float FadeSeconds = 0.5f;
    private const float Drag = 3.2f;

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
            var along = new Vector2(cos, sin) * 13;
            var across = new Vector2(-sin, cos) * (2 + 4 * MathF.Abs(MathF.Cos(piece.Phase + 7 * _age)));
            var color = piece.Color.WithAlpha(alpha);
            var first = mesh.AddVertex(new Vector3(center - along - across, 0), color, Vector2.Zero);
            mesh.AddVertex(new Vector3(center - along + across, 0), color, Vector2.Zero);
            mesh.AddVertex(new Vector3(center + along + across, 0), color, Vector2.Zero);
            mesh.AddVertex(new Vector3(center + along - across, 0), color, Vector2.Zero);
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first, first + 2, first + 3);
        }
    }

    private readonly record struct Piece(Vector2 Velocity, float FallSpeed, float Spin, float Phase, Color Color);
}
