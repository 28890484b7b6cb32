using Nimbral.ClientAPI.Http;

namespace Nimbral.ClientAPI;

/// <summary>
/// Base of the API classes. Each operation is one request, built inside its task, so that a value that fits no route
/// fails the task like any refusal.
/// </summary>
public abstract class AbstractApiAsync(IRestServiceAsync restService)
{
    protected IRestServiceAsync RestService { get; } = restService;
}
