using Korvex.Engine;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>An authoring marker on a label. It has no run-time behaviour and removes itself.</summary>
[SingleOnObject]
public sealed class TextBoxCharacterEstimator : Component
{
    protected override void OnStarted() => Destroy(this);
}
