/*
 * Reads an audio asset list stored as JSON strings beside a list of type names, and checks that it
 * loads in full and is saved in the typed form. The test writes such a file, loads and saves it
 * through the asset writer, then does the same again with the saved result.
 */
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Quendel.Audio.AudioManager.Models;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Audio;

public sealed class AudioAssetReferencesTests
{
    [Fact]
    public void A_list_in_the_older_stored_form_loads_and_is_saved_as_the_typed_one()
    {
        const string Kinds = "Korvex.Quendel.Audio.AudioManager.Models.Assets";
        // One entry for each of the four asset types. They are later compared as text, so field
        // order and number format must match what AuthoredJson writes.
        string[] stored =
        [
            """{"_index":0,"_objectName":"","_type":"","_guid":"all","_mixerGroup":1,"_sourceTemplate":0,"_volume":0.5,"_priority":64,"_clips":["a","b"]}""",
            """{"_index":1,"_objectName":"","_type":"","_guid":"one","_mixerGroup":1,"_sourceTemplate":0,"_volume":1,"_priority":0,"_clips":["a","b"],"_weights":[1,3]}""",
            """{"_index":2,"_objectName":"","_type":"","_guid":"some","_mixerGroup":0,"_sourceTemplate":0,"_volume":1,"_priority":256,"_clips":["a"],"_conditions":["day"]}""",
            """{"_index":3,"_objectName":"","_type":"","_guid":"wood","_mixerGroup":2,"_sourceTemplate":1,"_volume":1,"_priority":128,"_maxActiveLayers":2,"_audioLayers":""" +
            """[{"_audioClip":"owl","_playType":1,"_frequency":{"MinRepeatTime":4,"MaxRepeatTime":6},"_percentageVolumeOffset":0,"_volume":1}]}""",
        ];
        // Types and entries belong together by position. The first pair names a type that is no
        // audio asset and must be dropped, leaving the four stored entries.
        using var folder = new ContentFolder(("First.scene", "objects: []"), ("Old.asset", $$"""
            type: AudioAssetReferences
            _serializedAssetTypes: [System.Text.StringBuilder, {{Kinds}}.AudioAsset, {{Kinds}}.WeightedAudioAsset, {{Kinds}}.ConditionalAudioAsset, {{Kinds}}.SoundScapeAudioAsset]
            _serializedAssets: ['{"_guid": "foreign"}', '{{string.Join("', '", stored)}}']
            """));

        // The first round reads the older form and the second reads what the first one saved, so
        // the same checks cover both forms.
        for (var start = 0; start < 2; start++)
        {
            // A new host and a freshly read catalogue make each round start from the file on disk.
            using var host = new TestHost(change: s => s with { Flavour = BuildFlavour.Maker, Scenes = null, Catalogue = ContentCatalogue.Read(folder.Path, folder.Problems) });
            var writer = EngineHost.Current.AssetWriter!;
            var list = writer.Load<AudioAssetReferences>("Assets/Old.asset")!;
            Assert.Equal(stored, list.DataCollection!.Select(AuthoredJson.Write));
            writer.Save(list);
            Assert.Contains("_audioAssets:\n- type: " + Kinds, File.ReadAllText(Path.Combine(folder.Path, "Old.asset")));
        }
    }
}
