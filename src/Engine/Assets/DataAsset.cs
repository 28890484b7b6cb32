namespace Korvex.Engine.Assets;

/// <summary>
/// Configuration written as a file of its own and shared by all who refer to it. Its fields are authored like a
/// component's.
/// </summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Before its fields are written as text.</summary>
    protected internal virtual void OnBeforeWrite()
    {
    }

    /// <summary>After its fields were read.</summary>
    protected internal virtual void OnAfterRead()
    {
    }

    /// <summary>The file was edited while the program runs, and read again into this same object.</summary>
    protected internal virtual void OnChanged()
    {
    }
}
