using System.ComponentModel.DataAnnotations;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Inventory;
using Korvex.LocalServices.Players;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.WebUtilities;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;

namespace Korvex.LocalServices;

/// <summary>One request on its way through its route: what was asked, by whom, and the state to answer from.</summary>
internal sealed class Call(BalancingLibrary library, DateTimeOffset now, string baseAddress, string query)
{
    private readonly Lazy<Dictionary<string, Microsoft.Extensions.Primitives.StringValues>> _query = new(() => QueryHelpers.ParseQuery(query));
    private Connection? _database;
    private Session? _session;

    public Dictionary<string, string> Values { get; } = [];

    public BalancingLibrary Library { get; } = library;

    /// <summary>The same moment for everything that the request does.</summary>
    public DateTimeOffset Now { get; } = now;

    /// <summary>The backend's address as this request reached it; pictures get theirs from it.</summary>
    public string BaseAddress { get; } = baseAddress;

    /// <summary>The body as it came.</summary>
    public byte[] Received { get; set; } = [];

    /// <summary>Whether the developers' liberties hold.</summary>
    public bool IsDeveloper { get; init; }

    public Connection Database
    {
        get => _database ?? throw new InvalidOperationException("State may be asked for only while the route answers");
        set => _database = value;
    }

    public Session Session
    {
        get => _session ?? throw new InvalidOperationException("This route has no session");
        set => _session = value;
    }

    public string? PlayerId => _session?.PlayerId;

    public long Player => Session.Player;

    /// <summary>The balancing that this session was promised at its login.</summary>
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

        var faults = new List<ValidationResult>();
        return Validator.TryValidateObject(record!, new ValidationContext(record!), faults, validateAllProperties: true)
            ? record
            : throw KnownErrors.General.InvalidInput(faults[0].ErrorMessage ?? "The body lacks a value");
    }

    public InventoryChange ChangeInventory() => new(Database, Balancing, Player, Now);

    /// <summary>A placeholder's value as a resource's id; one of another form names nothing.</summary>
    public Guid Id(string placeholder) =>
        Guid.TryParse(Values[placeholder], out var id) ? id : throw KnownErrors.General.NotFound;

    public int Number(string placeholder) =>
        int.TryParse(Values[placeholder], out var number) ? number : throw KnownErrors.General.NotFound;
}
