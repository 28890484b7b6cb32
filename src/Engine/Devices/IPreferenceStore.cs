namespace Korvex.Engine.Devices;

/// <summary>Text by key, kept between runs. A missing key differs from an empty text.</summary>
public interface IPreferenceStore
{
    bool Has(string key);

    string? Get(string key);

    void Set(string key, string value);

    void Delete(string key);

    void DeleteAll();

    /// <summary>Writes what changed since the last call; the host calls it at the end of each frame and at quit.</summary>
    void Flush();
}
