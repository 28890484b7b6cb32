using Korvex.Engine.Assets;

namespace Korvex.Vantor.Meta.Voting.Config;

/// <summary>The avatars that a player card can draw from.</summary>
public sealed class VotingAvatarConfig : DataAsset
{
    [Authored] private List<Sprite> _avatarSprites = [];

    private readonly List<Sprite> _avatarSpriteBag = [];
    private readonly Random _random = new();

    /// <summary>No avatar repeats until all have been used.</summary>
    public Sprite GetRandomAvatar()
    {
        if (_avatarSpriteBag.Count == 0) _avatarSpriteBag.AddRange(_avatarSprites);
        var index = _random.Next(_avatarSpriteBag.Count);
        var avatar = _avatarSpriteBag[index];
        _avatarSpriteBag.RemoveAt(index);
        return avatar;
    }
}
