/*
 * Stores each record as one JSON string, written and read under a key that is built once per type
 * and then remembered. A missing or unreadable record yields the type's default, so callers must
 * expect null for classes and, for example, 0 for an int. An unreadable one is first moved to a
 * second key.
 */
using Korvex.Engine.Devices;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.System.Persistence;

/// <summary>Keeps records as JSON in the preferences, under a prefix and the record's type.</summary>
public sealed class PlayerPrefsPersistence(string keyPrefix) : IPersistence
{
    private static readonly ILogger _logger = LoggerProvider.Get<PlayerPrefsPersistence>();

    private readonly string _keyPrefix = keyPrefix;
    private readonly Dictionary<Type, string> _playerPrefStringKeys = [];

    private static IPreferenceStore Preferences => Machine.Preferences;

    public void PersistData<T>(T data) => Preferences.Set(GetPlayerPrefKeyFromType(typeof(T)), SerializationUtils.SerializeToString(data));

    public T? GetPersistedData<T>()
    {
        var key = GetPlayerPrefKeyFromType(typeof(T));
        if (Preferences.Get(key) is not { } text)
        {
            _logger.Warn("The data type: {0} was not found in PlayerPrefsPersistence. The default value was returned instead.", typeof(T).FullName);
            return default;
        }

        try
        {
            return SerializationUtils.DeserializeFromString<T>(text);
        }
        catch (Exception exception)
        {
            // Read at every start, so an unhandled error would lock the player out permanently.
            var aside = key + "_damaged";
            // Copied before the delete, so that the text is under at least one key throughout.
            Preferences.Set(aside, text);
            Preferences.Delete(key);
            _logger.Error(exception, "The stored record '{0}' cannot be read. It is kept as '{1}' and counts as absent.", key, aside);
            return default;
        }
    }

    public string GetPlayerPrefKeyFromType(Type type)
    {
        if (_playerPrefStringKeys.TryGetValue(type, out var known)) return known;
        // The simple name lacks the namespace, so A.Settings and B.Settings share one key. Record
        // types need distinct names, and renaming one leaves its stored record behind.
        var key = _keyPrefix + type.Name;
        _playerPrefStringKeys.Add(type, key);
        _logger.Trace("Caching PlayerPrefs key for type '{0}' = '{1}'", type.FullName, key);
        return key;
    }
}
