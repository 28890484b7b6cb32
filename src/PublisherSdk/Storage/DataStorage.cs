namespace ZRQ;

public static partial class SDK
{
    /// <summary>The data that the logged-in player keeps on the platform for this game: whole files and named strings.</summary>
    public sealed partial class DataStorage(InternalContext context) : Service
    {
        // First, because the internal services register themselves in it.
        public InternalDataStorage InternalDataStorage { get; } = new(context);

        public KeyValueService KeyValue { get; } = new(context);
        public CloudSaveService CloudSave { get; } = new(context);
    }
}
