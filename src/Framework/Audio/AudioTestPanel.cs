/*
 * Copies a dropdown and its sliders into a tester, then plays the chosen asset through the
 * tester's audio manager. The dropdown is filled on start with asset GUIDs, so the option text is
 * itself the id that Play looks up. Play runs Stop first, so a new sound replaces the previous
 * one, which fades out over the time on the fade-out slider.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Audio.AudioManager.Models.Assets;

namespace Korvex.Quendel.Audio.AudioManager.Testing;

/// <summary>The controls of an <see cref="AudioManagerTester"/>, with which a developer plays any sound of the game.</summary>
public sealed class AudioTestPanel : Component
{
    [Authored] private AudioManagerTester _tester = null!;
    [Authored] private Dropdown _sound = null!;
    [Authored] private Slider _volume = null!;
    [Authored] private Slider _fadeIn = null!;
    [Authored] private Slider _fadeOut = null!;

    /// <summary>Called by a button.</summary>
    public void Play()
    {
        Stop();
        _tester.AudioAssetId = _sound.Options[_sound.Value];
        _tester.Volume = _volume.Value;
        _tester.FadeInTime = _fadeIn.Value;
        var (audio, id) = (_tester.AudioManager, _tester.AudioAssetId);
        // Assets that are not soundscapes, loops included, go through the one-shot call, so Stop
        // only has to end these two kinds.
        if (_tester.References!.TryGetData(id, out var asset) && asset is SoundScapeAudioAsset)
            audio.PlaySoundscape(id, _tester.Target, _tester.Attach, _tester.Volume, _tester.FadeInTime);
        else
            audio.PlayOneshot(id, _tester.Target, _tester.Attach, _tester.Volume, _tester.FadeInTime);
    }

    /// <summary>Called by a button.</summary>
    public void Stop()
    {
        _tester.FadeOutTime = _fadeOut.Value;
        _tester.AudioManager.StopAllOneshots(_tester.FadeOutTime);
        _tester.AudioManager.StopAllSoundscapes(_tester.FadeOutTime);
    }

    protected override void OnStarted() => _sound.AddOptions(_tester.References!.DataCollection!.Select(static asset => asset.Guid));
}
