namespace Nimbral.ClientAPI.Http;

/// <summary>
/// Sends requests to the backend off the main thread. A task faults with an <see cref="Error"/> when the backend rejects
/// the request or is unreachable.
/// </summary>
public interface IRestServiceAsync : IDisposable
{
    Task<TResponseType> MakeRequest<TResponseType>(Request request);

    Task<TResponseType> MakeRequestWithoutData<TResponseType>(string path, HttpMethod method);

    Task<TResponse> MakeRequest<TRequest, TResponse>(TRequest request, string path, HttpMethod method);

    /// <summary>Waits for success and ignores the response body.</summary>
    Task MakeRequest(Request request);

    Task MakeRequestWithoutData(string path, HttpMethod method);

    Task MakeRequest<TRequestType>(TRequestType request, string path, HttpMethod method);

    RestOptions RestOptions { get; }
}
