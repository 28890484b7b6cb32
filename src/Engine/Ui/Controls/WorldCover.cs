namespace Korvex.Engine.Ui;

/// <summary>
/// While it is enabled, no press reaches the world, but all controls still work. For a question that closes at a press beside it.
/// </summary>
public sealed class WorldCover : Component
{
    protected override void OnEnabled() => EventSystem.Current.WorldCovers++;

    protected override void OnDisabled() => EventSystem.Current.WorldCovers--;
}
