namespace Korvex.Engine.Sound;

/// <summary>The position from which 3D sounds are heard. The most recently enabled listener is used.</summary>
public sealed class AudioListener : Component
{
    private static readonly HostValue<List<AudioListener>> _running = new(static () => []);

    public static AudioListener? Current => _running.Value is [.., var last] ? last : null;

    protected override void OnEnabled() => _running.Value.Add(this);

    protected override void OnDisabled() => _running.Value.Remove(this);
}
