/*
 * Sets up the audio manager for tests on top of a MotionStage whose scene and assets are written
 * as text. The constructor builds the stage, binds the clip provider in the static
 * QuendelContainer, registers the initializer found in the scene and then fetches the manager, in
 * that order. Tests advance time with Run and read the outcome from Sources, Playing and Log.
 * Clips come from the nested ClipProvider, which answers a request at once unless Holds is set;
 * then the callbacks queue up until Deliver.
 */
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Quendel.Core;
using Korvex.Quendel.Tests.Motion;

namespace Korvex.Quendel.Tests.Audio;

/// <summary>A real audio manager over a small asset list. The clip "short" lasts 0.5 s and all others 10 s.</summary>
internal sealed class AudioStage : IDisposable
{
    /// <summary>
    /// Guid a occurs twice with different clips, a and c, so the name of the playing clip tells
    /// which entry was used. In the weighted asset, clip b has weight 0 and c three times the
    /// weight of a. The soundscape has three layers for at most two active ones, and its repeat
    /// times have equal minimum and maximum, which leaves no random spread: 4 s and 4.25 s.
    /// </summary>
    private const string List = """
        type: AudioAssetReferences
        _settings: { _mixer: { asset: Mixer }, _sourceTemplate: { asset: Default } }
        _mixerGroups: { _data: [{ asset: Sounds }, { asset: Music }] }
        _sourceTemplates: { _data: [{ _templateSource: { asset: Pooled }, _poolingCapacity: 2 }] }
        _audioAssets:
        - { type: AudioAsset, _guid: a, _clips: [a], _volume: 0.5, _mixerGroup: 1, _priority: A }
        - { type: AudioAsset, _guid: a, _clips: [c] }
        - { type: AudioAsset, _guid: b, _clips: [b] }
        - { type: AudioAsset, _guid: short, _clips: [short], _sourceTemplate: 0 }
        - { type: WeightedAudioAsset, _guid: weighted, _clips: [a, b, c], _weights: [1, 0, 3] }
        - { type: ConditionalAudioAsset, _guid: conditional, _clips: [a, b, c], _conditions: [day, night, day] }
        - type: SoundScapeAudioAsset
          _guid: land
          _maxActiveLayers: 2
          _volume: 0.5
          _audioLayers:
          - { _audioClip: a, _playType: Loop, _volume: 0.5 }
          - { _audioClip: short, _frequency: { MinRepeatTime: 4, MaxRepeatTime: 4 } }
          - { _audioClip: short, _frequency: { MinRepeatTime: 4.25, MaxRepeatTime: 4.25 } }
        """;

    private readonly MotionStage _stage;

    public AudioStage(string objects = "", params ReadOnlySpan<(string Path, string Text)> files)
    {
        // The text in objects is appended to a list, so it must itself consist of top-level list
        // items.
        _stage = new MotionStage(
            "- { name: Audio, components: [{ type: AudioManagerInitializer, _references: { asset: List }, _autoRegister: false }] }\n" + objects,
            [
                ("List.asset", List), ("Default.template", "components: [AudioSource]"), ("Pooled.template", "components: [AudioSource]"),
                ("Sounds.asset", "type: AudioMixerGroup\n_parameter: VolumeSounds"), ("Music.asset", "type: AudioMixerGroup"),
                ("Mixer.asset", "type: AudioMixer\n_groups: [{ asset: Sounds }, { asset: Music }]\n_snapshots: { Loud: {}, Quiet: { Sounds: -20 } }"),
                .. files,
            ]);
        QuendelContainer.Bind<IAddressableAssetsProvider>(Clips);
        _stage.First<Quendel.Audio.AudioManager.Testing.AudioManagerInitializer>().Register();
        Manager = QuendelContainer.Get<IAudioManager>();
    }

    public IAudioManager Manager { get; }

    public ClipProvider Clips { get; } = new();

    public AudioAssetReferences Assets => _stage.Host.Load<AudioAssetReferences>("List")!;

    public List<string> Log => _stage.Log.Lines;

    public List<AudioSource> Sources => [.. _stage.Root.GetComponentsInChildren<AudioSource>().Where(static source => source.IsPlaying)];

    /// <summary>The names of the clips that are playing, sorted and joined with blanks.</summary>
    public string Playing => string.Join(' ', Sources.Select(static source => source.Clip!.Name).Order());

    public SceneObject this[string path] => _stage[path];

    public void Run(float seconds) => _stage.Run(seconds);

    public void Dispose() => _stage.Dispose();

    /// <summary>Delivers clips at once, or holds them back like a slow disk.</summary>
    internal sealed class ClipProvider : IAddressableAssetsProvider
    {
        private readonly List<Action> _held = [];

        /// <summary>
        /// Clearing this alone releases nothing: queued callbacks wait for Deliver, or for the next
        /// LoadAsset, which then calls it.
        /// </summary>
        public bool Holds { get; set; }

        /// <summary>
        /// Runs the queued callbacks in the order of the requests. Holds goes off first, so later
        /// loads are answered at once again.
        /// </summary>
        public void Deliver()
        {
            Holds = false;
            _held.ForEach(static deliver => deliver());
            _held.Clear();
        }

        public void LoadAsset<T>(object key, Action<T?> onCompleted)
            where T : class
        {
            // At 1000 samples per second on one channel, 500 samples last 0.5 s and 10000 last 10
            // s.
            var values = Enumerable.Repeat(0.5f, key is "short" ? 500 : 10000).ToArray();
            // The clip is made when it is delivered, a new one per request. The result is null if
            // AudioClip does not convert to T, and a key that is not a string throws at delivery.
            _held.Add(() => onCompleted(new AudioClip(values, 1, 1000) { Name = (string)key } as T));
            if (!Holds) Deliver();
        }

        /// <summary>
        /// Reporting nothing as cached leaves LoadAsset as the way to a clip; the members below
        /// throw, so a test fails if the manager loads in another way.
        /// </summary>
        T? IAddressableAssetsProvider.GetFromCache<T>(object key) where T : class => null;

        Task<List<T>?> IAddressableAssetsProvider.LoadAssetsAsync<T>(object key) => throw new NotSupportedException();

        void IAddressableAssetsProvider.LoadAssets<T>(object key, Action<List<T>?> onCompleted) => throw new NotSupportedException();

        Task<T?> IAddressableAssetsProvider.LoadAssetAsync<T>(object key) where T : class => throw new NotSupportedException();

        Task<Scene?> IAddressableAssetsProvider.LoadSceneAsync(object key, SceneMode loadSceneMode, bool activateOnLoad) => throw new NotSupportedException();

        void IAddressableAssetsProvider.LoadScene(object key, Action<Scene?> onCompleted, SceneMode loadSceneMode, bool activateOnLoad) => throw new NotSupportedException();

        Task IAddressableAssetsProvider.UnloadSceneAsync(object key) => throw new NotSupportedException();

        void IAddressableAssetsProvider.UnloadScene(object key, Action? onCompleted) => throw new NotSupportedException();

        void IAddressableAssetsProvider.PreLoad<T>(object key, Action? onCompleted) => throw new NotSupportedException();

        void IAddressableAssetsProvider.PreLoadAssets<T>(object key, Action? onCompleted) => throw new NotSupportedException();

        List<T>? IAddressableAssetsProvider.GetListFromCache<T>(object key) => throw new NotSupportedException();

        void IAddressableAssetsProvider.Release(object key) => throw new NotSupportedException();
    }
}
