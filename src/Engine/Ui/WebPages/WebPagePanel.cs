using Korvex.Engine.Web;

namespace Korvex.Engine.Ui;

/// <summary>
/// Shows the text of a web page in a scrolling list, for documents that the player has to accept. When a page cannot be had
/// its address and the reason stand there instead. Nothing on a page is ever run.
/// </summary>
public sealed class WebPagePanel : Component
{
    private const int LargestPage = 1 << 20;

    private static readonly HttpClient _client = new(new WebHandler())
    {
        Timeout = TimeSpan.FromSeconds(20),
        MaxResponseContentBufferSize = LargestPage,
    };

    [Authored] private ScrollView? _view;
    [Authored] private PlainLabel? _paragraph;
    private readonly List<PlainLabel> _shown = [];
    private int _turn;

    /// <summary>The address that was asked for last.</summary>
    public string Address { get; private set; } = "";

    /// <summary>A label that is copied for every paragraph.</summary>
    public PlainLabel? Paragraph
    {
        get => _paragraph;
        set => _paragraph = value;
    }

    public void Show() => Owner.SetActive(true);

    public void Hide() => Owner.SetActive(false);

    /// <summary>The page arrives in a later frame. A newer address wins over an older one that is still on its way.</summary>
    public async void Load(string address)
    {
        Address = address;
        var turn = ++_turn;
        SetParagraphs([]);
        var paragraphs = await Fetch(address);
        if (turn == _turn && !IsDestroyed) SetParagraphs(paragraphs);
    }

    private static async Task<List<string>> Fetch(string address)
    {
        try
        {
            if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) return [address, "This is no address."];
            using var answer = await _client.GetAsync(uri);
            if (!answer.IsSuccessStatusCode) return [address, $"HTTP {(int)answer.StatusCode} {answer.ReasonPhrase}"];
            if (answer.Content.Headers.ContentLength > LargestPage) return [address, "The page is too long to be shown."];
            var text = await answer.Content.ReadAsStringAsync();
            return PageText.Read(text, answer.Content.Headers.ContentType?.MediaType != "text/plain");
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException or InvalidOperationException)
        {
            return [address, exception.Message];
        }
    }

    private void SetParagraphs(List<string> paragraphs)
    {
        if (IsMissing(_paragraph)) return;
        _paragraph.Owner.SetActive(false);
        for (var i = 0; i < paragraphs.Count; i++)
        {
            if (i == _shown.Count) _shown.Add(Templates.Instantiate(_paragraph, _paragraph.Owner.Parent));
            _shown[i].Text = paragraphs[i];
            _shown[i].Owner.SetActive(true);
        }

        for (var i = paragraphs.Count; i < _shown.Count; i++) _shown[i].Owner.SetActive(false);
        if (!IsMissing(_view)) _view.VerticalNormalizedPosition = 1;
    }
}
