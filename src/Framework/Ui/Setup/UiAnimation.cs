using Korvex.Engine;
using Korvex.Engine.Animation;
using Newtonsoft.Json;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Names a flag of an element's animator: the one for being visible, or one that chooses a variant of the motion.</summary>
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

    /// <summary>Always follows the name.</summary>
    [JsonIgnore]
    public int AnimatorParameterHash { get; private set; }
}
