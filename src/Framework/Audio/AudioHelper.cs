/*
 * Converts volumes in both directions between decibels and the 0 to 1 scale, clamping on the
 * normalized side. The signs of the range are dropped and it is read as -X to +Y: with (-50, 0),
 * -25 dB gives 0.5 and 0.5 gives -25 dB.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Audio.AudioManager.Models;

namespace Korvex.Quendel.Audio.AudioManager;

/// <summary>Maps the settings' volume range in decibels linearly onto 0 to 1.</summary>
public static class AudioHelper
{
    public static float GetNormalizedVolume(float volumeInDecibel, AudioManagerSettings audioSettings)
    {
        var range = Vector2.Abs(audioSettings.VolumeRange);
        return Floats.Clamp01((range.X + volumeInDecibel) / (range.X + range.Y));
    }

    public static float GetVolumeInDecibel(float normalizedVolume, AudioManagerSettings audioSettings)
    {
        var range = Vector2.Abs(audioSettings.VolumeRange);
        return Floats.Clamp01(normalizedVolume) * (range.X + range.Y) - range.X;
    }
}
