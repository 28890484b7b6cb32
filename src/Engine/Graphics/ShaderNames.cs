namespace Korvex.Engine.Graphics;

/// <summary>Numbers for the names of shader properties, so that setting one per frame compares no text.</summary>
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
