/*
 * Gathers the events of all voices with absolute times, then sorts them and writes each with its
 * distance from the one before. Each voice gets its own channel, numbered in the order of the
 * recipe. Times are rounded to whole milliseconds. The random numbers come from the caller's
 * generator, so the same seed and recipe give the same bytes.
 */
using System.Buffers.Binary;

namespace Korvex.SoundMaker;

/// <summary>Writes a recipe's voices as a single-track MIDI file with one tick per millisecond.</summary>
internal static class MidiFile
{
    private const byte NoteOff = 0x80;
    private const byte NoteOn = 0x90;
    private const byte Control = 0xB0;
    private const byte ProgramChange = 0xC0;
    private const byte PanControl = 10;
    private const byte ReverbControl = 91;

    /// <summary>At the default tempo of 120 beats per minute.</summary>
    private const int TicksPerBeat = 500;

    public static byte[] Write(Recipe recipe, int transpose, float seconds, Random random)
    {
        var events = new List<(int Tick, byte[] Bytes)>();
        // The channel fills the low four bits of each status byte, so a recipe can have at most 16
        // voices.
        foreach (var (channel, voice) in recipe.Voices.Values.Index())
        {
            events.Add((0, [(byte)(ProgramChange | channel), (byte)voice.Options["program", 0]]));
            // Maps a pan of -1 to 1 onto 1 to 127, with 0 at the centre value 64.
            events.Add((0, [(byte)(Control | channel), PanControl, (byte)(64 + 63 * voice.Options["pan", 0])]));
            events.Add((0, [(byte)(Control | channel), ReverbControl, (byte)(127 * recipe.Reverb)]));
            foreach (var note in voice.Notes)
            {
                // Small differences in timing and force keep music from sounding mechanical.
                var delay = recipe.LoopBeats > 0 ? random.Next(4, 22) : 0;
                var velocity = (byte)(voice.Options["velocity", 64] + random.Next(-4, 5));
                var key = (byte)(note.Key + transpose);

                // A ringing note ends before its key is struck again, or its release would cut the new one.
                var end = voice.Notes.Where(n => n.Key == note.Key && n.Start > note.Start).Select(static n => n.Start).Append(note.Start + note.Length).Min();
                // Only the start is delayed, by 4 to 21 ms in a loop, so the release of an earlier
                // note on this key comes first. A note at beat 0 with length 4 whose key returns
                // at beat 2 is released at 2.
                events.Add((Tick(note.Start) + delay, [(byte)(NoteOn | channel), key, velocity]));
                events.Add((Tick(end), [(byte)(NoteOff | channel), key, 0]));
            }
        }

        // The end-of-track event keeps the file running for the requested time, or until the last
        // event if that is later.
        events.Add((Math.Max((int)(seconds * 1000), events.Max(static e => e.Tick)), [0xFF, 0x2F, 0]));
        var track = new List<byte>();
        var previous = 0;
        // The sort is stable, so at tick 0 a channel's program and controls stay ahead of its
        // notes.
        foreach (var (tick, bytes) in events.OrderBy(static e => e.Tick))
        {
            WriteVariableLength(track, tick - previous);
            track.AddRange(bytes);
            previous = tick;
        }

        var length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, track.Count);
        // The header holds its length 6, format 0, one track and the ticks per beat. At 500 ms per
        // beat, 500 ticks make one tick last 1 ms.
        return [.. "MThd"u8, 0, 0, 0, 6, 0, 0, 0, 1, TicksPerBeat >> 8, TicksPerBeat & 0xFF, .. "MTrk"u8, .. length, .. track];

        int Tick(float beat) => (int)MathF.Round(beat * recipe.BeatSeconds * 1000);
    }

    /// <summary>
    /// Writes groups of seven bits, highest first, with the top bit set on all but the last. 500
    /// becomes 0x83 0x74; leading empty groups are left out. Four groups hold values below 2^28.
    /// </summary>
    private static void WriteVariableLength(List<byte> track, int value)
    {
        for (var shift = 21; shift > 0; shift -= 7)
        {
            if (value >> shift > 0) track.Add((byte)(0x80 | ((value >> shift) & 0x7F)));
        }

        track.Add((byte)(value & 0x7F));
    }
}
