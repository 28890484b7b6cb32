namespace Korvex.Library.IO;

/// <summary>Provides the bytes of one source.</summary>
public interface IDataLoader
{
    /// <summary>Null when the source has none.</summary>
    byte[]? GetData();
}
