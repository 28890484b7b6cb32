/*
 * Tests the text and the position of the loading bar. The service writes through a data writer,
 * and the tests read the shared data through the reader, while the recorder counts the
 * notifications about changed text. A text with a higher priority wins, then the older one, and
 * the default text is shown when there are no others.
 */
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Startup;
using Korvex.Vantor.Startup.Data;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Tests.Startup;

public sealed class LoadingProgressTests : IDisposable
{
    private readonly TestHost _host = new();
    /// <summary>
    /// Field initializers run in textual order, and the buses need the running host, so this field
    /// must stay below _host.
    /// </summary>
    private readonly Buses _buses = new Buses().Note<LoadingTextUpdatedNotification>();
    private readonly LoadingProgressDataReader _reader;
    private readonly LoadingProgressService _service;

    public LoadingProgressTests()
    {
        var data = new LoadingProgressTransientData();
        _reader = new LoadingProgressDataReader(data);
        _service = new LoadingProgressService(_reader, new LoadingProgressDataWriter(data));
        DataReaders.Cache.Add<ITutorialDataReader>(new NullTutorialDataReader());
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_oldest_text_with_the_highest_priority_is_shown()
    {
        _service.SetDefaultText("Loading");
        var first = _service.AddText("first", LoadingTextPriority.Default);
        _service.AddText("second", LoadingTextPriority.Default);
        var urgent = _service.AddText("urgent", LoadingTextPriority.High);
        Assert.Equal("urgent", _reader.GetLoadingProgressText());

        // Other texts cover the default one here, so changing it must not raise a notification.
        _service.SetDefaultText("hidden");
        _service.RemoveText(urgent);
        // Removing the same text again has no effect and raises no notification.
        _service.RemoveText(urgent);
        Assert.Equal("first", _reader.GetLoadingProgressText());

        _service.RemoveText(first);
        Assert.Equal("second", _reader.GetLoadingProgressText());
        // The five texts shown are Loading, first, urgent, first and second.
        Assert.Equal(5, _buses.Received.Count); // exactly once per change of the displayed text
    }

    /// <summary>
    /// Application fills the first half, so 10 of 40 gives 0.25 * 0.5 = 0.125. Meta starts at 0.5
    /// with nothing done, and Scenario ends at 1. TutorialFork stands at 0.5 after 1 of 3, and
    /// EmptyScene at 0.25 after 1 of 4.
    /// </summary>
    [Theory]
    [InlineData("Application", 10, 40, 0.125f, "Loading App")]
    [InlineData("TutorialFork", 1, 3, 0.5f, "Loading App")]
    [InlineData("Scenario", 28, 28, 1, "Loading Scenario")]
    [InlineData("Meta", 0, 9, 0.5f, "Loading Main Menu")]
    [InlineData("EmptyScene", 1, 4, 0.25f, "Loading App")]
    public void Each_area_fills_its_part_of_the_bar(string area, int completed, int total, float position, string text)
    {
        _service.SetLoadingProgress(completed, total, area);
        _service.SetDefaultTextByGameArea(area);

        // Compared without a tolerance, which works because each expected fraction is exact in
        // binary.
        Assert.Equal(position, _reader.GetLoadingProgressPercentage());
        Assert.Equal(text, _reader.GetLoadingProgressText());
    }
}
