using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Tutorial;

namespace Nimbral.ClientAPI.Tutorial;

/// <summary>Reads and records the player's tutorial progress.</summary>
public interface ITutorialApiAsync
{
    Task<TutorialProgressionsResponse> GetTutorialProgressions();

    Task<TutorialProgressionsResponse> DebugSetTutorialProgression(
        ResourceRef<TutorialResource> tutorialResourceRef, ISet<string> completedModules, bool completed);

    /// <summary>Records a finished module and grants its rewards.</summary>
    Task<MarkTutorialProgressionResponse> MarkTutorialProgression(
        ResourceRef<TutorialResource> tutorialResourceRef, string module);
}
