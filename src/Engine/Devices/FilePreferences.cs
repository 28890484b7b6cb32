using System.Text.Json;
using System.Text.Json.Serialization;

namespace Korvex.Engine.Devices;

/// <summary>Preferences in a file, written at the end of each frame that changed them.</summary>
public sealed partial class FilePreferences : IPreferenceStore
{
    private readonly string _path;
    private readonly Dictionary<string, string> _texts;
    private bool _changed;
    private bool _hasFailed;

    public FilePreferences(string path)
    {
        _path = path;
        _texts = Read(path);
    }

    public bool Has(string key) => _texts.ContainsKey(key);

    public string? Get(string key) => _texts.GetValueOrDefault(key);

    public void Set(string key, string value)
    {
        if (_texts.TryGetValue(key, out var old) && old == value) return;
        _texts[key] = value;
        _changed = true;
    }

    public void Delete(string key) => _changed |= _texts.Remove(key);

    public void DeleteAll()
    {
        _changed |= _texts.Count > 0;
        _texts.Clear();
    }

    public void Flush()
    {
        if (!_changed) return;
        try
        {
            SafeFile.Write(_path, JsonSerializer.SerializeToUtf8Bytes(_texts, Json.Default.Texts));
            _changed = _hasFailed = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Every frame tries again until the disk takes it; a line for each would drown the log.
            if (!_hasFailed) EngineLog.Error($"The preferences are not saved: {exception.Message}");
            _hasFailed = true;
        }
    }

    private static Dictionary<string, string> Read(string path)
    {
        if (!File.Exists(path)) return [];
        try
        {
            return JsonSerializer.Deserialize(File.ReadAllBytes(path), Json.Default.Texts) ??
                throw new JsonException("it holds nothing");
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            SafeFile.SetAside(path, exception.Message);
            return [];
        }
    }

    /// <summary>Written by the compiler: finding out at run time how to read texts costs a tenth of a second at each start.</summary>
    [JsonSerializable(typeof(Dictionary<string, string>), TypeInfoPropertyName = "Texts")]
    private sealed partial class Json : JsonSerializerContext;
}
