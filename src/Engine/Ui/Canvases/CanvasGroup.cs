namespace Korvex.Engine.Ui;

/// <summary>Fades a whole subtree and decides whether the pointer can hit it.</summary>
public sealed class CanvasGroup : Component
{
    [Authored] private float _alpha = 1;
    [Authored("_blocksRaycasts")] private bool _blocksHits = true;
    private float _notifiedAlpha = 1;
    private bool _notifiedBlocksHits = true;

    /// <summary>0 to 1; multiplied by the alpha of all ancestor groups.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            _alpha = Math.Clamp(value, 0, 1);
            NotifyIfChanged();
        }
    }

    /// <summary>If false, the pointer passes through this whole subtree.</summary>
    public bool BlocksHits
    {
        get => _blocksHits;
        set
        {
            _blocksHits = value;
            NotifyIfChanged();
        }
    }

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Invalidate();
    }

    internal override void FlagChanged() => InheritedUi.Invalidate();

    protected override void OnCreated() => (_notifiedAlpha, _notifiedBlocksHits) = (_alpha, _blocksHits);

    protected override void OnEnabled() => NotifyChanged();

    protected override void OnDisabled() => NotifyChanged();

    protected internal override void OnValuesAnimated() => NotifyIfChanged();

    /// <summary>Notifies only on an actual change, because some listeners respond by changing the group again.</summary>
    private void NotifyIfChanged()
    {
        if (_alpha == _notifiedAlpha && _blocksHits == _notifiedBlocksHits) return;
        (_notifiedAlpha, _notifiedBlocksHits) = (_alpha, _blocksHits);
        NotifyChanged();
    }

    private void NotifyChanged()
    {
        InheritedUi.Invalidate();
        if (Owner is null) return;
        if (Owner.Transform is RectTransform { Canvas: { } canvas }) canvas.MarkRedraw();
        HookBroadcast.ToSubtree(Owner, Hooks.GroupChanged);
    }
}
