namespace Korvex.Engine.Assets;

/// <summary>Names an asset without loading it.</summary>
public sealed class AssetReference
{
    private readonly string _id = "";

    public AssetReference()
    {
    }

    public AssetReference(string id) => _id = id;

    /// <summary>The asset's id text.</summary>
    public string AssetGuid => _id;

    /// <summary>What the asset system takes as key.</summary>
    public object RuntimeKey => _id;

    /// <summary>The reference names something the catalogue can hold; whether it does only a load can tell.</summary>
    public bool RuntimeKeyIsValid() => Guid.TryParse(_id, out _);

    public override string ToString() => _id;
}
