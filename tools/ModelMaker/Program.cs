using Korvex.ModelMaker;
using Korvex.ModelMaker.Workshop;

// Regenerates the models: `dotnet run --project tools/ModelMaker`, optionally with the names of the models to make. A building's name
// makes both its House_ and its Plot_ model. To replace a model by hand, save a file of the same name from any modelling program and
// delete its recipe here.
var models = Path.Combine(CheckoutFolder(), "content", "Models");
var recipes = Catalogue.Recipes.ToList();
if (args.FirstOrDefault(name => !recipes.Exists(recipe => IsNamed(recipe, name))) is { } unknown)
{
    var similar = recipes.Where(recipe => recipe.Name.Contains(unknown, StringComparison.OrdinalIgnoreCase)).Select(recipe => recipe.Name).Distinct().ToList();
    Console.Error.WriteLine($"There is no model '{unknown}' in tools/ModelMaker/Catalogue.cs." + (similar.Count == 0 ? "" : $" Similar: {string.Join(", ", similar)}."));
    return 2;
}

var made = 0;
var bytes = 0L;
foreach (var recipe in recipes)
{
    if (args.Length > 0 && !args.Any(name => IsNamed(recipe, name))) continue;
    var folder = Directory.CreateDirectory(Path.Combine(models, recipe.Folder)).FullName;
    var path = Path.Combine(folder, recipe.FileName);
    var bench = recipe.Make();
    GlbFile.Write(path, Path.GetFileNameWithoutExtension(path), bench);
    var triangles = bench.Triangles + bench.MovingParts.Sum(part => part.Bench.Triangles);
    Console.WriteLine($"{triangles,6} triangles  {new FileInfo(path).Length / 1024,4} KB  {recipe.Folder}/{recipe.FileName}");
    bytes += new FileInfo(path).Length;
    made++;
}
Console.WriteLine($"{made} models, {bytes / 1024} KB");
return 0;

static bool IsNamed(Recipe recipe, string name) => recipe.Name == name || recipe.Name.EndsWith($"_{name}", StringComparison.Ordinal);

static string CheckoutFolder()
{
    for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        if (File.Exists(Path.Combine(folder.FullName, "Vantor.slnx"))) return folder.FullName;
    throw new DirectoryNotFoundException("No folder above the program holds Vantor.slnx.");
}
