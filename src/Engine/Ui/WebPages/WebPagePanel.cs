using Korvex.Engine.Web;

namespace Korvex.Engine.Ui;

/// <summary>
/// Shows the text of a web page in a scroll view, for documents that the player has to accept. If loading fails it shows the URL
/// and the reason instead. Scripts are never run. A line that begins with "# " is a heading.
/// </summary>
public sealed class WebPagePanel : Component
{
    private const int MaxPageBytes = 1 << 20;
    private const string HeadingMark = "# ";

    private static readonly HttpClient _client = new(new WebHandler())
    {
        Timeout = TimeSpan.FromSeconds(20),
        MaxResponseContentBufferSize = MaxPageBytes,
    };

    [Authored] private ScrollView? _view;
    [Authored] private PlainLabel? _paragraph;
    [Authored] private PlainLabel? _heading;
    [Authored] private string _loadingText = "";

    /// <summary>Shown above the URL and the reason after a failure.</summary>
    [Authored] private string _failureText = "";

    private readonly List<PlainLabel> _shown = [];
    private int _requestId;

    /// <summary>The most recently requested URL.</summary>
    public string Address { get; private set; } = "";

    /// <summary>A label that is copied for every paragraph.</summary>
    public PlainLabel? Paragraph
    {
        get => _paragraph;
        set => _paragraph = value;
    }

    public void Show() => Owner.SetActive(true);

    public void Hide() => Owner.SetActive(false);

    /// <summary>Loads the page asynchronously. A newer request supersedes a pending one.</summary>
    /// <param name="address">An https URL, or an http URL on loopback.</param>
    /// <param name="onFinished">Receives true when the page is shown and false after a failure. Not called for a superseded request.</param>
    public async void Load(string address, Action<bool>? onFinished = null)
    {
        Address = address;
        var requestId = ++_requestId;
        SetParagraphs(PageText.Read(_loadingText, isMarkup: false));
        var page = await Fetch(address);
        if (requestId != _requestId || IsDestroyed) return;
        SetParagraphs(page.Error is null ? page.Paragraphs : PageText.Read($"{_failureText}\n{address}\n{page.Error}", isMarkup: false));
        onFinished?.Invoke(page.Error is null);
    }

    private static async Task<Page> Fetch(string address)
    {
        try
        {
            if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) return Page.Failed("This is not a valid web address.");
            using var response = await _client.GetAsync(uri);
            if (!response.IsSuccessStatusCode) return Page.Failed($"HTTP {(int)response.StatusCode} {response.ReasonPhrase}");
            if (response.Content.Headers.ContentLength > MaxPageBytes) return Page.Failed("The page is too long to be shown.");
            var text = await response.Content.ReadAsStringAsync();
            var paragraphs = PageText.Read(text, response.Content.Headers.ContentType?.MediaType != "text/plain");
            return paragraphs.Count > 0 ? new Page(paragraphs, Error: null) : Page.Failed("The page has no text.");
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException or InvalidOperationException)
        {
            return Page.Failed(exception.Message);
        }
    }

    private void SetParagraphs(List<string> paragraphs)
    {
        if (IsMissing(_paragraph)) return;
        _paragraph.Owner.SetActive(false);
        foreach (var label in _shown)
        {
            label.Owner.SetActive(false);
            Destroy(label.Owner);
        }

        _shown.Clear();
        foreach (var text in paragraphs)
        {
            var heading = text.StartsWith(HeadingMark, StringComparison.Ordinal) ? _heading : null;
            var label = Templates.Instantiate(heading ?? _paragraph, _paragraph.Owner.Parent);
            label.Text = heading is null ? text : text[HeadingMark.Length..];
            label.Owner.SetActive(true);
            _shown.Add(label);
        }

        if (!IsMissing(_view)) _view.VerticalNormalizedPosition = 1;
    }

    private sealed record Page(List<string> Paragraphs, string? Error)
    {
        public static Page Failed(string error) => new([], error);
    }
}
