using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>The popup with any player's profile.</summary>
public sealed class PlayerProfileState : UiState<PlayerProfileStateElementReference, PlayerProfileStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate()
    {
        var profile = Elements.PlayerProfile;
        ContextRegistry.EnsureRegistered(profile?.Controller);
        ContextRegistry.EnsureRegistered(profile?.PlayerProfileStatsController);
        profile?.Controller?.Populate();
    }

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
