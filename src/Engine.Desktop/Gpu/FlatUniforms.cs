using System.Text;
using System.Text.RegularExpressions;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Hands the uniforms of a full-screen pass on from its vertex to its fragment stage, as flat varyings. Mesa's software driver reads
/// each component of a uniform again for every pixel, which can take longer than the shader's own work.
/// </summary>
internal static partial class FlatUniforms
{
    private const string Prefix = "drawn_";

    /// <summary>Rewrites a program whose stages share one source.</summary>
    public static (string Vertex, string Fragment) Apply(string vertex, string fragment)
    {
        var types = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (Match match in Declaration().Matches(fragment)) types[match.Groups["name"].Value] = match.Groups["type"].Value;
        if (types.Count == 0) return (vertex, fragment);

        fragment = Declaration().Replace(fragment, "flat in ${type} ${name};");
        fragment = Regex.Replace(fragment, $@"\b({string.Join('|', types.Keys)})\b", Prefix + "$1");

        // A declaration may belong to the fragment stage only, so all move to the top. The linker drops what is not read.
        var firstLine = vertex.IndexOf('\n') + 1;
        var changed = new StringBuilder(vertex, 0, firstLine, vertex.Length * 2);
        foreach (var (name, type) in types) changed.Append($"uniform {type} {name}; flat out {type} {Prefix}{name};\n");
        changed.Append(Declaration().Replace(vertex[firstLine..], "").Replace("void main()", "void transform()", StringComparison.Ordinal));
        changed.Append("\nvoid main()\n{\n    transform();\n");
        foreach (var name in types.Keys) changed.Append($"    {Prefix}{name} = {name};\n");
        return (changed.Append("}\n").ToString(), fragment);
    }

    [GeneratedRegex(@"\buniform (?<type>float|int|vec2|vec3|vec4|mat4) (?<name>\w+);")]
    private static partial Regex Declaration();
}
