using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Reads a shader file. In addition to GLSL it supports three directives: <c>#include "Other.glsl"</c>, <c>#pragma property NAME
/// KIND DEFAULT "attribute" ...</c> and <c>#pragma keyword NAME</c>.
/// </summary>
public static partial class ShaderReader
{
    /// <param name="name">Used in messages and by code that looks a shader up.</param>
    /// <param name="path">The file; includes are resolved relative to it.</param>
    /// <exception cref="InvalidDataException">A directive is invalid; the message names the file and line.</exception>
    public static Shader Read(string name, string path)
    {
        var text = new StringBuilder();
        var properties = new List<ShaderProperty>();
        var keywords = new List<string>();
        Append(path, [], text, properties, keywords);
        return new Shader(name, text.ToString(), properties, keywords);
    }

    /// <summary>Puts file names into a compiler's messages, which give only a file's number, as in "3:154".</summary>
    public static string NameFiles(string messages, string source)
    {
        var names = FileNumber().Matches(source).ToDictionary(static match => match.Groups["number"].Value, static match => match.Groups["name"].Value);
        return Place().Replace(messages, place => names.TryGetValue(place.Groups["file"].Value, out var name) ? name + place.Groups["line"].Value : place.Value);
    }

    private static void Append(string path, HashSet<string> included, StringBuilder into, List<ShaderProperty> properties, List<string> keywords)
    {
        if (!included.Add(Path.GetFullPath(path))) return;
        var number = 0;
        var hasIncludes = false;
        var source = included.Count;    // not from 0, to which Mesa attributes errors in any file
        into.Append(CultureInfo.InvariantCulture, $"// file {source}: {Path.GetFileName(path)}\n#line 1 {source}\n");
        foreach (var line in File.ReadLines(path))
        {
            number++;
            if (Include().Match(line) is { Success: true } include)
            {
                var other = Path.Combine(Path.GetDirectoryName(path)!, include.Groups[1].Value);
                if (!File.Exists(other)) throw Error(path, number, $"there is no file '{include.Groups[1].Value}'");
                Append(other, included, into, properties, keywords);
                into.Append(CultureInfo.InvariantCulture, $"#line {number + 1} {source}\n");
                hasIncludes = true;
                continue;
            }

            if (Property().Match(line) is { Success: true } property) properties.Add(ReadProperty(property, path, number));
            else if (Keyword().Match(line) is { Success: true } keyword) keywords.Add(keyword.Groups[1].Value);
            else
            {
                into.Append(line).Append('\n');

                // An include in a branch that is not compiled is skipped with its #line directives, but its lines still count.
                if (hasIncludes && BranchEnd().IsMatch(line)) into.Append(CultureInfo.InvariantCulture, $"#line {number + 1} {source}\n");
                continue;
            }

            into.Append('\n');
        }
    }

    private static ShaderProperty ReadProperty(Match match, string path, int line)
    {
        var numbers = new List<float>();
        foreach (var token in match.Groups["default"].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            numbers.Add(float.TryParse(token, CultureInfo.InvariantCulture, out var number)
                ? number
                : throw Error(path, line, $"'{token}' is not a number"));
        var vector = new Vector4(At(0), At(1), At(2), At(3));
        var value = match.Groups["kind"].Value switch
        {
            "Float" => ShaderValue.Of(vector.X),
            "Int" => ShaderValue.Of((int)vector.X),
            "Vector" => ShaderValue.Of(vector),
            "Color" => ShaderValue.Of(Color.From(vector)),
            "Matrix" => ShaderValue.Of(Matrix4x4.Identity),
            "Texture" => ShaderValue.Of((Texture?)null),
            var kind => throw Error(path, line, $"'{kind}' is not a valid property kind"),
        };
        return new ShaderProperty(match.Groups["name"].Value, value,
            [.. match.Groups["attribute"].Captures.Select(static c => c.Value)]);

        float At(int index) => index < numbers.Count ? numbers[index] : 0;
    }

    private static InvalidDataException Error(string path, int line, string message) =>
        new($"{Path.GetFileName(path)}, line {line}: {message}.");

    [GeneratedRegex("""^// file (?<number>\d+): (?<name>.+)$""", RegexOptions.Multiline)]
    private static partial Regex FileNumber();

    [GeneratedRegex("""\b(?<file>\d+)(?<line>:\d+)""")]
    private static partial Regex Place();

    [GeneratedRegex("""^\s*#\s*(else|elif|endif)\b""")]
    private static partial Regex BranchEnd();

    [GeneratedRegex("""^\s*#include\s+"([^"]+)"\s*$""")]
    private static partial Regex Include();

    [GeneratedRegex("""^\s*#pragma\s+property\s+(?<name>\w+)\s+(?<kind>\w+)(?<default>[^"]*)(?:"(?<attribute>[^"]*)"\s*)*$""")]
    private static partial Regex Property();

    [GeneratedRegex("""^\s*#pragma\s+keyword\s+(\w+)\s*$""")]
    private static partial Regex Keyword();
}
