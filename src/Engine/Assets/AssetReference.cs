namespace Korvex.Engine.Assets;

/// <summary>References an asset without loading it.</summary>
public sealed class AssetReference
{
    private readonly string _id = "";

    public AssetReference()
    {
    }

    public AssetReference(string id) => _id = id;

    /// <summary>The asset's GUID as a string.</summary>
    public string AssetGuid => _id;

    /// <summary>The key to pass to the asset system.</summary>
    public object RuntimeKey => _id;

    /// <summary>True if the id is well formed. It does not check that the asset exists.</summary>
    public bool RuntimeKeyIsValid() => Guid.TryParse(_id, out _);

    public override string ToString() => _id;
}
