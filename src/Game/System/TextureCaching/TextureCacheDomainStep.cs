using Korvex.Vantor.System.TextureCaching;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the cache for pictures that the backend serves.</summary>
public sealed class TextureCacheDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.TextureCaching, null, initParams)
{
    protected override void RunLogicInternal()
    {
        // The cache from before a soft reset would leak its textures.
        GlobalServices.Get<ITextureCache>()?.Dispose();
        GlobalServices.Bind<ITextureCache>(new TextureCache());
        OnSuccess();
    }
}
