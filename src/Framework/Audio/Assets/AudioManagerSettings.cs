using System.Numerics;
using Korvex.Engine.Sound;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.Audio.AudioManager.Models;

/// <summary>The mixer, its volume range and the default source of the audio manager.</summary>
public sealed class AudioManagerSettings : ICloneable
{
    private AudioMixer? _mixer;
    private Vector2 _volumeRange = new(-50, 0);
    private AudioSource? _sourceTemplate;

    public AudioMixer? Mixer
    {
        get => _mixer;
        set => _mixer = value;
    }

    /// <summary>The levels in decibels that the normalized volumes 0 and 1 map to.</summary>
    public Vector2 VolumeRange
    {
        get => _volumeRange;
        set => _volumeRange = value;
    }

    /// <summary>Copied for sounds that name no valid source template.</summary>
    public AudioSource? SourceTemplate
    {
        get => _sourceTemplate;
        set => _sourceTemplate = value;
    }

    public object Clone() => MemberwiseClone();
}

/// <summary>The source that a pool copies, and how many copies it makes up front.</summary>
public sealed class AudioSourceTemplate : ICloneable
{
    private AudioSource? _templateSource;
    private int _poolingCapacity;

    public AudioSource? TemplateSource
    {
        get => _templateSource;
        set => _templateSource = value;
    }

    public int PoolingCapacity
    {
        get => _poolingCapacity;
        set => _poolingCapacity = value;
    }

    public object Clone() => MemberwiseClone();
}

/// <summary>The mixer groups that audio assets refer to by index.</summary>
public sealed class AudioMixerGroupCollection : WorkingCopyCollection<AudioMixerGroup>;

/// <summary>The source templates that audio assets refer to by index.</summary>
public sealed class AudioSourceCollection : DeepWorkingCopyCollection<AudioSourceTemplate>;
