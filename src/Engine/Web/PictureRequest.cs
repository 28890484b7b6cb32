using Korvex.Engine.Graphics;

namespace Korvex.Engine.Web;

/// <summary>
/// Downloads a picture for routines and tasks to wait for. It never throws: whoever waited looks at what came. Disposing
/// it gives up.
/// </summary>
public sealed class PictureRequest : Operation, IDisposable
{
    private const int LargestFile = 16 << 20;
    private const int LongestSide = 8192;

    private static readonly HttpClient _client = new(new WebHandler()) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _cancellation = new();

    private PictureRequest(string address) => Address = address;

    public string Address { get; }

    /// <summary>Belongs to whoever asked for it; null after a failure.</summary>
    public Texture? Picture { get; private set; }

    /// <summary>0 when no answer came.</summary>
    public int Status { get; private set; }

    public bool IsHttpError => Status >= 400;

    /// <summary>No answer, one that was too large, or no picture in it.</summary>
    public bool IsNetworkError => IsDone && Picture is null && !IsHttpError;

    public string ErrorText { get; private set; } = "";

    /// <summary>Starts the download; the result arrives in a later frame.</summary>
    public static PictureRequest Send(string address)
    {
        var request = new PictureRequest(address);
        _ = request.Run();
        return request;
    }

    public void Dispose() => _cancellation.Cancel();

    private async Task Run()
    {
        using var work = OutsideWork.Begin();
        try
        {
            Picture = await Task.Run(Download, _cancellation.Token);
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException or UriFormatException)
        {
            ErrorText = exception.Message;
        }

        Complete();
    }

    private async Task<Texture?> Download()
    {
        using var answer = await _client.GetAsync(new Uri(Address), HttpCompletionOption.ResponseHeadersRead, _cancellation.Token);
        Status = (int)answer.StatusCode;
        if (!answer.IsSuccessStatusCode)
        {
            ErrorText = $"HTTP {Status} {answer.ReasonPhrase}";
            return null;
        }

        await answer.Content.LoadIntoBufferAsync(LargestFile, _cancellation.Token);
        var picture = PictureReader.Read(await answer.Content.ReadAsByteArrayAsync(_cancellation.Token), LongestSide);
        if (picture is null) ErrorText = "The answer holds no picture.";
        return picture;
    }
}
