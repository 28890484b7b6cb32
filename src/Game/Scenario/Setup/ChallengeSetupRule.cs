using Korvex.Engine.Content;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>Reports challenges without a sky profile, which the game would show in plain default light.</summary>
internal sealed class ChallengeSetupRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is ChallengeSetupSettings { EnvironmentSettings.Profile: null }) check.Report(entry, "the challenge has no _skyProfile");
        }
    }
}
