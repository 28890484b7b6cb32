namespace Korvex.Engine.Ui;

/// <summary>Dims non-interactable controls that have no animator of their own.</summary>
internal static class Dimmer
{
    private const float DimmedAlpha = 0.45f;

    public static void Show(Component control, bool dimmed)
    {
        var group = control.GetComponent<CanvasGroup>();
        if (group is null)
        {
            if (!dimmed) return;
            group = control.Owner.AddComponent<CanvasGroup>();
        }

        group.Alpha = dimmed ? DimmedAlpha : 1;
    }
}
