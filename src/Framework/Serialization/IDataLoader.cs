namespace Korvex.Library.IO;

/// <summary>Hands out the bytes of one source.</summary>
public interface IDataLoader
{
    /// <summary>Null when the source has none.</summary>
    byte[]? GetData();
}
