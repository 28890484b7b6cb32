namespace Korvex.Engine.Graphics;

/// <summary>Selects the post-processing effects. Its profile may be replaced at run time.</summary>
public sealed class PostVolume : Component
{
    private static readonly HostValue<PostVolume?> _current = new(static () => null);

    [Authored] private VolumeProfile? _profile;

    public static PostVolume? Current => _current.Value;

    public VolumeProfile? Profile
    {
        get => _profile;
        set => _profile = value;
    }

    /// <summary>The strength of an effect; 0 if it is disabled. Without a volume every effect has strength 1.</summary>
    public static float StrengthOf(string effect)
    {
        if (Current is not { _profile: { IsDestroyed: false } profile }) return 1;
        return profile.Find(effect) is { Active: true } found ? found.Strength : 0;
    }

    protected override void OnEnabled() => _current.Value = this;

    protected override void OnDisabled()
    {
        if (ReferenceEquals(_current.Value, this)) _current.Value = null;
    }
}
