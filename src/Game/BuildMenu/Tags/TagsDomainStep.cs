/*
 * Makes the tag tables available at startup: a reader and a writer share one model, and the
 * service fills it through the writer.
 */
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Core.ChallengeTags.Services;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Prepares the lookup tables between structures and their tags.</summary>
public sealed class TagsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Tags, [ApplicationSteps.Balancing], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<ApplicationDataModel>().TagsModel.TransientModel;
        DataReaders.Cache.Add(new TagsDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<TagsDataReader>);
        var service = new TagsService(new TagsDataWriter(model));
        InitParams.ServiceLocator.Bind<ITagsService>(service, Scope);
        // Reads the balancing data, hence the dependency on that step, and has to finish before
        // OnSuccess reports this one as done.
        service.Initialize();
        OnSuccess();
    }
}
