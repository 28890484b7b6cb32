using System.Collections.Concurrent;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Global.Errors.Services;

/// <summary>Collects the damaged files found while loading, and tells the player once a screen can show a toast.</summary>
public sealed class DataLossNotices
{
    private const float ToastSeconds = 10;

    private static readonly HostValue<DataLossNotices> _current = new(static () => new DataLossNotices());

    private readonly ConcurrentQueue<string> _titleIds = new();

    public static DataLossNotices Current => _current.Value;

    public void ReportDesign() => _titleIds.Enqueue("DataLoss_Design");

    /// <summary>May be called on any thread.</summary>
    public void ReportProgress() => _titleIds.Enqueue("DataLoss_Progress");

    public void Show(ServiceLocator services)
    {
        while (_titleIds.TryDequeue(out var id))
        {
            var texts = DataReaders.Cache.Require<LocaDataReader>();
            services.Get<IErrorsService>()?.ShowToast(texts.Tr(id), texts.Tr("DataLoss_Text"), showDuration: ToastSeconds);
        }
    }
}
