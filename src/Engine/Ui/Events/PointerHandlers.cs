namespace Korvex.Engine.Ui;

/// <summary>The pointer came over the object or something below it.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent e);
}

/// <summary>The pointer left the object and everything below it.</summary>
public interface IPointerExitHandler
{
    void OnPointerExit(PointerEvent e);
}

/// <summary>The object is the nearest that takes presses.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>The press that the object took has ended, wherever the pointer is.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released on the same object.</summary>
public interface IPointerClickHandler
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>A press that may become a drag.</summary>
public interface IInitializePotentialDragHandler
{
    void OnInitializePotentialDrag(PointerEvent e);
}

/// <summary>The pointer moved far enough; the object takes the drag.</summary>
public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEvent e);
}

/// <summary>The pointer moves during the object's drag.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent e);
}

/// <summary>The object's drag is over.</summary>
public interface IEndDragHandler
{
    void OnEndDrag(PointerEvent e);
}

/// <summary>Moves its content when the wheel turns over it.</summary>
public interface IWheelHandler
{
    bool ScrollsVertically { get; }

    bool ScrollsHorizontally { get; }

    /// <summary>Notches, up positive.</summary>
    void OnWheel(float notches);
}

/// <summary>Can hold the focus.</summary>
public interface ISelectHandler
{
    void OnSelect();
}

/// <summary>Lost the focus.</summary>
public interface IDeselectHandler
{
    void OnDeselect();
}

/// <summary>Enter was pressed while the object had the focus.</summary>
public interface ISubmitHandler
{
    void OnSubmit();
}
