using Korvex.Engine.Assets;

namespace Korvex.Engine.Sound;

/// <summary>Loads mono and stereo sounds. An invalid file is reported and plays as silence.</summary>
internal sealed class AudioClipLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".ogg", ".wav"];

    public EngineObject? Load(AssetFile file)
    {
        try
        {
            var bytes = file.ReadBytes();
            var sound = file.Entry.Extension == ".wav" ? WaveReader.Read(bytes) : VorbisDecoder.Begin(bytes, file.Entry.Path);
            return new AudioClip(sound) { Name = file.Name };
        }
        catch (InvalidDataException exception)
        {
            file.Report(exception.Message);
            return null;
        }
    }
}
