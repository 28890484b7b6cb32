/*
 * Collects the distinct source texts of all shader variants, writes them to a temporary folder and
 * passes them to glslangValidator in batches. Compile reads the compiler's output and traces each
 * error back to its shader and variant. Errors from reading and from compiling both go through
 * Report, which prints each message once and fills the set that decides the exit code.
 */
using System.Diagnostics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

// Compiles every shader in all passes and quality presets with the strict reference compiler: `dotnet run --project
// tools/ShaderCheck`. Needs glslangValidator (Debian package glslang-tools).
var folder = args.Length > 0 ? Path.Combine(args[0], "content") : DataFolders.FindContent();
var work = Directory.CreateTempSubdirectory("shaders");
var errors = new HashSet<string>();
var sources = new Dictionary<string, string>();
foreach (var path in Directory.EnumerateFiles(folder, "*.shader", SearchOption.AllDirectories).Order())
{
    try
    {
        var shader = ShaderReader.Read(Path.GetFileNameWithoutExtension(path), path);
        // The source text is the key, so variants that expand to the same text are compiled once,
        // under the description of the first.
        foreach (var defines in Variants(shader))
            foreach (var stage in Enum.GetValues<ShaderStage>())
                sources.TryAdd(shader.Source(stage, defines), $"{Path.GetRelativePath(folder, path)} ({stage}; {string.Join(", ", defines)})");
    }
    catch (InvalidDataException exception)
    {
        Report($"content/{Path.GetRelativePath(folder, path)}: {exception.Message}");
    }
}

foreach (var (text, description) in sources)
{
    // The compiler tells the shader stage from the file extension.
    var extension = text.Contains("#define VERTEX\n") ? "vert" : "frag";
    // The description goes last in the file, because Compile reads it back from the last line. The
    // hash differs between processes, but the names are only used within this run.
    File.WriteAllText(Path.Combine(work.FullName, $"{text.GetHashCode():x8}{text.Length}.{extension}"), $"{text}\n// {description}\n");
}
// Batches keep the command line within the system's length limit.
foreach (var batch in Directory.GetFiles(work.FullName).Chunk(200)) Compile(batch);
work.Delete(true);
Console.WriteLine($"{sources.Count} shader variants compiled, {errors.Count} errors.");
// Finding no shader at all counts as a failure, so a wrong folder cannot pass as success.
return errors.Count == 0 && sources.Count > 0 ? 0 : 1;

void Compile(string[] files)
{
    var start = new ProcessStartInfo("glslangValidator") { RedirectStandardOutput = true };
    foreach (var file in files) start.ArgumentList.Add(file);
    using var process = Process.Start(start) ?? throw new InvalidOperationException("glslangValidator could not be started.");
    var currentFile = "";
    // Reading to the end comes before the wait, since a compiler blocked on a full pipe would
    // never exit.
    foreach (var line in process.StandardOutput.ReadToEnd().Split('\n'))
    {
        // The output names a file before its messages, so the last name seen owns the errors that
        // follow.
        if (files.Contains(line.Trim())) currentFile = line.Trim();
        else if (line.StartsWith("ERROR:") && line.Contains(" : ") && !line.Contains("compilation terminated"))
        {
            var source = File.ReadAllText(currentFile);
            Report(ShaderReader.NameFiles(line["ERROR: ".Length..], source).Trim(), source.TrimEnd().Split('\n').Last());
        }
    }

    process.WaitForExit();
    // Covers a compiler that fails without an error line that was recognized above.
    if (process.ExitCode != 0 && errors.Count == 0) Report($"glslangValidator exited with code {process.ExitCode}");
}

// Most mistakes break many variants, of which the first is enough.
void Report(string message, string variant = "")
{
    if (errors.Add(message)) Console.Error.WriteLine($"{message} {variant}".TrimEnd());
}

static IEnumerable<List<string>> Variants(Shader shader)
{
    foreach (var preset in Quality.Presets)
        foreach (var pass in Enum.GetValues<ShaderPass>())
        {
            // The passes other than Own apply only to shaders whose text mentions PASS_COLOR.
            if (pass != ShaderPass.Own && !shader.Text.Contains("PASS_COLOR")) continue;
            var plain = ShaderDefines.For(pass, preset);
            yield return plain;
            // Keywords are tried one at a time, not combined: two keywords give three variants for
            // each pass and preset.
            foreach (var keyword in shader.Keywords) yield return [.. plain, keyword];
        }
}
