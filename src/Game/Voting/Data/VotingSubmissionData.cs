using Nimbral.Common.User;

namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>One design shown for voting.</summary>
/// <param name="userId">Null for a filler design.</param>
public sealed class VotingSubmissionData(UserId? userId, string userName, string imageUrl)
{
    public UserId? UserId { get; } = userId;

    public string UserName { get; } = userName;

    public string ImageUrl { get; } = imageUrl;

    /// <summary>Null until downloaded. The session owns and destroys it.</summary>
    public Texture? Image { get; set; }
}
