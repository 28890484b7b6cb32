/*
 * Checks that PlayerPrefsPersistence stores a record under its prefix plus the type name, and what
 * it returns when the entry is absent or unreadable.
 */
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.Tests.System;

public sealed class PlayerPrefsPersistenceTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TestHost _test = new();

    public void Dispose()
    {
        _test.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_record_is_kept_under_its_prefix()
    {
        new PlayerPrefsPersistence("DEV_").PersistData(new Sound(0.5f));

        Assert.Equal(new Sound(0.5f), new PlayerPrefsPersistence("DEV_").GetPersistedData<Sound>());
        // Another prefix means another key, so nothing is found; that gives null and a warning.
        Assert.Null(new PlayerPrefsPersistence("PROD_").GetPersistedData<Sound>());
        Assert.Contains(_log.Lines, static line => line.StartsWith("Warn The data type:"));
    }

    [Fact]
    public void A_damaged_record_is_set_aside_and_counts_as_absent()
    {
        var preferences = _test.Host.Services.Preferences;
        // The JSON breaks off in the middle of a number. Its text is moved unchanged to a key
        // ending in _damaged, and the original key is freed.
        preferences.Set("DEV_Sound", "{\"Volume\":0.");

        Assert.Null(new PlayerPrefsPersistence("DEV_").GetPersistedData<Sound>());

        Assert.False(preferences.Has("DEV_Sound"));
        Assert.Equal("{\"Volume\":0.", preferences.Get("DEV_Sound_damaged"));
        Assert.StartsWith("Error", _log.Lines[^1]);
    }

    private sealed record Sound(float Volume);
}
