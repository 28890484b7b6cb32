using Korvex.Engine.Assets;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Brushing.Shared.Config;

/// <summary>A weighted list of props.</summary>
public interface IPropChanceContainer
{
    PropChance[] PropChances { get; }
}

/// <summary>The members shared by nature brushes and structure brushes.</summary>
public interface IBrushConfigBase : IPropChanceContainer
{
    Sprite? Icon { get; }
}

/// <summary>The configuration asset that a brush's balancing resource references: its icon and the props it places.</summary>
public abstract class BrushConfigBase : DataAsset, IBrushConfigBase
{
    private static readonly ILogger _logger = LoggerProvider.Get<BrushConfigBase>();

    [Authored] private Sprite? _icon;
    [Authored] private PropChance[] _naturePropChances = [];

    public Sprite? Icon => _icon;

    public PropChance[] PropChances => _naturePropChances;

    /// <summary>Lets the scenario editor turn this brush into one for a single prop.</summary>
    public void ScenarioEditorOverrideNaturePropChances(PropChance[] naturePropChances)
    {
        if (Environment.IsScenarioEditor) _naturePropChances = naturePropChances;
        else _logger.Error("Usage of the ScenarioEditorOverrideNaturePropChances method outside the scenario editor is prohibited");
    }
}
