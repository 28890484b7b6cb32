namespace Korvex.Engine.Devices;

/// <summary>In-memory preferences, for tests and tools.</summary>
public sealed class MemoryPreferences : IPreferenceStore
{
    private readonly Dictionary<string, string> _texts = [];

    public bool Has(string key) => _texts.ContainsKey(key);

    public string? Get(string key) => _texts.GetValueOrDefault(key);

    public void Set(string key, string value) => _texts[key] = value;

    public void Delete(string key) => _texts.Remove(key);

    public void DeleteAll() => _texts.Clear();

    public void Flush()
    {
    }
}
