namespace ZRQ;

public static partial class SDK
{
    /// <summary>Sends named events to the publisher. It starts disabled and is enabled once no legal document is pending.</summary>
    public sealed class Telemetry(InternalContext context) : Service
    {
        /// <summary>Chains events into one list for <see cref="Send"/>.</summary>
        public interface IBuilder
        {
            BuilderEvent AddEvent(string name);

            /// <summary>Returns the chained events in insertion order.</summary>
            List<BuilderEvent> Build();
        }

        public InternalTelemetry InternalTelemetry { get; } = new(context);
        public bool IsEnabled => InternalTelemetry.IsEnabled;

        /// <summary>Also sends the standard events that were raised while telemetry was disabled.</summary>
        public void Enable() => InternalTelemetry.Enable(null);

        public void Disable() => InternalTelemetry.Disable();

        /// <summary>Posts the events in one request. While telemetry is disabled this fails and the events are dropped.</summary>
        public Task<Result> Send<T>(List<T> events) where T : Event => InternalTelemetry.Send(events, null);

        public Task<Result> Start() => InternalTelemetry.Start(null);
        public Task<Result> Exit() => InternalTelemetry.Exit(null);
        public Task<Result> AccountLogin() => InternalTelemetry.AccountLogin(null);
        public Task<Result> AccountCreate() => InternalTelemetry.AccountCreate(null);

        /// <summary>A named event. Its pairs keep their order, and a key may repeat.</summary>
        public class Event
        {
            public string? Name { get; set; }
            public List<KeyValuePair<string, string?>> KeyValues { get; set; } = [];
        }

        /// <summary>The start of a chain of events.</summary>
        public sealed class Builder : IBuilder
        {
            public List<BuilderEvent> Events { get; } = [];

            public BuilderEvent AddEvent(string name)
            {
                var added = new BuilderEvent(name, this);
                Events.Add(added);
                return added;
            }

            public List<BuilderEvent> Build() => Events;
        }

        /// <summary>An event that continues the chain of its builder.</summary>
        public sealed class BuilderEvent : Event, IBuilder
        {
            public BuilderEvent(string name, Builder parent)
            {
                Name = name;
                Parent = parent;
            }

            public Builder Parent { get; }

            public BuilderEvent AddKeyValue(string key, string? value)
            {
                KeyValues.Add(new(key, value));
                return this;
            }

            public BuilderEvent AddEvent(string name) => Parent.AddEvent(name);

            public List<BuilderEvent> Build() => Parent.Events;
        }
    }
}
