/*
 * Checks particle systems and trails by the number of instances they put into the camera's
 * transparent list. The camera stands at z -20 and looks towards positive z, so effects near the
 * origin are in view. Counts depend on the host's time step, hence the ranges instead of exact
 * numbers.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class EffectTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly Camera _camera;

    public EffectTests()
    {
        _camera = new SceneObject("Camera").AddComponent<Camera>();
        _camera.Transform.Position = new Vector3(0, 0, -20);
    }

    private DrawList Seen => CameraList.Current.ViewOf(_camera)!.List;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Particles_pause_stop_and_clear()
    {
        var particles = Make(new Vector3(0, 0, 3));
        // About one second: ten particles per second give roughly ten, and none has reached its
        // two seconds yet.
        _host.Run(50);
        var flying = particles.Count;
        Assert.InRange(flying, 8, 12);
        Assert.Equal(flying, Assert.Single(Seen.Transparent).Item.Count);

        particles.Pause();
        // Long enough for particles to expire if their time went on during the pause.
        _host.Run(100);
        Assert.Equal((flying, false), (particles.Count, particles.IsPlaying));

        particles.Play();
        // Stop ends the emission but lets living particles finish: some remain after 20 frames,
        // none after 150.
        particles.Stop();
        _host.Run(20);
        Assert.InRange(particles.Count, 1, flying);
        _host.Run(130);
        Assert.Equal((0, false), (particles.Count, particles.IsPlaying));

        particles.Play();
        _host.Run(30);
        particles.Clear();
        // Clear removes the particles without stopping the system, unlike Stop.
        Assert.Equal((0, true), (particles.Count, particles.IsPlaying));
    }

    [Fact]
    public void A_trail_follows_its_object_and_disappears_when_disabled()
    {
        var trail = new SceneObject("Comet").AddComponent<TrailRenderer>();
        for (var i = 0; i < 20; i++)
        {
            trail.Transform.Position += new Vector3(0.5f, 0, 0);
            _host.Run();
        }

        Assert.InRange(Assert.Single(Seen.Transparent).Item.Count, 15, 21);
        trail.Enabled = false;
        _host.Run();
        Assert.Empty(Seen.Transparent);
    }

    /// <summary>Emits ten particles per second with a lifetime of two seconds.</summary>
    private static ParticleSystem Make(Vector3 position)
    {
        var owner = new SceneObject("Smoke");
        owner.Transform.Position = position;
        var particles = owner.AddComponent<ParticleSystem>();
        // Only the lifetime is set, and both ends are 2 so that it does not vary; the rate is the
        // component's default, on which the counts above rely.
        AuthoredType.Of(typeof(ParticleSystem)).Find("_lifetime")!.Set(particles, new Vector2(2, 2));
        owner.AddComponent<ParticleRenderer>();
        return particles;
    }
}
