namespace Nimbral.Common.User;

/// <summary>A response that carries the player's updated user record.</summary>
public interface IUserUpdateResponse
{
    UserDto? UserUpdateDTO { get; set; }
}
