namespace ZRQ.Network;

/// <summary>The state of a <see cref="FileTransferStatus"/>.</summary>
public enum EFileTransferState { E_QUEUED = 0, E_STARTED = 1, E_COMPLETED = 2, E_ERROR = 3, E_ABORTED = 4 }

/// <summary>The feature and direction of a <see cref="FileTransferStatus"/>.</summary>
public enum EFileTransferStatusType { E_CLOUDSAVE_UPLOAD = 0, E_CLOUDSAVE_DOWNLOAD = 1, E_MOD_UPLOAD = 2, E_MOD_DOWNLOAD = 3 }

/// <summary>A legacy status record for games that track transfers themselves. The SDK reports through <see cref="ITransferStatus"/>.</summary>
public interface IFileTransferStatus
{
    void AddToProcessed(long count);
    void SetFileSize(long size);
    void SetState(EFileTransferState state);
    void SetRemotePath(string path);
    void SetRelativePath(string path);
    string? GetRelativePath();
    long GetProcessedBytes();
}

/// <summary>Creates legacy status records.</summary>
public interface IFileTransferStatusFactory
{
    IFileTransferStatus Create(EFileTransferStatusType type);
}

/// <summary>Creates <see cref="FileTransferStatus"/> records.</summary>
public sealed class FileTransferStatusFactoryDefault : IFileTransferStatusFactory
{
    public IFileTransferStatus Create(EFileTransferStatusType type) => new FileTransferStatus(type);
}

/// <summary>The default legacy status record.</summary>
public sealed class FileTransferStatus(EFileTransferStatusType type) : IFileTransferStatus
{
    public long ProcessedBytes { get; private set; }

    /// <summary>-1 while unknown.</summary>
    public long FileSize { get; private set; } = -1;

    public string? RemotePath { get; private set; }
    public string? RelativePath { get; private set; }
    public EFileTransferState TransferState { get; private set; } = EFileTransferState.E_QUEUED;
    public EFileTransferStatusType TransferType { get; } = type;

    public void AddToProcessed(long count) => ProcessedBytes += Math.Max(0, count);
    public void SetFileSize(long size) => FileSize = size;
    public void SetState(EFileTransferState state) => TransferState = state;
    public void SetRemotePath(string path) => RemotePath = path;
    public void SetRelativePath(string path) => RelativePath = path;
    public string? GetRelativePath() => RelativePath;
    public long GetProcessedBytes() => ProcessedBytes;
}
