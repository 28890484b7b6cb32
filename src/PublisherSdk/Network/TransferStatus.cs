namespace ZRQ.Network;

/// <summary>The writable status of a transfer, updated by its chunk handler and the HTTP layer.</summary>
public sealed class TransferStatus(ETransferType type, ETransferServiceType serviceType, string id) : ITransferStatus
{
    public ETransferType Type { get; set; } = type;
    public ETransferServiceType ServiceType { get; set; } = serviceType;
    public ETransferState State { get; set; } = ETransferState.Ongoing;
    public string Id { get; set; } = id;
    public ulong ProcessedBytes { get; set; }
    public ulong Size { get; set; }
    public float Progress => Size == 0 ? 0 : Math.Min(1, (float)ProcessedBytes / Size);
    public DateTime StartTime { get; set; }

    public void SetSize(ulong size) => Size = size;

    public void AddToProcessedBytes(ulong count) => ProcessedBytes += count;

    public void Start() => StartTime = DateTime.UtcNow;
}
