using System.Text;
using Newtonsoft.Json;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>The envelope of every JSON response. A feature's response type derives from it and adds its payload.</summary>
    public class _defaultHTTPBody
    {
        public string? requestId;
        public string? result;
        public string? errorCode;
        public string? errorMessage;
        public string? details;

        /// <summary>Only sent by something other than the platform, such as a gateway.</summary>
        public string? message;

        public _Error? error;
    }

    /// <summary>The error object of a response envelope.</summary>
    public sealed class _Error
    {
        public string? category;
        public string? subCategory;
        public string? details;
    }

    /// <summary>Parses a response that has no payload.</summary>
    public sealed class _ZRQResponseParser(InternalContext internalContext, HTTP.Response? response, bool hasJSONBody, FlowData? flow)
        : _ZRQResponseParser<_defaultHTTPBody>(internalContext, response, hasJSONBody, flow);

    /// <summary>Turns an HTTP response into a result and, when it holds JSON, a body of type <typeparamref name="T"/>.</summary>
    public class _ZRQResponseParser<T> where T : _defaultHTTPBody
    {
        private readonly InternalContext _internalContext;
        private readonly HTTP.Response? _response;
        private readonly bool _hasJSONBody;
        private readonly FlowData? _flow;
        private readonly bool _malformedJSON;
        private readonly T? _body;

        public _ZRQResponseParser(InternalContext internalContext, HTTP.Response? response, bool hasJSONBody, FlowData? flow)
        {
            _internalContext = internalContext;
            _response = response;
            _hasJSONBody = hasJSONBody;
            _flow = flow;
            if (!hasJSONBody || GetBodyText() is not { } text || string.IsNullOrWhiteSpace(text)) return;

            try
            {
                _body = Json.Read<T>(text.TrimStart('\uFEFF'));
            }
            catch (Exception exception)
            {
                _malformedJSON = true;
                Log(IsTruncation(exception) ? "Possible malformed JSON" : "Could not parse HTTP response to default Result", LogLevel.L3_Error);
            }
        }

        public bool IsSuccess()
        {
            if (_malformedJSON || _response is not { StatusCode: >= 200 and <= 299 }) return false;
            if (_body is not null) return _body.result == "OK";
            return !_hasJSONBody || _response.StatusCode is 204 or 205;
        }

        /// <summary>Returns the decoded body, or null when there is none.</summary>
        public T? ParseResponse() => _body;

        public Result GetResultObject() => GetResultObject<Result>();

        public TResult GetResultObject<TResult>() where TResult : Result, new()
        {
            var success = IsSuccess();
            return new TResult { Success = success, RequestId = _body?.requestId, Error = success ? null : BuildError() };
        }

        public void Log(string message, LogLevel level) => _internalContext.Log(message, level, _flow);

        private static bool IsTruncation(Exception exception) => exception is JsonException
            && (exception.Message.StartsWith("Unexpected end", StringComparison.Ordinal)
                || exception.Message.StartsWith("Unterminated", StringComparison.Ordinal));

        private string? GetBodyText() => _response?.Body switch
        {
            null => null,
            [0] => "", // The placeholder body of a response without content, such as a finished download.
            var bytes => Encoding.UTF8.GetString(bytes),
        };

        private Error BuildError()
        {
            var raw = GetBodyText();
            if (string.IsNullOrEmpty(raw)) return new Error(Error.InvalidNetworkResponse.NoResponseBody, "", raw);
            if (_malformedJSON) return new Error(Error.InvalidNetworkResponse.MalformedJSON, "", raw);
            if (_body is null || _body.message is not null) return new Error(raw);
            if (_body.error is { } error)
                return new Error(error.category?.Replace("-", ""), error.subCategory?.Replace("-", ""), error.details, raw);

            var subCategory = OldErrorToNewErrorTransformer.Transform(_body.errorCode, _body.errorMessage);
            return new Error(subCategory, _body.details ?? _body.errorMessage, raw);
        }
    }
}
