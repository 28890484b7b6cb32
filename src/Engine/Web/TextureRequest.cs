using Korvex.Engine.Graphics;

namespace Korvex.Engine.Web;

/// <summary>
/// Downloads an image as a texture; routines and tasks can wait for it. It never throws, so check the result. Disposing it
/// cancels the download.
/// </summary>
public sealed class TextureRequest : Operation, IDisposable
{
    private const int MaxFileBytes = 16 << 20;
    private const int MaxImageSize = 8192;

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
    public static TextureRequest Send(string address)
    {
        var request = new TextureRequest(address);
        _ = request.Run();
        return request;
    }

    public void Dispose() => _cancellation.Cancel();

    private async Task Run()
    {
        using var work = ExternalWork.Begin();
        try
        {
            Texture = await Task.Run(Download, _cancellation.Token);
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException or UriFormatException)
        {
            ErrorText = exception.Message;
        }

        Complete();
    }

    private async Task<Texture?> Download()
    {
        using var response = await _client.GetAsync(new Uri(Address), HttpCompletionOption.ResponseHeadersRead, _cancellation.Token);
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
