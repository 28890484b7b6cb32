namespace Nimbral.ClientAPI;

/// <summary>Sends requests to the backend, polls them each frame and calls back on the main thread.</summary>
public interface IRestService
{
    void MakeRequest<TResponseType>(Request request, Action<TResponseType>? onResponse, Action<Error>? onError);

    RestOptions? RestOptions { get; }
}
