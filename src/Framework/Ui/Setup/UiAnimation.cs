using Korvex.Engine.Animation;
using Newtonsoft.Json;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>
/// A bool parameter of an element's animator: either the visibility flag or one that selects an animation variant.
/// </summary>
public sealed class UiAnimation
{
    private string _animatorParameterName = "";

    public UiAnimation(string animatorParameterName) => AnimatorParameterName = animatorParameterName;

    public static UiAnimation Default => new("Visible");

    public string AnimatorParameterName
    {
        get => _animatorParameterName;
        set
        {
            _animatorParameterName = value;
            AnimatorParameterHash = AnimatorNames.Hash(value);
        }
    }

    /// <summary>Kept in sync with the name.</summary>
    [JsonIgnore]
    public int AnimatorParameterHash { get; private set; }
}
