using Nimbral.ClientAPI.Http;

namespace Nimbral.ClientAPI;

/// <summary>
/// Base of the API classes. Each operation builds its request inside its task, so an invalid route value faults the task
/// like any other error.
/// </summary>
public abstract class AbstractApiAsync(IRestServiceAsync restService)
{
    protected IRestServiceAsync RestService { get; } = restService;
}
