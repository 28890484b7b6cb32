/*
 * Extends the task-based REST transport with typed response handlers. Subscribing connects a
 * handler at both ends: the global response handler feeds its queue, and the update provider
 * empties it.
 */
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Handler;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Serializer;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <inheritdoc cref="IVantorRestServiceAsync"/>
public sealed class VantorRestServiceAsync(
    RestOptions restOptions, IRestSerializer restSerializer, IGlobalResponseHandler globalResponseHandler)
    : RestServiceAsync(restOptions, restSerializer, globalResponseHandler), IVantorRestServiceAsync
{
    /// <summary>
    /// The same instance that the base class receives, kept for the two methods below.
    /// </summary>
    private readonly IGlobalResponseHandler _globalResponseHandler = globalResponseHandler;

    public void SubscribeResponseHandler<TResponse>(RestResponseHandler<TResponse> restResponseHandler)
    {
        restResponseHandler.Initialize();
        _globalResponseHandler.Subscribe<TResponse>(restResponseHandler.Subscription, restResponseHandler.Order);
    }

    public void UnsubscribeResponseHandler<TResponse>(RestResponseHandler<TResponse> restResponseHandler)
    {
        // Ends the handler's updates first, so responses still in its queue are not handled any
        // more.
        restResponseHandler.Dispose();
        _globalResponseHandler.Unsubscribe<TResponse>(restResponseHandler.Subscription);
    }
}
