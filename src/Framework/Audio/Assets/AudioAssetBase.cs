using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.Audio.AudioManager.Models.Assets;

/// <summary>When too many sounds play at once, those with the highest values are muted first.</summary>
public enum AudioSourcePriority
{
    A = 0,
    B = 64,
    C = 128,
    D = 256,
}

/// <summary>Describes one sound: its clips, how they are chosen, and where they are routed. It is played by its <c>Guid</c>.</summary>
public abstract class AudioAssetBase : ReferenceData
{
    private int _mixerGroup = -1;
    private int _sourceTemplate = -1;
    private float _volume = 1;
    private AudioSourcePriority _priority = AudioSourcePriority.C;

    protected AudioAssetBase()
    {
    }

    protected AudioAssetBase(int index, string objectName, string guid)
        : base(index, objectName, guid)
    {
    }

    protected AudioAssetBase(AudioAssetBase data)
        : base(data)
    {
    }

    /// <summary>Index into the list's mixer groups; any other value means the first group.</summary>
    public int MixerGroup
    {
        get => _mixerGroup;
        set => _mixerGroup = value;
    }

    /// <summary>Index into the list's source templates; any other value means the default template.</summary>
    public int SourceTemplate
    {
        get => _sourceTemplate;
        set => _sourceTemplate = value;
    }

    public float Volume
    {
        get => _volume;
        set => _volume = value;
    }

    public AudioSourcePriority Priority
    {
        get => _priority;
        set => _priority = value;
    }

    /// <summary>Every clip that the asset can play.</summary>
    internal abstract IEnumerable<string> ClipKeys { get; }

    /// <summary>Chooses and loads the clips for one play. A clip that fails to load is null.</summary>
    public abstract void Evaluate(
        IAddressableAssetsProvider assetProvider, Action<List<AudioClip?>?>? callback, Dictionary<string, object>? parameters);

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        if (data is not AudioAssetBase asset) return;
        _mixerGroup = asset._mixerGroup;
        _sourceTemplate = asset._sourceTemplate;
        _volume = asset._volume;
        _priority = asset._priority;
    }

    /// <summary>Calls back once all clips have arrived, in the order of arrival; never for an empty list.</summary>
    protected static void LoadClips(IAddressableAssetsProvider assetProvider, List<string> keys, Action<List<AudioClip?>?> callback)
    {
        var clips = new List<AudioClip?>(keys.Count);
        foreach (var key in keys)
        {
            LoadClip(assetProvider, key, clip =>
            {
                clips.Add(clip);
                if (clips.Count == keys.Count) callback(clips);
            });
        }
    }

    protected static void LoadClip(IAddressableAssetsProvider assetProvider, string key, Action<AudioClip?> callback)
    {
        // The provider keeps a handle for every load, so loading on every play would grow without bound.
        if (assetProvider.GetFromCache<AudioClip>(key) is { } clip) callback(clip);
        else assetProvider.LoadAsset(key, callback);
    }

    /// <summary>Sounds have their own generator: they must not disturb seeded sequences of the shared one.</summary>
    internal static float RandomBetween(float min, float max) => min + (max - min) * Random.Shared.NextSingle();
}
