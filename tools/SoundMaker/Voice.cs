/*
 * Turns words of score text into timed notes; the running beat and length carry over from word to
 * word and between Append calls, so text must arrive in playing order.
 */
namespace Korvex.SoundMaker;

/// <summary>A MIDI note; its start and length are in beats.</summary>
internal readonly record struct Note(int Key, float Start, float Length);

/// <summary>The notes of one instrument.</summary>
internal sealed class Voice(Options options, float beatsPerBar)
{
    /// <summary>
    /// A letter's index is its semitone above C, with spaces where the sharps fall.
    /// </summary>
    private const string Scale = "C D EF G A B";

    private float _beat;
    private float _length = 1;

    public Options Options => options;

    public List<Note> Notes { get; } = [];

    public void Append(IEnumerable<string> words)
    {
        foreach (var word in words)
        {
            if (word == "|")
            {
                if (_beat % beatsPerBar != 0) throw new FormatException($"the bar line at beat {_beat} is not at the end of a bar");
                continue;
            }

            var parts = word.Split(':');
            if (parts.Length > 1) _length = Recipe.Number(parts[1]);
            // A longer ring only stretches the stored note; the beat still advances by the written
            // length, so notes can overlap.
            if (parts[0] != "-") Notes.AddRange(parts[0].Split('+').Select(pitch => new Note(Key(pitch), _beat, Math.Max(_length, options["ring", 0]))));
            _beat += _length;
        }
    }

    private static int Key(string pitch)
    {
        var step = Scale.IndexOf(pitch[0]);
        if (step < 0 || !char.IsDigit(pitch[^1])) throw new FormatException($"'{pitch}' is not a valid pitch");
        // C4 gives 12 * 5 + 0 = 60, F#3 gives 12 * 4 + 5 + 1 = 54.
        return 12 * (pitch[^1] - '0' + 1) + step + (pitch[1] == '#' ? 1 : 0);
    }
}
