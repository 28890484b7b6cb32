using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>Lets clip events invoke authored events, and so reach components on other objects.</summary>
[SingleOnObject]
public sealed class AnimationEventControlScripts : AnimationEventBase
{
    [Authored] private List<EngineEventNamed?> _engineEvents = [];

    public void CallEvent(int index) => Call(_engineEvents.ElementAtOrDefault(index), $"{index}");

    public void CallEventByName(string eventName) => Call(_engineEvents.Find(entry => entry?.Name == eventName), eventName);

    private void Call(EngineEventNamed? entry, string selector)
    {
        if (entry is null) QuendelLogger.Instance.Info(LogFormat(nameof(CallEvent), $"EngineEvents[{selector}] is missing!"), Owner);
        else entry.EngineEvent.Invoke();
    }

    /// <summary>An authored event and the name by which clips call it.</summary>
    public sealed class EngineEventNamed
    {
        public string Name = "";

        public AuthoredEvent EngineEvent = new();
    }
}
