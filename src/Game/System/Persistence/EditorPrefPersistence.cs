namespace Korvex.Vantor.System.Persistence;

/// <summary>Editor preferences. In the game itself reads always return the default.</summary>
public static class EditorPrefPersistence
{
    public static bool GetBool(string key, bool defaultValue) => defaultValue;

    public static void SetBool(string key, bool value)
    {
    }
}
