using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>The graph of what mods require. Publishing keeps it free of cycles.</summary>
internal static class Dependencies
{
    private const int MaxPerMod = 64;

    public static List<int> Direct(Connection database, int mod) => database.Query(
        "SELECT required FROM publisher_mod_dependencies WHERE mod = $1 AND required IS NOT NULL ORDER BY position", static row => row.GetInt32(0), mod);

    /// <summary>Returns the mods and all that they require, each once and after its own requirements.</summary>
    public static List<int> InLoadOrder(Connection database, IEnumerable<int> mods)
    {
        List<int> order = [];
        HashSet<int> visited = [];

        // Players decide how deep the graph is, so the walk does not recurse.
        Stack<(int Mod, bool IsExpanded)> pending = new(mods.Reverse().Select(static mod => (mod, false)));
        while (pending.TryPop(out var next))
        {
            if (next.IsExpanded) order.Add(next.Mod);
            if (!visited.Add(next.Mod)) continue;

            pending.Push((next.Mod, true));
            foreach (var required in Enumerable.Reverse(Direct(database, next.Mod))) pending.Push((required, false));
        }

        return order;
    }

    /// <summary>Returns the mod and all that require it, directly or not. It cannot require any of them.</summary>
    public static HashSet<int> Dependants(Connection database, int mod) =>
    [
        .. database.Query(
            """
            WITH RECURSIVE dependants (id) AS (SELECT $1 UNION SELECT mod FROM publisher_mod_dependencies JOIN dependants ON required = id)
            SELECT id FROM dependants
            """,
            static row => row.GetInt32(0), mod),
    ];

    /// <summary>Replaces a mod's requirements with those of a publication.</summary>
    /// <param name="resolve">Finds the required mod for an entry's value.</param>
    public static void Replace(Connection database, int mod, JsonInput? entries, Func<string, int> resolve)
    {
        var requirements = ModInput.Items(entries, MaxPerMod).Select((int? Mod, string? Dlc) (entry) => entry.Text("type") switch
        {
            "MOD" => (resolve(entry.Text("value")), null),
            "DLC" => (null, entry.Text("value")),
            _ => throw PublisherException.InvalidInput("invalid-format", "A dependency's type must be MOD or DLC"),
        }).Distinct().ToList();
        if (Dependants(database, mod).Overlaps(requirements.Select(static required => required.Mod).OfType<int>()))
            throw PublisherException.InvalidInput("invalid-format", "The mod would depend on itself");

        database.Execute("DELETE FROM publisher_mod_dependencies WHERE mod = $1", mod);
        foreach (var (position, required) in requirements.Index())
            database.Execute("INSERT INTO publisher_mod_dependencies (mod, position, required, dlc) VALUES ($1, $2, $3, $4)", mod, position, required.Mod, required.Dlc);
    }

    /// <summary>Resolves the display name by which an update names a requirement. Names are not unique, so a current requirement wins.</summary>
    public static int FindByDisplayName(Connection database, Mod dependant, string displayName)
    {
        var matches = database.Query(
            "SELECT id, removed FROM publisher_mods WHERE namespace = $1 AND display_name = $2 AND id <> $3",
            static row => (Id: row.GetInt32(0), IsRemoved: row.GetBoolean(1)), dependant.Namespace, displayName, dependant.Id);
        var current = Direct(database, dependant.Id);
        var preferred = matches.FindAll(match => current.Contains(match.Id));
        return (preferred is [] ? matches.FindAll(static match => !match.IsRemoved) : preferred) switch
        {
            [var match] => match.Id,
            [] => throw Mod.NotFound,
            _ => throw PublisherException.InvalidInput("invalid-format", $"Several mods are named '{displayName}'"),
        };
    }
}
