/*
 * Looks up the ancestors' drag handlers once in Find and then relays the drag events to them. Find
 * must run first, because until then there are no handlers and the events go nowhere. It must run
 * again if the control moves to another parent, since the handlers are kept.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>
/// Forwards a drag that began on a control to the nearest ancestors that handle it, so that lists can be scrolled by
/// dragging their buttons.
/// </summary>
internal sealed class DragForwarding
{
    private IInitializePotentialDragHandler? _parentInitializePotentialDragHandler;
    private IDragHandler? _parentDragHandler;
    private IBeginDragHandler? _parentBeginDragHandler;
    private IEndDragHandler? _parentEndDragHandler;

    public void Find(SceneObject control)
    {
        // The four searches are independent, so the handlers may sit on different ancestors, and
        // some may be absent.
        _parentInitializePotentialDragHandler = control.GetComponentAbove<IInitializePotentialDragHandler>();
        _parentDragHandler = control.GetComponentAbove<IDragHandler>();
        _parentBeginDragHandler = control.GetComponentAbove<IBeginDragHandler>();
        _parentEndDragHandler = control.GetComponentAbove<IEndDragHandler>();
    }

    public void Initialize(PointerEvent e)
    {
        // Checked at the time of the event, since an ancestor can be destroyed after Find.
        if (!EngineObject.IsMissing(_parentInitializePotentialDragHandler)) _parentInitializePotentialDragHandler.OnInitializePotentialDrag(e);
    }

    public void Begin(PointerEvent e)
    {
        if (!EngineObject.IsMissing(_parentBeginDragHandler)) _parentBeginDragHandler.OnBeginDrag(e);
    }

    public void Drag(PointerEvent e)
    {
        if (!EngineObject.IsMissing(_parentDragHandler)) _parentDragHandler.OnDrag(e);
    }

    public void End(PointerEvent e)
    {
        if (!EngineObject.IsMissing(_parentEndDragHandler)) _parentEndDragHandler.OnEndDrag(e);
    }
}
