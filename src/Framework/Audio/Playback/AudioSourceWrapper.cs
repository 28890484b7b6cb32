using Korvex.Engine;
using Korvex.Engine.Sound;

namespace Korvex.Quendel.Audio.AudioManager;

/// <summary>One use of a pooled audio source.</summary>
public sealed class AudioSourceWrapper(int index, AudioSource source)
{
    /// <summary>The source template whose pool the source belongs to.</summary>
    public int Index => index;

    public AudioSource Source => source;

    /// <summary>False once the source was destroyed, for example with the anchor that it was attached to.</summary>
    public bool IsAlive => !EngineObject.IsMissing(source);

    /// <summary>The volume to restore on resume.</summary>
    public float Volume { get; set; }
}
