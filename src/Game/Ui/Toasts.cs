using System.Runtime.CompilerServices;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Utils;

/// <summary>
/// Shows the toast whatever screen is open: as an element of its state, or alone on top when the open states have none. Not
/// every screen has one, and an error on those would never be seen.
/// </summary>
public static class Toasts
{
    // Each call takes several actions of the director. Those of another call between them would bring a second toast.
    private static readonly ConditionalWeakTable<IUiDirector, AsyncLock> _turns = [];

    public static async Task ShowToast(this IUiDirector director)
    {
        using var turn = await _turns.GetOrCreateValue(director).Lock();
        if (await IsFound(director.ShowElement<GenericToast>())) return;
        if (await IsFound(director.ShowElement<GenericToast>(statelessElement: true))) return;
        await director.AddStatelessElement<GenericToast>(UiTransitionSorting.Above);
    }

    /// <summary>The toast may have gone with its screen already.</summary>
    public static async Task HideToast(this IUiDirector director)
    {
        using var turn = await _turns.GetOrCreateValue(director).Lock();
        await IsFound(director.HideElement<GenericToast>());
        await IsFound(director.RemoveStatelessElement<GenericToast>());
    }

    /// <summary>The director says with this exception that no such element is open.</summary>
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
