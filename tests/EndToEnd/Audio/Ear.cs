using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Vantor.Global.Audio;

namespace Korvex.Vantor.EndToEnd.Audio;

/// <summary>Records which clips play. Names are without the number of the variant.</summary>
internal sealed class Ear : Component
{
    public static List<string> Playing =>
    [
        .. Find.All<AudioSource>(includePersistent: true).Where(static source => source.IsPlaying)
            .Select(static source => source.Clip!.Name.TrimEnd('1', '2', '3', '4', '5')),
    ];

    public HashSet<string> Heard { get; } = [];

    /// <summary>Sits beside the audio manager, so that it outlives changes of area.</summary>
    public static Ear Create() => Find.First<ControlSounds>()!.Owner.AddComponent<Ear>();

    protected override void OnUpdate() => Heard.UnionWith(Playing);
}
