namespace Korvex.Engine.Assets;

/// <summary>
/// Configuration stored in its own file and shared by everything that references it. Its fields are authored like a component's.
/// </summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Called before the fields are serialized.</summary>
    protected internal virtual void OnBeforeWrite()
    {
    }

    /// <summary>Called after the fields were deserialized.</summary>
    protected internal virtual void OnAfterRead()
    {
    }

    /// <summary>Called after the file was hot-reloaded into this instance.</summary>
    protected internal virtual void OnChanged()
    {
    }
}
