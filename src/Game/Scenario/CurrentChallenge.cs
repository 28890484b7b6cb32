using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Persistence.DataAccess;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>What the scenario's steps need to know of the challenge that the player enters.</summary>
internal static class CurrentChallenge
{
    /// <summary>Null without a challenge, or when balancing data does not know it.</summary>
    public static ChallengeResource? Resource => DataReaders.Cache.Find<ChallengesDataReader>()?.GetCurrentChallenge()?.ResourceRef.GetNull();

    /// <summary>Null when there is no challenge or no such asset. Says nothing when the area was left meanwhile.</summary>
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
