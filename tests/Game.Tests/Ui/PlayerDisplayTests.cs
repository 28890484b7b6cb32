using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Vantor.Meta.Voting.DisplayElements;

namespace Korvex.Vantor.Tests.Ui;

public sealed class PlayerDisplayTests : IDisposable
{
    private readonly TestHost _test = TestHost.OfContent("Gallery");

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(0.5f, 0.55f, true, 0.45f, 0.55f)]   // a small gain is enlarged
    [InlineData(0.5f, 0.55f, false, 0.5f, 0.55f)]
    [InlineData(0.02f, 0.05f, true, 0.02f, 0.05f)]  // no room to enlarge it
    [InlineData(-0.5f, 1.4f, true, 0f, 1f)]
    public void A_gain_grows_from_the_old_progress_to_the_new(float start, float end, bool hasChange, float shownStart, float shownEnd)
    {
        var card = Templates.Instantiate(_test.Load<SceneObject>("PlayerCard")!).GetComponent<PlayerDisplay>()!;
        var images = card.GetComponentsInChildren<Image>();
        var fill = images.Single(static image => image.Owner.Name == "Fill");
        var gain = images.Single(static image => image.Owner.Name == "Gain");

        card.SetUpAnimatedLevelProgression(start, end, hasChange);
        Assert.Equal(0, gain.FillAmount);
        card.AnimateLevelProgression();
        Assert.Equal(shownStart, gain.FillAmount, 0.001f);
        _test.Run(50);

        Assert.Equal(shownStart, fill.FillAmount, 0.001f);
        Assert.Equal(shownEnd, gain.FillAmount, 0.001f);
    }

    [Fact]
    public void The_default_avatar_does_not_shine_through_a_monogram()
    {
        var card = Templates.Instantiate(_test.Load<SceneObject>("PlayerAvatar")!).GetComponent<PlayerDisplay>()!;
        var avatar = card.GetComponent<Image>()!;

        card.SetMonogram("Zora Bell");
        Assert.False(avatar.Enabled);

        card.SetMonogram(null);
        Assert.True(avatar.Enabled);
    }

    [Fact]
    public void A_fractional_rating_fills_part_of_a_star()
    {
        var stars = Templates.Instantiate(_test.Load<SceneObject>("RatingStars")!).GetComponent<RatingDisplay>()!;

        stars.SetStars(3.5f);

        var fills = stars.GetComponentsInChildren<Image>().Where(static image => image.Owner.Name == "Full").Select(static image => image.FillAmount);
        Assert.Equal([1, 1, 1, 0.5f, 0], fills);
    }
}
