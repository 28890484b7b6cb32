using System.Diagnostics.CodeAnalysis;
using Korvex.Engine;
using Korvex.Quendel.Audio.AudioManager.Models.Assets;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.Audio.AudioManager.Models;

/// <summary>
/// The audio database: every audio asset, plus the settings, mixer groups and source templates. Older files store the assets as two
/// parallel lists, of type names and of JSON. They still load, and a save turns them into the typed list.
/// </summary>
public sealed class AudioAssetReferences : DataContainer<AudioAssetBase>
{
    private static readonly Type[] _kinds =
        [typeof(AudioAsset), typeof(WeightedAudioAsset), typeof(ConditionalAudioAsset), typeof(SoundScapeAudioAsset)];

    [Authored] private AudioManagerSettings? _settings = new();
    [Authored] private AudioMixerGroupCollection _mixerGroups = new();
    [Authored] private AudioSourceCollection _sourceTemplates = new();
    [Authored] private List<AudioAssetBase>? _audioAssets = [];
    [Authored] private List<string> _serializedAssetTypes = [];
    [Authored] private List<string> _serializedAssets = [];

    private AudioManagerSettings? _settingsWorkingCopy;
    private List<AudioAssetBase>? _audioAssetsWorkingCopy;
    private Dictionary<string, AudioAssetBase>? _assetsByGuid;

    public AudioManagerSettings? Settings => _settings;

    public AudioManagerSettings? WorkingCopySettings => _settingsWorkingCopy ??= (AudioManagerSettings?)_settings?.Clone();

    public AudioMixerGroupCollection MixerGroups => _mixerGroups;

    public AudioSourceCollection SourceTemplates => _sourceTemplates;

    public override List<AudioAssetBase>? DataCollection
    {
        get => _audioAssets;
        set => _audioAssets = value;
    }

    public override List<AudioAssetBase>? WorkingCopyCollection
    {
        get
        {
            if (_audioAssetsWorkingCopy is null) CreateWorkingCopy();
            return _audioAssetsWorkingCopy;
        }
        set => _audioAssetsWorkingCopy = value;
    }

    /// <summary>Stored type names that are no kind of audio asset. Their assets are left out.</summary>
    internal IEnumerable<string> UnknownTypes => _serializedAssetTypes.Where(static name => GetType(name) is null);

    /// <summary>Resolves a stored type name. Only the four kinds of audio asset are known, so stored data can create nothing else.</summary>
    public static Type? GetType(string typeName) => Array.Find(_kinds, kind => kind.FullName == typeName);

    /// <summary>Finds an asset by its GUID, not by its name as other tables do.</summary>
    public new bool TryGetData(string identifier, [NotNullWhen(true)] out AudioAssetBase? data)
    {
        if (_assetsByGuid is null) CreateDataDictionary(_audioAssets ?? []);
        return _assetsByGuid.TryGetValue(identifier, out data);
    }

    /// <summary>Of several assets with one GUID, the first wins.</summary>
    [MemberNotNull(nameof(_assetsByGuid))]
    public void CreateDataDictionary(List<AudioAssetBase> assets)
    {
        _assetsByGuid = [];
        foreach (var asset in assets) _assetsByGuid.TryAdd(asset.Guid, asset);
    }

    public override void Revert()
    {
        _mixerGroups.Revert();
        _sourceTemplates.Revert();
        base.Revert();
    }

    public void RevertSettings() => _settingsWorkingCopy = (AudioManagerSettings?)_settings?.Clone();

    /// <summary>Does nothing: the list is read-only while the game runs.</summary>
    public void SaveSettings()
    {
    }

    protected override void OnBeforeWrite()
    {
        _serializedAssetTypes = [];
        _serializedAssets = [];
    }

    protected override void OnAfterRead()
    {
        _audioAssets ??= [];
        foreach (var (typeName, json) in _serializedAssetTypes.Zip(_serializedAssets))
        {
            if (GetType(typeName) is { } kind && AuthoredJson.Read(kind, json) is AudioAssetBase asset) _audioAssets.Add(asset);
        }
    }
}
