namespace Nimbral.ClientAPI;

/// <summary>Exchanges requests with the backend frame by frame and calls back on the main thread.</summary>
public interface IRestService
{
    void MakeRequest<TResponseType>(Request request, Action<TResponseType>? onResponse, Action<Error>? onError);

    RestOptions? RestOptions { get; }
}
