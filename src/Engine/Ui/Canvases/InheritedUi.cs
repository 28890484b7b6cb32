namespace Korvex.Engine.Ui;

/// <summary>What an object of the interface takes from the objects above it.</summary>
internal readonly record struct InheritedUi(int Stamp, Canvas? Canvas, float Alpha, bool BlocksHits, RectMask? Mask, bool HasRaycaster,
    bool IsLocked)
{
    /// <summary>Grows whenever a canvas, group or mask comes, goes, moves or changes; older answers are then computed anew.</summary>
    public static int CurrentStamp { get; private set; } = 1;

    public static void Change() => CurrentStamp++;

    public static InheritedUi Of(SceneObject owner, RectTransform? parent)
    {
        var (canvas, alpha, blocks, mask, raycaster, locked) = (default(Canvas), 1f, true, default(RectMask), false, false);
        if (parent is not null) (_, canvas, alpha, blocks, mask, raycaster, locked) = parent.Inherited;
        var components = owner.Components;
        for (var i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case Canvas { IsDoomed: false } own:
                    canvas = own;
                    break;
                case CanvasGroup { IsDoomed: false, Enabled: true } group:
                    alpha *= group.Alpha;
                    blocks &= group.BlocksHits;
                    break;
                case RectMask { IsDoomed: false, Enabled: true } own:
                    mask = own;
                    break;
                case GraphicRaycaster { IsDoomed: false } own:
                    raycaster = true;
                    locked |= !own.Enabled;
                    break;
            }
        }

        return new InheritedUi(CurrentStamp, canvas, alpha, blocks, mask, raycaster, locked);
    }
}
