using Korvex.Library.Component.ServiceLocator.Interfaces;
using Nimbral.ClientAPI.Http;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>The road to the backend that all API classes take, with handlers that see what failed on it.</summary>
public interface IVantorRestServiceAsync : IRestServiceAsync, IService
{
    void SubscribeResponseHandler<TResponse>(RestResponseHandler<TResponse> restResponseHandler);

    void UnsubscribeResponseHandler<TResponse>(RestResponseHandler<TResponse> restResponseHandler);
}
