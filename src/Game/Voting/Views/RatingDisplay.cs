namespace Korvex.Vantor.Meta.Voting.DisplayElements;

/// <summary>A row of stars, filled from a fractional rating.</summary>
public sealed class RatingDisplay : Component
{
    [Authored] private List<Image> _stars = [];

    public void SetStars(float rating)
    {
        for (var i = 0; i < _stars.Count; i++) _stars[i].FillAmount = Math.Clamp(rating - i, 0, 1);
    }
}
