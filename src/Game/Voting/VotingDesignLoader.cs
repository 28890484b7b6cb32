using Korvex.Engine.Web;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.Voting.Services;

/// <summary>Loads the images and the authors' profiles for one session. A failed download does not hold the session up.</summary>
/// <param name="isSessionAlive">False once the session has been reset.</param>
internal sealed class VotingDesignLoader(IUserService userService, VotingPairBuilder pairBuilder, Func<bool> isSessionAlive)
{
    private static readonly ILogger _logger = LoggerProvider.Get<VotingDesignLoader>();

    /// <summary>
    /// Assigns both images at once, after the profiles have arrived, because the screen takes a pair with images as ready.
    /// False when the session ended meanwhile.
    /// </summary>
    public async Task<bool> TryLoadAsync(VotingChoiceData pair)
    {
        var sides = await Task.WhenAll(LoadAsync(pair.LeftSubmissionData!), LoadAsync(pair.RightSubmissionData!));
        if (!isSessionAlive())
        {
            foreach (var side in sides) EngineObject.Destroy(side.Image);
            return false;
        }

        foreach (var (design, image) in sides) design.Image = image;
        pair.LeftSubmissionData = sides[0].Design;
        pair.RightSubmissionData = sides[1].Design;
        return true;
    }

    private static async Task<Texture?> DownloadAsync(VotingSubmissionData design)
    {
        var start = Time.RealSeconds;
        using var request = TextureRequest.Send(design.ImageUrl);
        await request;
        if (request.Texture is not null)
            _logger.Debug("Loaded image for {0} which took {1} s", design.UserName, Time.RealSeconds - start);
        else if (request.Status is >= 200 and < 300) _logger.Error("Could not read image from {0}. Not an image?", design.ImageUrl);
        else _logger.Error(request.ErrorText);
        return request.Texture;
    }

    private async Task<(VotingSubmissionData Design, Texture Image)> LoadAsync(VotingSubmissionData design)
    {
        var profile = LoadProfileAsync(design);
        var image = await DownloadAsync(design);
        await profile;
        if (image is not null) return (design, image);

        // The replacement has no user id: nobody may win or lose a vote with a picture that is not theirs.
        if (isSessionAlive() && pairBuilder.TakeSpareDesign() is { } spare && await DownloadAsync(spare) is { } spareImage) return (spare, spareImage);

        // A transparent image lets the card's "no picture" note show through.
        return (new VotingSubmissionData(null, design.UserName, design.ImageUrl), new Texture(1, 1, new byte[4]));
    }

    private async Task LoadProfileAsync(VotingSubmissionData design)
    {
        if (design.UserId?.Id is not { } userId) return;
        try
        {
            await userService.UpdateUserMetaDataAsync(userId);
        }
        catch (Exception exception)
        {
            _logger.Warn("Could not load the profile of {0}: {1}", userId, exception.ToShortText());
        }
    }
}
