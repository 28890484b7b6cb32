using System.Globalization;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>The base class of the services that a game calls.</summary>
    public abstract class Service;

    /// <summary>The base class of the implementations behind the public services: builds requests, parses responses and logs.</summary>
    public abstract class InternalService(string name, InternalContext internalContext)
    {
        public string ServiceName { get; } = name;
        public InternalContext InternalContext { get; } = internalContext;
        public Context Context => InternalContext.Context;

        /// <summary>Starts a request that logs under a child of <paramref name="flow"/>.</summary>
        public _RequestBuilder Request(FlowData? flow) => new(InternalContext, new FlowData(flow));

        /// <summary>Starts a child of <paramref name="parent"/> and logs the operation's name under it.</summary>
        public FlowData BeginFlow(string operation, FlowData? parent, LogLevel level = LogLevel.L1_Debug)
        {
            var flow = new FlowData(parent);
            Log(operation, level, flow);
            return flow;
        }

        public _ZRQResponseParser Parse(HTTP.Response? response, FlowData? flow, bool hasJSONBody = true) =>
            new(InternalContext, response, hasJSONBody, flow);

        public _ZRQResponseParser<T> Parse<T>(HTTP.Response? response, FlowData? flow, bool hasJSONBody = true) where T : _defaultHTTPBody =>
            new(InternalContext, response, hasJSONBody, flow);

        /// <summary>Reads a timestamp as UTC. An invalid one is logged and gives null.</summary>
        public DateTime? ParseDateTime(string? input, string functionName, string timeDescriptor, FlowData? flow)
        {
            const DateTimeStyles utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
            if (DateTime.TryParse(input, CultureInfo.InvariantCulture, utc, out var time)) return time;

            Log($"Error parsing {timeDescriptor} in {ServiceName}.{functionName} result. Invalid format: {input}", LogLevel.L3_Error, flow);
            return null;
        }

        public Result NotLoggedIn(string action) =>
            new() { Error = new Error(Error.InvalidState.NotLoggedIn, $"In order to {action}, you must first be logged in", "") };

        public T NotLoggedIn<T>(string action) where T : Result, new() => CastResult<T>(NotLoggedIn(action));

        public void Log(string message, LogLevel level, FlowData? flow) => InternalContext.Log(message, level, flow);
    }

    /// <summary>Answers whether the player is a minor. The SDK has no source for the age, so the answer is always unknown.</summary>
    public sealed class AgeCheck(InternalContext internalContext)
    {
        /// <summary>The answer of an age check.</summary>
        public enum UserUnderAge { Yes = 0, No = 1, Unknown = 2 }

        public UserUnderAge IsUserUnderAge(FlowData? flow)
        {
            internalContext.Log("AgeCheck.IsUserUnderAge", LogLevel.L1_Debug, new FlowData(flow));
            return UserUnderAge.Unknown;
        }
    }
}
