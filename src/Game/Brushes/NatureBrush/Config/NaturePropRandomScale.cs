namespace Korvex.Vantor.Core.Brushing.NatureBrush.Config;

/// <summary>How far a prop's uniform scale may deviate from 1.</summary>
public interface INaturePropRandomScale
{
    bool RandomScale { get; }

    float ScaleDeviation { get; }
}

/// <inheritdoc/>
public sealed class NaturePropRandomScale : INaturePropRandomScale
{
    public bool RandomScale { get; set; }

    public float ScaleDeviation { get; set; }
}
