using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Throws small pictures into the air: smoke, leaves, confetti. They fly in the world, wherever their object goes next.
/// A <see cref="ParticleRenderer"/> on the same object shows them. On a canvas lengths are pixels of the canvas.
/// </summary>
public sealed class ParticleSystem : Component
{
    [Authored] private bool _playsAtOnce = true;
    [Authored] private bool _loops = true;

    /// <summary>Seconds for which it throws when it does not loop.</summary>
    [Authored] private float _duration = 1;

    /// <summary>Particles a second.</summary>
    [Authored] private float _rate = 10;

    /// <summary>Thrown together each time it starts.</summary>
    [Authored] private int _burst;

    /// <summary>Least and most; so are all pairs below.</summary>
    [Authored] private Vector2 _life = new(1, 2);

    [Authored] private Vector2 _speed = new(1, 2);
    [Authored] private Vector2 _size = new(0.3f, 0.5f);

    /// <summary>Degrees a second.</summary>
    [Authored] private Vector2 _spin;

    /// <summary>They start within this distance of the object, and fly within this angle of its upward direction.</summary>
    [Authored] private float _radius;

    [Authored] private float _spread = 20;
    [Authored] private float _gravity;

    /// <summary>Share of the speed that is lost in a second.</summary>
    [Authored] private float _drag;

    /// <summary>Each particle takes one of these.</summary>
    [Authored] private List<Color> _colors = [Color.White];

    /// <summary>Factors over the life of a particle.</summary>
    [Authored] private Curve _sizeOverLife = Curve.Line(0, 1, 1, 1);

    [Authored] private Curve _alphaOverLife = Curve.Fall();
    [Authored] private int _most = 500;

    private readonly Random _random = new(1);
    private Particle[] _particles = [];
    private float _time;
    private float _due;
    private bool _isThrowing;

    public int Count { get; private set; }

    /// <summary>Throws, or still has particles in the air, and is not paused.</summary>
    public bool IsPlaying => !IsPaused && (_isThrowing || Count > 0);

    public bool IsPaused { get; private set; }

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, Count);

    /// <summary>Begins anew, or goes on after a pause.</summary>
    public void Play()
    {
        if (IsPaused)
        {
            IsPaused = false;
            return;
        }

        if (_isThrowing) return;
        (_isThrowing, _time, _due) = (true, 0, 0);
        for (var i = 0; i < _burst; i++) Throw();
    }

    public void Pause() => IsPaused = true;

    /// <summary>Throws no more; what is in the air finishes its life.</summary>
    public void Stop() => (_isThrowing, IsPaused) = (false, false);

    /// <summary>Removes what is in the air.</summary>
    public void Clear() => Count = 0;

    protected override void OnEnabled()
    {
        if (_playsAtOnce) Play();
    }

    protected override void OnDisabled()
    {
        Stop();
        Clear();
    }

    protected override void OnUpdate()
    {
        if (IsPaused) return;
        var seconds = Time.Delta;
        Move(seconds);
        if (!_isThrowing) return;
        _time += seconds;
        for (_due += _rate * seconds; _due >= 1; _due--) Throw();
        if (!_loops && _time >= _duration) _isThrowing = false;
    }

    private void Move(float seconds)
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = _particles[--Count];
                continue;
            }

            particle.Velocity = (particle.Velocity - Vector3.UnitY * (_gravity * seconds)) * MathF.Max(0, 1 - _drag * seconds);
            particle.Position += particle.Velocity * seconds;
            particle.Turn += particle.Spin * seconds;
            var share = particle.Age / particle.Life;
            particle.Size = particle.FullSize * _sizeOverLife.Evaluate(share);
            particle.Alpha = _alphaOverLife.Evaluate(share);
        }
    }

    private void Throw()
    {
        if (Count >= _most) return;
        if (Count == _particles.Length) Array.Resize(ref _particles, Math.Min(_most, Math.Max(16, Count * 2)));
        var (around, tilt) = (_random.NextSingle() * MathF.Tau, float.DegreesToRadians(_spread) * MathF.Sqrt(_random.NextSingle()));
        var direction = new Vector3(MathF.Cos(around) * MathF.Sin(tilt), MathF.Cos(tilt), MathF.Sin(around) * MathF.Sin(tilt));
        var aside = new Vector3(MathF.Cos(around), 0, MathF.Sin(around)) * (_radius * MathF.Sqrt(_random.NextSingle()));
        var size = Between(_size);
        _particles[Count++] = new Particle
        {
            Position = Transform.Position + Transform.Direction(aside),
            Velocity = Transform.Direction(direction) * Between(_speed),
            Life = MathF.Max(0.01f, Between(_life)),
            FullSize = size,
            Size = size * _sizeOverLife.Evaluate(0),
            Alpha = _alphaOverLife.Evaluate(0),
            Turn = _spin == Vector2.Zero ? 0 : _random.NextSingle() * 360,
            Spin = Between(_spin),
            Color = _colors.Count == 0 ? Color.White : _colors[_random.Next(_colors.Count)],
        };
    }

    private float Between(Vector2 range) => float.Lerp(range.X, range.Y, _random.NextSingle());

    internal struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public float Age;
        public float Life;
        public float FullSize;
        public float Size;
        public float Alpha;
        public float Turn;
        public float Spin;
        public Color Color;
    }
}
