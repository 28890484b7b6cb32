using Korvex.Engine.Input;
using Korvex.Vantor.Core.Brushing.NatureBrush.InputHandling;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared.InputHandling;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.Bulldozing.InputHandling;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;

/// <summary>Wraps a tool so that a drag with the right button moves the camera and never reaches the tool.</summary>
public abstract class RightButtonPassThrough(IInputListener tool) : IInputListener
{
    private bool _wasRightClick;

    public InputTypes ListensTo => tool.ListensTo;

    public InputListenerType InputListenerType => tool.InputListenerType;

    public InputEventResult HandleInputEvent(InputEvent inputEvent)
    {
        if (inputEvent.EventType == InputEventType.FingerDown) _wasRightClick = PlayerInput.WentDown(MouseButton.Right);
        if (!_wasRightClick) return tool.HandleInputEvent(inputEvent);

        if (inputEvent.EventType == InputEventType.FingerUp) _wasRightClick = false;
        return InputEventResult.NotConsumed;
    }

    public void ResetListener() => tool.ResetListener();
}

/// <summary>The game's brushes in the editor, where the right button still moves the camera.</summary>
public sealed class ScenarioEditorBrushInputRouter(INatureBrushService natureBrush, IStructureBrushService structureBrush, IViewReferenceContainer views)
    : RightButtonPassThrough(new BrushInputRouter(natureBrush, structureBrush, views));

/// <summary>The editor's route for single props.</summary>
public sealed class ScenarioEditorNatureBrushInputListener(INatureBrushService natureBrush, IViewReferenceContainer views)
    : RightButtonPassThrough(new NatureBrushInputListener(natureBrush, views));

/// <summary>The game's bulldozing in the editor, where the right button still moves the camera.</summary>
public sealed class ScenarioEditorBulldozeInputRouter(IBulldozingService bulldozing, IViewReferenceContainer views)
    : RightButtonPassThrough(new BulldozingInputRouter(bulldozing, views));
