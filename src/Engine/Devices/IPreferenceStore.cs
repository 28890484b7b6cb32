namespace Korvex.Engine.Devices;

/// <summary>A persistent key-value store of strings. A missing key differs from an empty string.</summary>
public interface IPreferenceStore
{
    bool Has(string key);

    string? Get(string key);

    void Set(string key, string value);

    void Delete(string key);

    void DeleteAll();

    /// <summary>Writes the changes since the last call; the host calls it at the end of each frame and at quit.</summary>
    void Flush();
}
