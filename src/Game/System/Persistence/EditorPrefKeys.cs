namespace Korvex.Vantor.System.Persistence;

/// <summary>The keys of <see cref="EditorPrefPersistence"/>'s values.</summary>
public static class EditorPrefKeys
{
    public const string SAVE_CHALLENGE = "save_challenge_editor_pref_key";
}
