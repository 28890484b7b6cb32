using System.Text;

namespace Korvex.Quendel.DevCon;

/// <summary>The user's "#key" variables, which turn into their values while they are typed.</summary>
internal sealed class TerminalVariables
{
    private readonly Dictionary<string, string> _values = [];

    /// <summary>Returns the variable's name.</summary>
    public string Set(string key, string value)
    {
        var name = "#" + key.Replace("#", "");
        _values[name] = value;
        return name;
    }

    /// <summary>
    /// Replaces only names that overlap what an edit inserted. Otherwise a value that contains its own name would grow with
    /// every key.
    /// </summary>
    public string Expand(string before, string after)
    {
        if (_values.Count == 0) return after;
        var editStart = before.AsSpan().CommonPrefixLength(after);
        var editEnd = after.Length;
        for (var old = before.Length; old > editStart && editEnd > editStart && before[old - 1] == after[editEnd - 1]; old--) editEnd--;

        var result = new StringBuilder();
        for (var i = 0; i < after.Length;)
        {
            var name = LongestNameAt(after, i);
            if (name is not null && i < editEnd && i + name.Length > editStart)
            {
                result.Append(_values[name]);
                i += name.Length;
            }
            else result.Append(after[i++]);
        }

        return result.ToString();
    }

    private string? LongestNameAt(string text, int index) =>
        _values.Keys.Where(name => text.AsSpan(index).StartsWith(name)).MaxBy(static name => name.Length);
}
