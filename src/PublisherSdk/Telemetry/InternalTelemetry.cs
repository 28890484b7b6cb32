/*
 * Sends telemetry events as POST requests, gated by an enabled flag that starts out false. Start,
 * Exit, AccountLogin and AccountCreate go through SendStandard, which builds the event and passes
 * it to Send; while the flag is off, the call is queued instead and the caller gets a failed
 * result. Enable sets the flag, empties the queue and replays it through SendStandard. The queue
 * is touched only under InternalContext.StandardCallsLock, while the flag is also read and cleared
 * outside that lock.
 */
using System.Globalization;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="Telemetry"/>: the switch, the queue of standard events and the request.</summary>
    public sealed class InternalTelemetry : InternalService
    {
        /// <summary>
        /// Holds calls in the order they were raised, with duplicates: two Start calls while
        /// disabled become two start_game events on the next Enable.
        /// </summary>
        private readonly List<_StandardCall> _standardCalls = [];
        /// <summary>
        /// Volatile because IsEnabled, Send and Disable use it without taking the lock.
        /// </summary>
        private volatile bool _enabled;

        public InternalTelemetry(InternalContext context) : base("Telemetry", context) => context.InternalTelemetry = this;

        private enum _StandardCall { Start = 0, Exit = 1, Login = 2, Create = 3 }

        public bool IsEnabled => _enabled;

        /// <summary>
        /// Setting the flag and emptying the queue share one lock, so a concurrent standard call
        /// either lands in the copied array or sees the flag and sends itself. Enabling twice
        /// replays nothing the second time, as the queue is then empty.
        /// </summary>
        public void Enable(FlowData? flowData)
        {
            _StandardCall[] queued;
            lock (InternalContext.StandardCallsLock)
            {
                _enabled = true;
                // The copy lets the sending happen after the lock is released, since C# does not
                // allow an await inside a lock.
                queued = [.. _standardCalls];
                _standardCalls.Clear();
            }
            Forget(SendQueued(queued, BeginFlow("Telemetry.Enable", flowData)));
        }

        /// <summary>Enables telemetry unless the player is known to be a minor. Call it when no legal document is pending.</summary>
        public void EnableUnlessUnderAge(FlowData? flowData)
        {
            // Only a definite Yes blocks enabling; every other answer of the age check lets it
            // through.
            if (new AgeCheck(InternalContext).IsUserUnderAge(flowData) != AgeCheck.UserUnderAge.Yes) Enable(flowData);
        }

        public void Disable() => _enabled = false;

        public async Task<Result> Send<T>(List<T> events, FlowData? flowData) where T : Telemetry.Event
        {
            if (!_enabled) return Disabled("Telemetry is disabled, enable it manually through Telemetry.Enable(), or successfully complete the Login flow.");

            var flow = BeginFlow("Telemetry.Send", flowData);
            // One timestamp serves all events of the request, so a replayed event carries the time
            // of sending. The invariant culture keeps the player's regional calendar and
            // separators out of the text.
            var timestamp = DateTime.UtcNow.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);
            var body = new
            {
                meta = new
                {
                    tivane_account_id = InternalContext.Cache.Player.UserId,
                    universe = InternalContext.TelemetryUniverse,
                    user_id = InternalContext.TelemetryUniverseId,
                    application_session_id = InternalContext.ApplicationSessionId,
                    application_version = InternalContext.Config.GameVersion ?? "",
                    platform_type = InternalContext.GetPlatform(),
                },
                data = events.ConvertAll(entry => new { timestamp, @event = entry.Name, key_values = entry.KeyValues }),
            };
            var request = Request(flow).SetRestMethod(HTTP.RESTMethod.POST).SetHostType(HostType.Telemetry).AddNamespaceToPath().SetBody(body);
            return Parse(await request.Send(), flow).GetResultObject();
        }

        public Task<Result> Start(FlowData? fd) => SendStandard(_StandardCall.Start, fd);
        public Task<Result> Exit(FlowData? fd) => SendStandard(_StandardCall.Exit, fd);
        public Task<Result> AccountLogin(FlowData? fd) => SendStandard(_StandardCall.Login, fd);
        public Task<Result> AccountCreate(FlowData? fd) => SendStandard(_StandardCall.Create, fd);

        private static Result Disabled(string details) => new() { Error = new Error(Error.InvalidState.TelemetryDisabled, details, "") };

        private async Task SendQueued(_StandardCall[] queued, FlowData flow)
        {
            foreach (var call in queued)
            {
                // Awaiting each call keeps the order in which they were raised. A failure is
                // logged and the loop goes on; if telemetry is disabled meanwhile, the remaining
                // calls return to the queue.
                var result = await SendStandard(call, flow);
                if (!result.Success) Log($"Could not auto send Standard Telemetry {call}: \"{result.Error?.Raw}\"", LogLevel.L3_Error, flow);
            }
        }

        private Task<Result> SendStandard(_StandardCall call, FlowData? flow)
        {
            lock (InternalContext.StandardCallsLock)
            {
                if (!_enabled) return Task.FromResult(OnTelemetryDisabledStandard(call));
            }

            var builder = new Telemetry.Builder();
            // AddKeyValue returns the event and Build returns the list of its builder, so each arm
            // yields exactly one event. A session of 90.4 seconds gives the session_length "90".
            var (title, standardEvent) = call switch
            {
                _StandardCall.Start => ("Start", builder.AddEvent("start_game").AddKeyValue("loadtype", "cold")),
                _StandardCall.Exit => ("Exit", builder.AddEvent("exit_game").AddKeyValue("exit_type", "exit").AddKeyValue("session_length", SessionLength())),
                _StandardCall.Login => ("Account Login", builder.AddEvent("login")),
                _ => ("Account Create", builder.AddEvent("create_account")),
            };
            Log($"Sending standard telemetry \"{title}\"", LogLevel.L1_Debug, flow);
            return Send(standardEvent.Build(), null);
        }

        /// <summary>The caller must hold <see cref="InternalContext.StandardCallsLock"/>.</summary>
        private Result OnTelemetryDisabledStandard(_StandardCall call)
        {
            _standardCalls.Add(call);
            return Disabled("Telemetry is disabled. This call will be sent when it is Enabled.");
        }

        // The system clock may have been set back since the start.
        private string SessionLength() =>
            Math.Max(0, (DateTime.UtcNow - InternalContext.SessionStart).TotalSeconds).ToString("F0", CultureInfo.InvariantCulture);
    }
}
