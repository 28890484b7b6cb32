using Korvex.SoundMaker;

// Renders the recipes to content/Audio/Clips and prints the levels of the encoded files. Run it from the repository's root;
// arguments select sounds by prefix. Needs the Debian packages fluidsynth, fluid-soundfont-gm and vorbis-tools.
const string Recipes = "tools/SoundMaker/Recipes";
const string Output = "content/Audio/Clips";

var recipes = Directory.GetFiles(Recipes, "*.txt").Order().SelectMany(Recipe.ReadAll)
    .Where(recipe => args.Length == 0 || args.Any(prefix => recipe.Name.StartsWith(prefix, StringComparison.Ordinal)))
    .ToList();
if (recipes.Count == 0)
{
    Console.Error.WriteLine("No sound matches. Usage: SoundMaker [PREFIX...], such as Sound_Click or Music");
    return 2;
}

Console.WriteLine($"{"",-20} {"s",6} {"peak",6} {"rms",6} {"edge",6}");
foreach (var recipe in recipes)
{
    for (var variant = 0; variant < recipe.Variants.Count; variant++)
    {
        var name = recipe.Variants.Count == 1 ? recipe.Name : recipe.Name + (variant + 1);
        var path = Path.Combine(Output, name + ".ogg");
        ExternalTools.Encode(Mixdown.Render(recipe, variant), path);
        var decoded = ExternalTools.Decode(path, recipe.Channels, recipe.Rate);
        var edge = recipe.LoopBeats > 0 ? decoded.SeamStep : decoded.EndLevel;
        Console.WriteLine($"{name,-20} {decoded.Seconds,6:0.00} {Decibels(decoded.Peak),6:0.0} {Decibels(decoded.Loudness(recipe.LoopBeats > 0)),6:0.0} {Decibels(edge),6:0}");
    }
}

return 0;

static float Decibels(float amplitude) => 20 * MathF.Log10(Math.Max(amplitude, 1e-5f));
