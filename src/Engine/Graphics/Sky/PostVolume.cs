namespace Korvex.Engine.Graphics;

/// <summary>Chooses the effects on the finished picture. Its profile may be replaced while the game runs.</summary>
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

    /// <summary>The strength of an effect, 0 while it is off. Without a volume every effect is as designed.</summary>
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
