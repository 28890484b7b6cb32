using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Visual;
using Newtonsoft.Json;

namespace Korvex.Quendel.UI.UiSystem.Utils;

/// <summary>Lets a button show, hide or toggle an element of the open screens without code of its own.</summary>
public sealed class UiElementVisibilityHelper : Component
{
    [Authored] private UiVisibility _targetVisibility = UiVisibility.Visible;
    [Authored] private bool _toggleVisibility = true;
    [Authored] private string _serializedElementType = "";
    [Authored] private string _serializedAnimation = "";

    private Type? _elementType;
    private UiAnimation? _animation;

    public static IUiDirector UiDirector => QuendelContainer.Get<IUiDirector>();

    /// <summary>Null toggles.</summary>
    public UiVisibility? TargetVisibility
    {
        get => _toggleVisibility ? null : _targetVisibility;
        set
        {
            _toggleVisibility = value is null;
            _targetVisibility = value ?? _targetVisibility;
        }
    }

    /// <summary>Null when no class has the serialized name.</summary>
    public Type? ElementType
    {
        get => _elementType ?? (TypeRegistry.Find(_serializedElementType, typeof(UiElement)) is [var type] ? type : null);
        set
        {
            _elementType = value;
            _serializedElementType = value?.FullName ?? "";
        }
    }

    /// <summary>Serialized as JSON; null for the default animation.</summary>
    public UiAnimation? Animation
    {
        get => _animation ?? JsonConvert.DeserializeObject<UiAnimation>(_serializedAnimation);
        set
        {
            _animation = value;
            _serializedAnimation = value is null ? "" : JsonConvert.SerializeObject(value);
        }
    }

    /// <summary>Called by the button.</summary>
    public void Execute() => TaskRunner.Start(GetUiTask());

    /// <summary>The element type is known only at run time, so the generic call is made by reflection.</summary>
    public Task GetUiTask()
    {
        var operation = TargetVisibility switch
        {
            null => nameof(IUiDirector.ToggleElement),
            UiVisibility.Visible => nameof(IUiDirector.ShowElement),
            UiVisibility.Hidden => nameof(IUiDirector.HideElement),
            var other => throw new ArgumentOutOfRangeException(nameof(TargetVisibility), other, null),
        };
        var type = ElementType ?? throw new InvalidOperationException($"There is no UI element '{_serializedElementType}'.");
        var call = typeof(IUiDirector).GetMethod(operation, 1, [typeof(UiAnimation), typeof(bool)])!;
        return (Task)call.MakeGenericMethod(type).Invoke(UiDirector, [Animation, false])!;
    }
}
