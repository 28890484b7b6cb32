using System.Collections;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>
/// Delays dependent steps until the structure models have loaded, and on a machine's first start the shaders are compiled, with a
/// timeout.
/// </summary>
public sealed class WaitForAssetLoadingStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.WaitForAssetLoading, null, initParams)
{
    private const double TimeoutSeconds = 20;

    protected override void RunLogicInternal() => QuendelContainer.Get<IRoutineRunner>().StartRoutine(Wait());

    private IEnumerator Wait()
    {
        var start = Time.ExactRealSeconds;
        while (!Assets.AreAssetsPreloaded || !StandardShaders.AreCompiled)
        {
            if (Time.ExactRealSeconds - start > TimeoutSeconds)
            {
                if (!Assets.AreAssetsPreloaded) Logger.Error("Exceeded maximum waiting time for asset preloading, some assets might not be loaded properly");
                break;
            }

            yield return null;
        }

        OnSuccess();
    }
}
