using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Emits and simulates particles, such as smoke, leaves and confetti. They move in world space, independently of the emitter. A
/// <see cref="ParticleRenderer"/> on the same object draws them. On a canvas, lengths are in canvas pixels.
/// </summary>
public sealed class ParticleSystem : Component
{
    [Authored] private bool _playsOnEnable = true;
    [Authored] private bool _loops = true;

    /// <summary>How many seconds it emits, unless it loops.</summary>
    [Authored] private float _duration = 1;

    /// <summary>Particles per second.</summary>
    [Authored] private float _rate = 10;

    /// <summary>The number of particles emitted at once on each start.</summary>
    [Authored] private int _burst;

    /// <summary>Minimum and maximum, like all the pairs below.</summary>
    [Authored] private Vector2 _lifetime = new(1, 2);

    [Authored] private Vector2 _speed = new(1, 2);
    [Authored] private Vector2 _size = new(0.3f, 0.5f);

    /// <summary>Degrees per second.</summary>
    [Authored] private Vector2 _spin;

    /// <summary>Particles spawn within this radius of the object and move within the spread angle of its up axis.</summary>
    [Authored] private float _radius;

    [Authored] private float _spread = 20;
    [Authored] private float _gravity;

    /// <summary>The fraction of velocity lost per second.</summary>
    [Authored] private float _drag;

    /// <summary>Each particle picks one at random.</summary>
    [Authored] private List<Color> _colors = [Color.White];

    /// <summary>Multipliers over a particle's lifetime.</summary>
    [Authored] private Curve _sizeOverLife = Curve.Line(0, 1, 1, 1);

    [Authored] private Curve _alphaOverLife = Curve.Fall();
    [Authored] private int _maxParticles = 500;

    private readonly Random _random = new(1);
    private Particle[] _particles = [];
    private float _time;
    private float _emitAccumulator;
    private bool _isEmitting;

    public int Count { get; private set; }

    /// <summary>True while it is emitting or has live particles, unless paused.</summary>
    public bool IsPlaying => !IsPaused && (_isEmitting || Count > 0);

    public bool IsPaused { get; private set; }

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, Count);

    /// <summary>Starts emitting, or resumes after a pause.</summary>
    public void Play()
    {
        if (IsPaused)
        {
            IsPaused = false;
            return;
        }

        if (_isEmitting) return;
        (_isEmitting, _time, _emitAccumulator) = (true, 0, 0);
        for (var i = 0; i < _burst; i++) Emit();
    }

    public void Pause() => IsPaused = true;

    /// <summary>Stops emitting; live particles finish their lifetime.</summary>
    public void Stop() => (_isEmitting, IsPaused) = (false, false);

    /// <summary>Removes all live particles.</summary>
    public void Clear() => Count = 0;

    protected override void OnEnabled()
    {
        if (_playsOnEnable) Play();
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
        Simulate(seconds);
        if (!_isEmitting) return;
        _time += seconds;
        for (_emitAccumulator += _rate * seconds; _emitAccumulator >= 1; _emitAccumulator--) Emit();
        if (!_loops && _time >= _duration) _isEmitting = false;
    }

    private void Simulate(float seconds)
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
            particle.Rotation += particle.Spin * seconds;
            var fraction = particle.Age / particle.Life;
            particle.Size = particle.FullSize * _sizeOverLife.Evaluate(fraction);
            particle.Alpha = _alphaOverLife.Evaluate(fraction);
        }
    }

    private void Emit()
    {
        if (Count >= _maxParticles) return;
        if (Count == _particles.Length) Array.Resize(ref _particles, Math.Min(_maxParticles, Math.Max(16, Count * 2)));
        var (around, tilt) = (_random.NextSingle() * MathF.Tau, float.DegreesToRadians(_spread) * MathF.Sqrt(_random.NextSingle()));
        var direction = new Vector3(MathF.Cos(around) * MathF.Sin(tilt), MathF.Cos(tilt), MathF.Sin(around) * MathF.Sin(tilt));
        var offset = new Vector3(MathF.Cos(around), 0, MathF.Sin(around)) * (_radius * MathF.Sqrt(_random.NextSingle()));
        var size = RandomRange(_size);
        _particles[Count++] = new Particle
        {
            Position = Transform.Position + Transform.Direction(offset),
            Velocity = Transform.Direction(direction) * RandomRange(_speed),
            Life = MathF.Max(0.01f, RandomRange(_lifetime)),
            FullSize = size,
            Size = size * _sizeOverLife.Evaluate(0),
            Alpha = _alphaOverLife.Evaluate(0),
            Rotation = _spin == Vector2.Zero ? 0 : _random.NextSingle() * 360,
            Spin = RandomRange(_spin),
            Color = _colors.Count == 0 ? Color.White : _colors[_random.Next(_colors.Count)],
        };
    }

    private float RandomRange(Vector2 range) => float.Lerp(range.X, range.Y, _random.NextSingle());

    internal struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public float Age;
        public float Life;
        public float FullSize;
        public float Size;
        public float Alpha;
        public float Rotation;
        public float Spin;
        public Color Color;
    }
}
