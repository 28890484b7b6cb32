/*
 * Spares the API classes from building a Request themselves: each Send packs the method, path and
 * optional body into one and passes it to MakeRequest. Two overloads return tasks, the third
 * reports through callbacks.
 */
using Nimbral.ClientAPI.Http;

namespace Nimbral.ClientAPI;

/// <summary>Formats a request as one line.</summary>
internal static class RequestExtensions
{
    public static Task<T> Send<T>(this IRestServiceAsync service, HttpMethod method, string path, object? data = null) =>
        service.MakeRequest<T>(new Request { Path = path, Method = method, Data = data });

    public static Task Send(this IRestServiceAsync service, HttpMethod method, string path, object? data = null) =>
        service.MakeRequest(new Request { Path = path, Method = method, Data = data });

    /// <summary>
    /// Unlike in the task overloads, data has no default here, so a call without a body must pass
    /// null.
    /// </summary>
    public static void Send<T>(
        this IRestService service,
        HttpMethod method,
        string path,
        object? data,
        Action<T>? onResponse,
        Action<Error>? onError) =>
        service.MakeRequest(new Request { Path = path, Method = method, Data = data }, onResponse, onError);
}
