/*
 * Turns MIDI into samples and converts samples to and from Ogg Vorbis by running command-line
 * programs. Each public method supplies its input bytes and a function that builds the arguments
 * from two paths. Run writes the input to a temporary folder of its own, waits for the program and
 * returns the output file's bytes. An exit code other than 0 becomes an exception.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Korvex.SoundMaker;

/// <summary>Runs the synthesizer, the encoder and the decoder.</summary>
internal static class ExternalTools
{
    private const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

    public static Signal Play(byte[] midi)
    {
        var bytes = Run("fluidsynth", midi, (input, output) =>
        [
            "-n", "-i", "-q", "-C", "0", "-r", $"{Signal.FullRate}", "-o", "synth.dynamic-sample-loading=1", "-o", "synth.reverb.room-size=0.65",
            "-o", "synth.reverb.damp=0.4", "-T", "raw", "-O", "float", "-F", output, SoundFont, input,
        ]);
        // The raw output is interleaved stereo floats without a header, hence the fixed 2
        // channels.
        return new Signal(MemoryMarshal.Cast<byte, float>(bytes).ToArray(), 2);
    }

    /// <summary>The fixed serial number makes the output repeatable.</summary>
    public static void Encode(Signal signal, string path)
    {
        // Samples must lie within -1 to 1 to fit 16 bits; 0.4 becomes 13107. Mixdown limits its
        // peaks well below that.
        var pcm = Array.ConvertAll(signal.Samples, static sample => (short)MathF.Round(sample * short.MaxValue));
        File.WriteAllBytes(path, Run("oggenc", MemoryMarshal.AsBytes(pcm.AsSpan()).ToArray(), (input, output) =>
            ["-Q", "-r", "-C", $"{signal.Channels}", "-R", $"{signal.Rate}", "-q", "4", "-s", "1", "-o", output, input]));
    }

    public static Signal Decode(string path, int channels, int rate)
    {
        // Raw output carries no format, so the caller has to state the channels and rate that the
        // file was encoded with.
        var bytes = Run("oggdec", File.ReadAllBytes(path), static (input, output) => ["-Q", "-R", "-o", output, input]);
        return new Signal(Array.ConvertAll(MemoryMarshal.Cast<byte, short>(bytes).ToArray(), static sample => sample / 32768f), channels, rate);
    }

    private static byte[] Run(string program, byte[] input, Func<string, string, string[]> arguments)
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            var inputPath = Path.Combine(folder.FullName, "input");
            var outputPath = Path.Combine(folder.FullName, "output");
            File.WriteAllBytes(inputPath, input);
            using var process = Process.Start(program, arguments(inputPath, outputPath));
            process.WaitForExit();
            // The bytes are read here because the finally block deletes the folder, whether the
            // program succeeded or not.
            return process.ExitCode == 0 ? File.ReadAllBytes(outputPath) : throw new InvalidOperationException($"{program} failed with code {process.ExitCode}.");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
