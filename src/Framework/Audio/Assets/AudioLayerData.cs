namespace Korvex.Quendel.Audio.AudioManager.Models.Assets;

/// <summary>How a layer of a soundscape plays.</summary>
public enum PlayType
{
    RepeatedOneShot = 0,
    Loop = 1,
}

/// <summary>The range of the random wait before each play of a repeated layer, in unscaled seconds.</summary>
public record struct Frequency(float MinRepeatTime, float MaxRepeatTime);

/// <summary>One sound of a <see cref="SoundScapeAudioAsset"/>: a loop, or a clip that repeats after random waits.</summary>
public sealed record AudioLayerData
{
    private string _audioClip = "";
    private PlayType _playType;
    private Frequency _frequency = new(5, 10);
    private float _percentageVolumeOffset;
    private float _volume = 1;

    /// <summary>The clip's address.</summary>
    public string AudioClip
    {
        get => _audioClip;
        init => _audioClip = value;
    }

    public PlayType PlayType
    {
        get => _playType;
        init => _playType = value;
    }

    public Frequency Frequency
    {
        get => _frequency;
        init => _frequency = value;
    }

    /// <summary>A fraction: with 0.2, each play has between 0.8 and 1.2 times the volume.</summary>
    public float PercentageVolumeOffset
    {
        get => _percentageVolumeOffset;
        init => _percentageVolumeOffset = value;
    }

    public float Volume
    {
        get => _volume;
        init => _volume = value;
    }
}
