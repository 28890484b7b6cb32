namespace Korvex.Vantor.System.Persistence;

/// <summary>The settings that authoring tools can store for the game.</summary>
public static class EditorPrefKeys
{
    public const string SAVE_CHALLENGE = "save_challenge_editor_pref_key";
}
