namespace Nimbral.ClientAPI.Http;

/// <summary>
/// Exchanges requests with the backend off the main thread. A task fails with an <see cref="Error"/> when the backend
/// refuses or cannot be reached.
/// </summary>
public interface IRestServiceAsync : IDisposable
{
    Task<TResponseType> MakeRequest<TResponseType>(Request request);

    Task<TResponseType> MakeRequestWithoutData<TResponseType>(string path, HttpMethod method);

    Task<TResponse> MakeRequest<TRequest, TResponse>(TRequest request, string path, HttpMethod method);

    /// <summary>Waits for success and leaves the answer's body unread.</summary>
    Task MakeRequest(Request request);

    Task MakeRequestWithoutData(string path, HttpMethod method);

    Task MakeRequest<TRequestType>(TRequestType request, string path, HttpMethod method);

    RestOptions RestOptions { get; }
}
