/*
 * Acts as one player through the client API. Create registers the player with a random secret and
 * keeps the returned id; LogIn sends both, so Create has to run first. The API wrappers share one
 * connection, which Restart replaces while id and secret stay the same.
 */
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Balancing;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Serializer;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;
using Vantor.Common.User;

namespace Nimbral.Tests.Server;

/// <summary>A player at the game's own client classes.</summary>
internal sealed class TestPlayer(string address) : IDisposable
{
    private readonly string _secret = Guid.NewGuid().ToString();
    private RestServiceAsync _service = Connect(address);

    public string Id { get; private set; } = "";

    public RestOptions Options => _service.RestOptions;

    /// <summary>
    /// Made anew on each access, so it uses the connection that Restart has put in place. A wrapper
    /// kept from before would hold the disposed one.
    /// </summary>
    public UserApiAsync Users => new(_service);

    public BalancingApiAsync Balancing => new(_service);

    public async Task<UserDto> Create(string name)
    {
        var user = await Users.CreateUser(new CreateUserRequest { Name = name, Validation = _secret });
        Id = user.UserId!;
        return user;
    }

    /// <summary>
    /// A given secret replaces the player's own for this call only, which lets a test try a wrong
    /// one.
    /// </summary>
    public Task<SessionInfoDto> LogIn(string? secret = null) =>
        Users.Authenticate(new LoginRequest { UserId = Id, Validation = secret ?? _secret });

    /// <summary>Starts the client anew, as after a restart of the game.</summary>
    public async Task Restart(string newAddress)
    {
        _service.Dispose();
        _service = Connect(newAddress);
        await LogIn();
    }

    public void Dispose() => _service.Dispose();

    private static RestServiceAsync Connect(string address) =>
        new(new RestOptions { BaseUri = address }, new ProtobufRestSerializer(typeof(PublicVantorUserMetadata).Assembly), null);
}
