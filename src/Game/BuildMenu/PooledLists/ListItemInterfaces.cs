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

/// <summary>What a <see cref="ResourceListDisplay"/> needs of its items to fill and reuse them.</summary>
public interface IResourceListItem<TResourceRef> : IResettableItem
{
    TResourceRef Resource { get; }

    void Initialize(TResourceRef resourceRef);
}

/// <summary>Lets a list manager follow and set the toggles of its items.</summary>
public interface ITogglableResourceListItem<TResourceRef> : ITogglable, IInteractable, IResourceListItem<TResourceRef>
{
    event Action<bool, TResourceRef>? OnToggled;
}
