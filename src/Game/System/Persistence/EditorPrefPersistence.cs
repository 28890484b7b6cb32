namespace Korvex.Vantor.System.Persistence;

/// <summary>Preferences of the makers' editor. The game itself only ever gets the default.</summary>
public static class EditorPrefPersistence
{
    public static bool GetBool(string key, bool defaultValue) => defaultValue;

    public static void SetBool(string key, bool value)
    {
    }
}
