using Nimbral.ClientAPI.Http;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>The transport used by all API classes, with handlers for failed requests.</summary>
public interface IVantorRestServiceAsync : IRestServiceAsync, IService
{
    void SubscribeResponseHandler<TResponse>(RestResponseHandler<TResponse> restResponseHandler);

    void UnsubscribeResponseHandler<TResponse>(RestResponseHandler<TResponse> restResponseHandler);
}
