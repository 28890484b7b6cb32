using Korvex.Engine.Graphics;

namespace Korvex.Engine.Web;

/// <summary>
/// Downloads an image as a texture; routines and tasks can wait for it. It never throws, so check the result. Disposing it
/// cancels the download. The address may be untrusted: scheme, file size, image size and duration are limited.
/// </summary>
public sealed class TextureRequest : Operation, IDisposable
{
    private const int MaxFileBytes = 16 << 20;
    private const int MaxImageSize = 4096;

    private static readonly TimeSpan _defaultTimeout = TimeSpan.FromSeconds(30);
    private static readonly HttpClient _client = new(new WebHandler()) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _cancellation = new();

    private TextureRequest(string address) => Address = address;

    public string Address { get; }

    /// <summary>The texture, owned by the caller; null after a failure.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>The HTTP status code; 0 if there was no response.</summary>
    public int Status { get; private set; }

    public bool IsHttpError => Status >= 400;

    /// <summary>True if there was no response, or it was too large or not an image.</summary>
    public bool IsNetworkError => IsDone && Texture is null && !IsHttpError;

    public string ErrorText { get; private set; } = "";

    /// <summary>Starts the download; the result arrives in a later frame.</summary>
    public static TextureRequest Send(string address, TimeSpan? timeout = null)
    {
        var request = new TextureRequest(address);
        request._cancellation.CancelAfter(timeout ?? _defaultTimeout);
        _ = request.Run();
        return request;
    }

    public void Dispose() => _cancellation.Cancel();

    private async Task Run()
    {
        try
        {
            // Track the work on the thread pool: this method never resumes if the host is disposed first, so it would stay
            // pending forever.
            Texture = await ExternalWork.Run(Download);
        }
        catch (OperationCanceledException)
        {
            ErrorText = "The download timed out or was cancelled.";
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException)
        {
            ErrorText = exception.Message;
        }

        Complete();
    }

    private async Task<Texture?> Download()
    {
        if (!Uri.TryCreate(Address, UriKind.Absolute, out var address) || !WebHandler.IsAllowed(address))
            throw new HttpRequestException("Only https, or http to this machine, is allowed.");
        using var response = await _client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, _cancellation.Token);
        Status = (int)response.StatusCode;
        if (!response.IsSuccessStatusCode)
        {
            ErrorText = $"HTTP {Status} {response.ReasonPhrase}";
            return null;
        }

        await response.Content.LoadIntoBufferAsync(MaxFileBytes, _cancellation.Token);
        var texture = ImageReader.Read(await response.Content.ReadAsByteArrayAsync(_cancellation.Token), MaxImageSize);
        if (texture is null) ErrorText = "The response is not a valid image.";
        return texture;
    }
}
