using System.ComponentModel.DataAnnotations;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Inventory;
using Korvex.LocalServices.Players;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.WebUtilities;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;

namespace Korvex.LocalServices;

/// <summary>The context of one request: its parameters, its session and the database connection for the handler.</summary>
internal sealed class Call(BalancingLibrary library, DateTimeOffset now, string baseAddress, string query)
{
    private readonly Lazy<Dictionary<string, Microsoft.Extensions.Primitives.StringValues>> _query = new(() => QueryHelpers.ParseQuery(query));
    private Connection? _database;
    private Session? _session;

    public Dictionary<string, string> Values { get; } = [];

    public BalancingLibrary Library { get; } = library;

    /// <summary>The time of the request; it does not advance while the request runs.</summary>
    public DateTimeOffset Now { get; } = now;

    /// <summary>The backend's base URL, from which image URLs are built.</summary>
    public string BaseAddress { get; } = baseAddress;

    /// <summary>The raw request body.</summary>
    public byte[] Received { get; set; } = [];

    /// <summary>True in developer mode.</summary>
    public bool IsDeveloperMode { get; init; }

    /// <summary>The buyer's token in a request to the test store.</summary>
    public string? StoreAccount { get; init; }

    public Connection Database
    {
        get => _database ?? throw new InvalidOperationException("The database is only available inside a route handler");
        set => _database = value;
    }

    public Session Session
    {
        get => _session ?? throw new InvalidOperationException("This route has no session");
        set => _session = value;
    }

    public string? PlayerId => _session?.PlayerId;

    public long Player => Session.Player;

    /// <summary>The balancing version that the session was given at login.</summary>
    public BalancingVersion Balancing => _session is null ? Library.Standard : Library.Find(_session.Balancing);

    public string? Query(string name) => _query.Value.TryGetValue(name, out var values) ? values[0] : null;

    public T Body<T>()
    {
        T record;
        try
        {
            record = ProtobufSerializer.Deserialize<T>(Received);
        }
        catch (Exception e)
        {
            throw new NimbralException(1, 400, "The body cannot be read", e);
        }

        var errors = new List<ValidationResult>();
        return Validator.TryValidateObject(record!, new ValidationContext(record!), errors, validateAllProperties: true)
            ? record
            : throw KnownErrors.General.InvalidInput(errors[0].ErrorMessage ?? "The body is missing a required value");
    }

    public InventoryChange ChangeInventory() => new(Database, Balancing, Player, Now);

    /// <summary>Parses a route parameter as a resource id; a malformed one is a "not found" error.</summary>
    public Guid Id(string parameter) =>
        Guid.TryParse(Values[parameter], out var id) ? id : throw KnownErrors.General.NotFound;

    public int Number(string parameter) =>
        int.TryParse(Values[parameter], out var number) ? number : throw KnownErrors.General.NotFound;
}
