using System.Runtime.CompilerServices;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Utils;

/// <summary>
/// Shows the toast on any screen: as an element of an open state, or as a stateless element when no open state has one.
/// Otherwise errors on such screens would never be seen.
/// </summary>
public static class Toasts
{
    // Each call takes several director actions; interleaved calls would create a second toast.
    private static readonly ConditionalWeakTable<IUiDirector, AsyncLock> _locks = [];

    public static async Task ShowToast(this IUiDirector director)
    {
        using var turn = await _locks.GetOrCreateValue(director).Lock();
        if (await IsFound(director.ShowElement<GenericToast>())) return;
        if (await IsFound(director.ShowElement<GenericToast>(statelessElement: true))) return;
        await director.AddStatelessElement<GenericToast>(UiTransitionSorting.Above);
    }

    /// <summary>The toast may already have closed with its screen.</summary>
    public static async Task HideToast(this IUiDirector director)
    {
        using var turn = await _locks.GetOrCreateValue(director).Lock();
        await IsFound(director.HideElement<GenericToast>());
        await IsFound(director.RemoveStatelessElement<GenericToast>());
    }

    /// <summary>The director throws this exception when no such element is open.</summary>
    private static async Task<bool> IsFound(Task action)
    {
        try
        {
            await action;
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }
}
