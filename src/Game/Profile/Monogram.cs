namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>
/// A player's initials on a disc whose colour is derived from the name. It covers the default avatar while the name is known.
/// </summary>
public sealed class Monogram : Component
{
    private const float FontSizePerHeight = 0.4f;

    [Authored] private Image _disc = null!;
    [Authored] private Label _initials = null!;
    [Authored] private List<Color> _colors = [];

    public void Show(string? playerName)
    {
        var words = (playerName ?? "").Split(' ').Where(static word => word.Length > 0 && char.IsLetterOrDigit(word[0]));
        _initials.Text = string.Concat(words.Take(2).Select(static word => char.ToUpperInvariant(word[0])));
        Owner.SetActive(_initials.Text.Length > 0);

        // string.GetHashCode differs from one start to the next.
        var hash = (playerName ?? "").Aggregate(0u, static (sum, letter) => unchecked(sum * 31 + letter));
        _disc.Color = _colors[(int)(hash % _colors.Count)];
    }

    protected override void OnEnabled() => OnRectChanged();

    protected override void OnRectChanged()
    {
        var height = ((RectTransform)Transform).Size.Y;
        _disc.CornerRadius = height / 2;
        _initials.FontSize = height * FontSizePerHeight;
    }
}
