using System.Diagnostics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

// Compiles every shader of the content as strictly as any graphics driver would, in all passes and qualities:
// `dotnet run --project tools/ShaderCheck`. Needs glslangValidator, which Debian has in the package glslang-tools.
var folder = args.Length > 0 ? Path.Combine(args[0], "content") : DataFolders.FindContent();
var work = Directory.CreateTempSubdirectory("shaders");
var faults = 0;
var texts = new Dictionary<string, string>();
foreach (var path in Directory.EnumerateFiles(folder, "*.shader", SearchOption.AllDirectories).Order())
{
    try
    {
        var shader = ShaderReader.Read(Path.GetFileNameWithoutExtension(path), path);
        foreach (var defines in Variants(shader))
            foreach (var stage in Enum.GetValues<ShaderStage>())
                texts.TryAdd(shader.Source(stage, defines), $"{Path.GetRelativePath(folder, path)} ({stage}; {string.Join(", ", defines)})");
    }
    catch (InvalidDataException exception)
    {
        Report($"content/{Path.GetRelativePath(folder, path)}: {exception.Message}");
    }
}

foreach (var (text, about) in texts)
{
    var ending = text.Contains("#define VERTEX\n") ? "vert" : "frag";
    File.WriteAllText(Path.Combine(work.FullName, $"{text.GetHashCode():x8}{text.Length}.{ending}"), $"{text}\n// {about}\n");
}
foreach (var batch in Directory.GetFiles(work.FullName).Chunk(200)) Compile(batch);
work.Delete(true);
Console.WriteLine($"{texts.Count} shader texts compiled, {faults} with faults.");
return faults == 0 && texts.Count > 0 ? 0 : 1;

void Compile(string[] files)
{
    var start = new ProcessStartInfo("glslangValidator") { RedirectStandardOutput = true };
    foreach (var file in files) start.ArgumentList.Add(file);
    using var process = Process.Start(start) ?? throw new InvalidOperationException("glslangValidator does not start.");
    var file1 = "";
    foreach (var line in process.StandardOutput.ReadToEnd().Split('\n'))
    {
        if (files.Contains(line.Trim())) file1 = line.Trim();
        else if (line.StartsWith("ERROR:") && line.Contains(" : ")) Report($"{File.ReadLines(file1).Last()}: {line}");
    }

    process.WaitForExit();
    if (process.ExitCode != 0 && faults == 0) Report($"glslangValidator ended with {process.ExitCode}");
}

void Report(string message)
{
    faults++;
    Console.Error.WriteLine(message);
}

static IEnumerable<List<string>> Variants(Shader shader)
{
    foreach (var preset in Quality.Presets)
        foreach (var pass in Enum.GetValues<ShaderPass>())
        {
            if (pass != ShaderPass.Own && !shader.Text.Contains("PASS_COLOR")) continue;
            var plain = ShaderDefines.For(pass, preset);
            yield return plain;
            foreach (var keyword in shader.Keywords) yield return [.. plain, keyword];
        }
}
