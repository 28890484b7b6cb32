/*
 * Reads and writes tutorial progress. The tutorial reference always goes into the route; the two
 * writing calls differ in how they pass modules. MarkTutorialProgression names one module in the
 * route and sends no body, while DebugSetTutorialProgression sends a set of modules and a
 * completed flag.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Tutorial;

namespace Nimbral.ClientAPI.Tutorial;

/// <inheritdoc/>
public sealed class TutorialApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), ITutorialApiAsync
{
    public async Task<TutorialProgressionsResponse> GetTutorialProgressions() =>
        await RestService.Send<TutorialProgressionsResponse>(HttpMethod.Get, Routes.Tutorial.GetTutorialProgression);

    /// <summary>
    /// Copies the set into the record, so a null set fails before anything is sent. The flag is
    /// sent as given and is not compared with the modules.
    /// </summary>
    public async Task<TutorialProgressionsResponse> DebugSetTutorialProgression(
        ResourceRef<TutorialResource> tutorialResourceRef, ISet<string> completedModules, bool completed) =>
        await RestService.Send<TutorialProgressionsResponse>(
            HttpMethod.Put,
            Routes.Tutorial.BuildSetTutorialProgression(tutorialResourceRef),
            new TutorialProgressionDto { CompletedModules = [.. completedModules], Completed = completed });

    public async Task<MarkTutorialProgressionResponse> MarkTutorialProgression(
        ResourceRef<TutorialResource> tutorialResourceRef, string module) =>
        await RestService.Send<MarkTutorialProgressionResponse>(
            HttpMethod.Post, Routes.Tutorial.BuildMarkTutorialProgression(tutorialResourceRef, module));
}
