namespace Korvex.Vantor.Global.Shops.Data;

/// <summary>Identifies a shop of the catalogue within one run.</summary>
public readonly record struct ShopId(int Index)
{
    public static readonly ShopId INVALID = new(-1);

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {Index}";
}

/// <summary>Identifies a section of the catalogue within one run.</summary>
public readonly record struct SectionId(int Index)
{
    public static readonly SectionId INVALID = new(-1);

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {Index}";
}

/// <summary>Identifies an offer of the catalogue within one run.</summary>
public readonly record struct ProductId(int Index)
{
    public static readonly ProductId INVALID = new(-1);

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {Index}";
}
