using System.Collections.Concurrent;

namespace Korvex.Engine.Animation;

/// <summary>Hashes parameter, state and tag names, identically for code and content.</summary>
public static class AnimatorNames
{
    private static readonly ConcurrentDictionary<int, string> _names = [];

    /// <summary>The same on every machine and never -1, which callers use for "none".</summary>
    public static int Hash(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        var result = hash == uint.MaxValue ? 0 : (int)hash;
        if (!_names.ContainsKey(result)) _names[result] = name;
        return result;
    }

    /// <summary>The name behind a hash, for error messages.</summary>
    internal static string NameOf(int hash) => _names.GetValueOrDefault(hash) ?? $"#{hash}";
}
