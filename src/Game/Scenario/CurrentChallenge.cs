using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Gives the scenario's loading steps access to the challenge being entered.</summary>
internal static class CurrentChallenge
{
    /// <summary>Null without a challenge, or when it is not in the balancing data.</summary>
    public static ChallengeResource? Resource => DataReaders.Cache.Find<ChallengesDataReader>()?.GetCurrentChallenge()?.ResourceRef.GetNull();

    /// <summary>
    /// Passes null when there is no challenge or no such asset. Does not call back if the area was left in the meantime.
    /// </summary>
    public static void LoadSetup(LoadingStepInitParams area, Action<ChallengeSetupSettings?> callback)
    {
        if (Resource is { } resource) Assets.LoadAsset<ChallengeSetupSettings>(resource.ChallengeSetup.AssetId, Arrive);
        else callback(null);

        void Arrive(ChallengeSetupSettings? setup)
        {
            if (!area.IsAreaLeft) callback(setup);
        }
    }
}
