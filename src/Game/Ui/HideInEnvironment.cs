namespace Korvex.Vantor.Global.UI;

/// <summary>Where the game runs: in an authoring tool, or as a built program.</summary>
[Flags]
public enum RuntimeEnvironment
{
    Editor = 1,
    Build = 2,
    ReleaseBuild = 4,
}

/// <summary>
/// Deactivates its object in built programs. For objects that only help while a screen is authored. Not used by the game.
/// </summary>
public sealed class HideInEnvironment : Component
{
    [Authored] private RuntimeEnvironment _runtimeEnvironment = default;

    public bool HasToHide() => (_runtimeEnvironment & (RuntimeEnvironment.Build | RuntimeEnvironment.ReleaseBuild)) != 0;

    protected override void OnCreated()
    {
        if (HasToHide()) Owner.SetActive(false);
    }
}
