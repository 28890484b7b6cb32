using Korvex.Engine.Assets;

namespace Korvex.Engine.Sound;

/// <summary>Sounds with one or two channels. A broken one is reported, and its place stays silent.</summary>
internal sealed class AudioClipLoader : IAssetLoader
{
    public IReadOnlyList<string> Endings { get; } = [".ogg", ".wav"];

    public EngineObject? Load(AssetFile file)
    {
        try
        {
            var bytes = file.ReadBytes();
            var sound = file.Entry.Ending == ".wav" ? WaveReader.Read(bytes) : VorbisReading.Begin(bytes, file.Entry.Path);
            return new AudioClip(sound) { Name = file.Name };
        }
        catch (InvalidDataException exception)
        {
            file.Report(exception.Message);
            return null;
        }
    }
}
