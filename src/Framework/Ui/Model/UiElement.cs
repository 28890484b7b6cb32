using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Root component of a piece of UI that the director shows and hides: a panel, a bar, a popup.</summary>
public class UiElement : Component
{
    private Canvas? _canvas;
    private CanvasGroup? _canvasGroup;
    private Animator? _animator;
    private GraphicRaycaster? _graphicRaycaster;

    public UiElementDefinition Definition { get; set; } = null!;

    public UiVisibility Visibility { get; set; }

    public Canvas? Canvas => Own(ref _canvas);

    public CanvasGroup? CanvasGroup => Own(ref _canvasGroup);

    public Animator? Animator => Own(ref _animator);

    public GraphicRaycaster? GraphicRaycaster => Own(ref _graphicRaycaster);

    /// <summary>Names of the input locks held on this element.</summary>
    internal HashSet<string> InputLocks { get; } = [];

    /// <summary>Returns a copy.</summary>
    public HashSet<string> GetInputLocks() => [.. InputLocks];

    public virtual void PreShow()
    {
    }

    public virtual void PostShow()
    {
    }

    public virtual void PreHide()
    {
    }

    public virtual void PostHide()
    {
    }

    private T? Own<T>(ref T? known)
        where T : Component
    {
        if (IsMissing(known)) known = GetComponent<T>();
        return known;
    }
}
