/*
 * Turns a sound file into a named AudioClip, with the decoder chosen by extension.
 */
using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Sound;

/// <summary>Loads mono and stereo sounds. An invalid file is reported and plays as silence.</summary>
internal sealed class AudioClipLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".ogg", ".wav"];

    public bool IsIndependent(AssetEntry entry) => true;

    public EngineObject? Load(AssetFile file)
    {
        try
        {
            return new AudioClip(file.Decode(() => Decode(file))) { Name = file.Name };
        }
        catch (InvalidDataException exception)
        {
            // Only InvalidDataException becomes a report and a null clip; other exceptions pass to
            // the caller.
            file.Report(exception.Message);
            return null;
        }
    }

    /// <summary>
    /// Extensions lists just two formats, so whatever is not .wav is decoded as Vorbis; a new
    /// extension needs its own case here.
    /// </summary>
    private static SoundSamples Decode(AssetFile file) =>
        file.Entry.Extension == ".wav" ? WaveReader.Read(file.ReadBytes()) : VorbisDecoder.Begin(file.ReadBytes(), file.Entry.Path);
}
