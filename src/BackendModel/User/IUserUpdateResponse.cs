namespace Nimbral.Common.User;

/// <summary>An answer that carries the player's updated user record.</summary>
public interface IUserUpdateResponse
{
    UserDto? UserUpdateDTO { get; set; }
}
