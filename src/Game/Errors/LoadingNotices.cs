using System.Collections.Concurrent;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Global.Errors.Services;

/// <summary>Collects what the player must know about damaged files and changed designs, and tells them once a screen can show a toast.</summary>
public sealed class LoadingNotices
{
    private const float ToastSeconds = 10;

    private static readonly HostValue<LoadingNotices> _current = new(static () => new LoadingNotices());

    private readonly ConcurrentQueue<Notice> _notices = new();

    public static LoadingNotices Current => _current.Value;

    public void ReportDamagedDesign() => _notices.Enqueue(new("DataLoss_Design", "DataLoss_Text"));

    /// <summary>May be called on any thread.</summary>
    public void ReportDamagedProgress() => _notices.Enqueue(new("DataLoss_Progress", "DataLoss_Text"));

    /// <param name="count">Buildings of the loaded design whose copies another design has used up.</param>
    public void ReportBuildingsUsedElsewhere(int count) =>
        _notices.Enqueue(new(count == 1 ? "UsedElsewhere_One" : "UsedElsewhere_Several", "UsedElsewhere_Text", count));

    /// <param name="count">Buildings of the loaded design whose kind the content no longer has.</param>
    public void ReportMissingKinds(int count) =>
        _notices.Enqueue(new(count == 1 ? "MissingKind_One" : "MissingKind_Several", "MissingKind_Text", count));

    public void Show(ServiceLocator services)
    {
        while (_notices.TryDequeue(out var notice))
        {
            var texts = DataReaders.Cache.Require<LocaDataReader>();
            var title = texts.Tr(notice.TitleId, new Dictionary<string, object> { ["count"] = notice.Buildings });
            if (notice.Buildings > 0) services.Get<IErrorsService>()?.ShowNotice(title, texts.Tr(notice.TextId), ToastSeconds);
            else services.Get<IErrorsService>()?.ShowToast(title, texts.Tr(notice.TextId), showDuration: ToastSeconds);
        }
    }

    /// <param name="TitleId">The headline's text.</param>
    /// <param name="TextId">The detail text.</param>
    /// <param name="Buildings">How many buildings it is about; 0 for a damaged file, which is an error.</param>
    private readonly record struct Notice(string TitleId, string TextId, int Buildings = 0);
}
