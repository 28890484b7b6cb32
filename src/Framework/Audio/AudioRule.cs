/*
 * Checks content in two passes that share one set of ids. The first goes through the audio asset
 * lists, reports their problems and collects the GUIDs; the second reports event handlers whose
 * sounds name a GUID outside that set. The passes cannot be merged, because a handler met before
 * its list would be reported wrongly.
 */
using Korvex.Engine.Content;
using Korvex.Quendel.Audio.AudioEventHandler;
using Korvex.Quendel.Audio.AudioManager.Models;

namespace Korvex.Quendel.Audio;

/// <summary>Reports unknown clips and audio assets, which at run time would just be silent.</summary>
internal sealed class AudioRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        var ids = new HashSet<string>();
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is AudioAssetReferences list) CheckList(check, entry, list, ids);
        }

        foreach (var (entry, handler) in check.FindComponents<AudioEventHandler.AudioEventHandler>())
        {
            foreach (var sound in Flatten(handler.AudioEvents).OfType<AssetAudioEvent>().Where(sound => !ids.Contains(sound.AudioAssetGuid)))
                check.Report(entry, $"there is no audio asset '{sound.AudioAssetGuid}'");
        }
    }

    private static void CheckList(ContentCheck check, AssetEntry entry, AudioAssetReferences list, HashSet<string> ids)
    {
        if (list.MixerGroups.Data is not { Count: > 0 }) check.Report(entry, "at least one mixer group is required");
        if (list.Settings?.SourceTemplate is null) check.Report(entry, "the settings need a default source template");
        foreach (var name in list.UnknownTypes) check.Report(entry, $"'{name}' is not the full name of an audio asset's type");
        foreach (var asset in list.DataCollection ?? [])
        {
            // The set spans all lists, so a GUID that appears in two lists is reported just like
            // one repeated within a list.
            if (!ids.Add(asset.Guid)) check.Report(entry, $"a second audio asset has the id '{asset.Guid}'");
            foreach (var key in asset.ClipKeys.Where(key => !check.Catalogue.Find(key).Any()))
                check.Report(entry, $"'{asset.Guid}' names the clip '{key}', which does not exist");
        }
    }

    /// <summary>
    /// Replaces each multi event by its own events, at any depth, so that nested sounds are checked
    /// too: a, multi(b, multi(c)) becomes a, b, c.
    /// </summary>
    private static IEnumerable<AudioEvent> Flatten(IEnumerable<AudioEvent> events) =>
        events.SelectMany(static e => e is MultiAudioEvent multi ? Flatten(multi.AudioEvents) : [e]);
}
