using System.Globalization;

namespace Korvex.SoundMaker;

/// <summary>The <c>key=value</c> options of one recipe line.</summary>
internal sealed class Options(IEnumerable<string> words)
{
    private readonly Dictionary<string, float> _values = words.Select(static word => word.Split('='))
        .ToDictionary(static pair => pair[0], static pair => Recipe.Number(pair[1]));

    public float this[string key, float fallback] => _values.GetValueOrDefault(key, fallback);
}

/// <summary>One sound, as described in a recipe file. <c>Recipes/README.md</c> explains the format.</summary>
internal sealed class Recipe(string name, Options options)
{
    public string Name => name;

    public float BeatSeconds => 60 / options["tempo", 60];

    /// <summary>The length of a seamless loop; 0 for a sound that plays once.</summary>
    public float LoopBeats => options["loop", 0];

    public int Channels => (int)options["channels", 1];

    /// <summary>The sample rate in Hz of the clip: <see cref="Signal.FullRate"/> or half of it.</summary>
    public int Rate => (int)options["rate", Signal.FullRate];

    /// <summary>The target RMS in dBFS.</summary>
    public float Level => options["level", -22];

    public float Reverb => options["reverb", 0.15f];

    /// <summary>A sound that plays once is faded out by this time.</summary>
    public float MaxSeconds => options["length", 3];

    /// <summary>The transposition of each variant in semitones.</summary>
    public List<float> Variants { get; private set; } = [0];

    public Dictionary<string, Voice> Voices { get; } = [];

    public List<Options> Noises { get; } = [];

    public List<Options> Chirps { get; } = [];

    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public static List<Recipe> ReadAll(string path)
    {
        var recipes = new List<Recipe>();
        foreach (var (index, line) in File.ReadLines(path).Index())
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith('#')) continue;
            try
            {
                if (words[0] == "sound") recipes.Add(new Recipe(words[1], new Options(words[2..])));
                else recipes[^1].ReadLine(words);
            }
            catch (Exception exception) when (exception is FormatException or KeyNotFoundException or IndexOutOfRangeException or ArgumentException)
            {
                throw new InvalidDataException($"{path}({index + 1}): {exception.Message}");
            }
        }

        return recipes;
    }

    private void ReadLine(string[] words)
    {
        switch (words[0])
        {
            case "variants": Variants = [.. words[1..].Select(Number)]; break;
            case "voice": Voices.Add(words[1], new Voice(new Options(words[2..]), options["bar", 0])); break;
            case "noise": Noises.Add(new Options(words[1..])); break;
            case "chirp": Chirps.Add(new Options(words[1..])); break;
            default: Voices[words[0].TrimEnd(':')].Append(words[1..]); break;
        }
    }
}
