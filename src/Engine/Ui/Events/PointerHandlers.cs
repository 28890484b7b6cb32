namespace Korvex.Engine.Ui;

/// <summary>Called when the pointer enters the object or a descendant.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent e);
}

/// <summary>Called when the pointer has left the object and all its descendants.</summary>
public interface IPointerExitHandler
{
    void OnPointerExit(PointerEvent e);
}

/// <summary>Called on the nearest object that handles presses.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>Called when the object's press ends, wherever the pointer is.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Called when the pointer is pressed and released on the same object.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>Called on a press that may become a drag.</summary>
public interface IInitializePotentialDragHandler
{
    void OnInitializePotentialDrag(PointerEvent e);
}

/// <summary>Called when the pointer passes the drag threshold.</summary>
public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEvent e);
}

/// <summary>Called when the pointer moves during the object's drag.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent e);
}

/// <summary>Called when the object's drag ends.</summary>
public interface IEndDragHandler
{
    void OnEndDrag(PointerEvent e);
}

/// <summary>Handles the mouse wheel while the pointer is over the object.</summary>
public interface IWheelHandler
{
    bool ScrollsVertically { get; }

    bool ScrollsHorizontally { get; }

    /// <summary>Notches, up positive.</summary>
    void OnWheel(float notches);
}

/// <summary>Called when the object gains the focus. Implementing this makes it focusable.</summary>
public interface ISelectHandler
{
    void OnSelect();
}

/// <summary>Called when the object loses the focus.</summary>
public interface IDeselectHandler
{
    void OnDeselect();
}

/// <summary>Called when Enter is pressed while the object has the focus.</summary>
public interface ISubmitHandler
{
    void OnSubmit();
}
