namespace Korvex.Vantor.Core.Shared.DisplayElements;

/// <summary>A list item that is reused.</summary>
public interface IResettableItem
{
    /// <summary>Drops the subscribers, so that a reused item never calls a previous owner.</summary>
    void Reset();
}

/// <summary>A control that can be locked.</summary>
public interface IInteractable
{
    void SetInteractable(bool interactable);
}

/// <summary>A control that code can switch on and off.</summary>
public interface ITogglable
{
    void SetToggleState(bool isOn);
}

/// <summary>A pooled list item that shows one resource.</summary>
public interface IResourceListItem<TResourceRef> : IResettableItem
{
    TResourceRef Resource { get; }

    void Initialize(TResourceRef resourceRef);
}

/// <summary>A pooled list item with a toggle.</summary>
public interface ITogglableResourceListItem<TResourceRef> : ITogglable, IInteractable, IResourceListItem<TResourceRef>
{
    event Action<bool, TResourceRef>? OnToggled;
}
