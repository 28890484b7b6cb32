namespace ZRQ;

/// <summary>The direction of a transfer.</summary>
public enum ETransferType { Download = 0, Upload = 1 }

/// <summary>The feature that a transfer belongs to.</summary>
public enum ETransferServiceType { Mods = 0, CloudSaves = 1 }

/// <summary>Whether a transfer is running, and how it ended.</summary>
public enum ETransferState { Ongoing = 0, Successful = 1, Failed = 2 }

/// <summary>The progress of a streamed transfer, for a game to display. A worker thread updates it, so it may lag by a chunk.</summary>
public interface ITransferStatus
{
    ETransferType Type { get; }
    ETransferServiceType ServiceType { get; }
    ETransferState State { get; }
    string Id { get; }
    ulong ProcessedBytes { get; }

    /// <summary>The expected total in bytes; 0 when unknown.</summary>
    ulong Size { get; }

    /// <summary>From 0 to 1; 0 while the size is unknown.</summary>
    float Progress { get; }

    /// <summary>In UTC.</summary>
    DateTime StartTime { get; }
}
