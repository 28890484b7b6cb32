using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.System.TextureCaching;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Begins an empty cache of downloaded pictures.</summary>
public sealed class TextureCacheDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.TextureCaching, null, initParams)
{
    protected override void RunLogicInternal()
    {
        // That of the start before would keep its pictures for good.
        GlobalServices.Get<ITextureCache>()?.Dispose();
        GlobalServices.Bind<ITextureCache>(new TextureCache());
        OnSuccess();
    }
}
