using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

/// <summary>Holds the parameter inputs of a command and the button that runs it.</summary>
public sealed class CheatV2SelectorPanel : Component
{
    private CheatV2Button _parentButton = null!;

    public void Init(CheatV2Button parentButton) => _parentButton = parentButton;

    public void ExecuteCheat() => _parentButton.ExecuteCheat();
}
