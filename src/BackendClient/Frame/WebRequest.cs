using Korvex.Engine;

namespace Korvex.Nimbral.Libs.Rest.Base;

/// <summary>An HTTP request that a routine can poll each frame. Disposing it cancels the request.</summary>
internal sealed class WebRequest : IDisposable
{
    private readonly HttpRequestMessage _message;
    private readonly CancellationTokenSource _cancellation;
    private readonly Task _exchange;

    /// <param name="timeout">Seconds; below 1 there is no limit.</param>
    public WebRequest(HttpClient client, HttpRequestMessage message, int timeout)
    {
        _message = message;
        _cancellation = timeout < 1
            ? new CancellationTokenSource()
            : new CancellationTokenSource(TimeSpan.FromSeconds(timeout));
        var token = _cancellation.Token;
        _exchange = ExternalWork.Run(() => Exchange(client, token));
    }

    public bool IsDone => _exchange.IsCompleted;

    /// <summary>0 when no response was received.</summary>
    public long StatusCode { get; private set; }

    public bool IsTimeout { get; private set; }

    public string? ContentType { get; private set; }

    public byte[] Answer { get; private set; } = [];

    /// <summary>Redirects are not followed and count as failures.</summary>
    public bool IsSuccess => IsDone && StatusCode is >= 200 and < 300;

    public void Dispose()
    {
        _cancellation.Cancel();
        _cancellation.Dispose();
    }

    private async Task Exchange(HttpClient client, CancellationToken token)
    {
        using var message = _message;
        try
        {
            using var answer = await client.SendAsync(message, token).ConfigureAwait(false);
            Answer = await answer.Content.ReadAsByteArrayAsync(token).ConfigureAwait(false);
            ContentType = answer.Content.Headers.ContentType?.ToString();
            StatusCode = (long)answer.StatusCode;
        }
        catch (OperationCanceledException)
        {
            IsTimeout = true;
        }
        catch (HttpRequestException)
        {
            // Reported as status code 0: no response.
        }
    }
}
