namespace Korvex.Engine.Animation;

/// <summary>Hashes parameter, state and tag names, identically for code and content.</summary>
public static class AnimatorNames
{
    /// <summary>The same on every machine and never -1, which callers use for "none".</summary>
    public static int Hash(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return hash == uint.MaxValue ? 0 : (int)hash;
    }
}
