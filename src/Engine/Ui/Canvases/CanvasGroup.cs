namespace Korvex.Engine.Ui;

/// <summary>Fades a whole subtree and decides whether the pointer can hit it.</summary>
public sealed class CanvasGroup : Component
{
    [Authored] private float _alpha = 1;
    [Authored("_blocksRaycasts")] private bool _blocksHits = true;
    private float _toldAlpha = 1;
    private bool _toldBlocksHits = true;

    /// <summary>0 to 1; the alphas of all groups above multiply.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            _alpha = Math.Clamp(value, 0, 1);
            Tell();
        }
    }

    /// <summary>Off: nothing at or below the object is hit.</summary>
    public bool BlocksHits
    {
        get => _blocksHits;
        set
        {
            _blocksHits = value;
            Tell();
        }
    }

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Change();
    }

    internal override void FlagChanged() => InheritedUi.Change();

    protected override void OnCreated() => (_toldAlpha, _toldBlocksHits) = (_alpha, _blocksHits);

    protected override void OnEnabled() => Change();

    protected override void OnDisabled() => Change();

    protected internal override void OnValuesAnimated() => Tell();

    /// <summary>Only a real change is told, because some listeners answer one change with another.</summary>
    private void Tell()
    {
        if (_alpha == _toldAlpha && _blocksHits == _toldBlocksHits) return;
        (_toldAlpha, _toldBlocksHits) = (_alpha, _blocksHits);
        Change();
    }

    private void Change()
    {
        InheritedUi.Change();
        if (Owner is null) return;
        if (Owner.Transform is RectTransform { Canvas: { } canvas }) canvas.MarkRedraw();
        Notices.SendBelow(Owner, Hooks.GroupChanged);
    }
}
