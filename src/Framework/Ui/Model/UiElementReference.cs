namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Base of the classes that give typed, named access to a state's elements.</summary>
public abstract class UiElementReference
{
    private UiElement[] _elements = [];

    /// <summary>In the order of the state's definition.</summary>
    public UiElement[] Elements
    {
        get => _elements;
        set
        {
            _elements = value;
            SetConcreteElements(value);
        }
    }

    protected abstract void SetConcreteElements(UiElement[] elements);
}
