namespace Korvex.Engine.Graphics;

/// <summary>Maps shader property names to integer ids, so that per-frame code avoids string comparisons.</summary>
public static class ShaderNames
{
    private static readonly Dictionary<string, int> _ids = [];
    private static readonly List<string> _names = [];
    private static readonly Lock _gate = new();

    public static int Id(string name)
    {
        lock (_gate)
        {
            if (_ids.TryGetValue(name, out var id)) return id;
            _names.Add(name);
            return _ids[name] = _names.Count - 1;
        }
    }

    public static string Name(int id)
    {
        lock (_gate) return _names[id];
    }
}
