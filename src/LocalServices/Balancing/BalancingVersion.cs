using Nimbral.Common.Balancing;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.LocalServices.Balancing;

/// <summary>One version of the balancing data: what its players are served, and what the rules read.</summary>
internal sealed class BalancingVersion
{
    private readonly Dictionary<Guid, AbstractResource> _byId;
    private readonly List<AbstractResource> _resources;
    private KeptBalancing? _kept;
    private byte[]? _fixed;
    private byte[]? _encoded;

    private BalancingVersion(string name, List<AbstractResource> resources, byte[]? encoded, KeptBalancing? kept)
    {
        Name = name;
        _fixed = encoded;
        _kept = kept;
        _resources = resources;
        _byId = resources.ToDictionary(resource => resource.Id.Guid);
        Currencies = Single<CurrenciesSingleton>();
        Challenges = Single<ChallengeSingleton>();
        Progression = Get<LevelableItemResource>(Currencies.UserProgression.Guid);
        Levels = Get<ProgressionTableResource>(Progression.ProgressionResource.Guid);
        Tickets = All<ItemResource>().First(item => item.Category == BalancingCategory.TICKET);
    }

    public string Name { get; }

    public CurrenciesSingleton Currencies { get; }

    public ChallengeSingleton Challenges { get; }

    /// <summary>The item that counts a player's experience and holds the level.</summary>
    public LevelableItemResource Progression { get; }

    public ProgressionTableResource Levels { get; }

    /// <summary>What entering a challenge costs.</summary>
    public ItemResource Tickets { get; }

    /// <param name="source">The folder of its files, with its name.</param>
    /// <param name="converter">Reads them.</param>
    /// <param name="keepingFolder">Holds the copies of earlier starts.</param>
    public static BalancingVersion Read(DirectoryInfo source, CaldorResourceConverter converter, string keepingFolder)
    {
        var kept = new KeptBalancing(source, Path.Combine(keepingFolder, source.Name + ".kept"));
        return kept.Read(converter) is var (resources, encoded)
            ? new BalancingVersion(source.Name, resources, encoded, null)
            : new BalancingVersion(source.Name, converter.GetResource(source.FullName), null, kept);
    }

    /// <summary>The resource; an unknown one is refused as the client's mistake.</summary>
    public T Get<T>(Guid id) where T : AbstractResource =>
        Find<T>(id) ?? throw KnownErrors.Transaction.InvalidResource($"There is no {typeof(T).Name} {id}");

    public T? Find<T>(Guid id) where T : AbstractResource => _byId.GetValueOrDefault(id) as T;

    public T Single<T>() where T : AbstractSingleton =>
        _resources.OfType<T>().FirstOrDefault() ?? throw KnownErrors.Balancing.SingletonNotFound(typeof(T));

    public IEnumerable<T> All<T>() where T : AbstractResource => _resources.OfType<T>();

    /// <summary>Part of every answer as it is. Challenges name pictures, whose address changes with the server's.</summary>
    public static bool IsFixed(AbstractResource resource) => !resource.HideFromClient && resource is not ChallengeResource;

    /// <summary>The whole answer as it travels, made once: the address stays the same for as long as the server runs.</summary>
    public byte[] Encode(string baseAddress)
    {
        if (_encoded is { } encoded) return encoded;

        lock (_byId)
        {
            // Two records in a row are read as one that has the lists of both.
            return _encoded ??= [.. EncodeFixed(), .. ProtobufSerializer.Serialize(new BalancingResponse { Resources = ChallengesAt(baseAddress) })];
        }
    }

    /// <summary>Writes the version down for the next start, unless it came from there.</summary>
    public void Keep()
    {
        if (_kept is { } kept) kept.Write(_resources, EncodeFixed());
        _kept = null;
    }

    private byte[] EncodeFixed() => _fixed ??= ProtobufSerializer.Serialize(new BalancingResponse
    {
        Version = new BalancingVersionDTO { Name = Name },
        Resources = _resources.FindAll(IsFixed),
    });

    private List<AbstractResource> ChallengesAt(string baseAddress)
    {
        var shown = new BalancingResponse { Resources = _resources.FindAll(resource => resource is ChallengeResource { HideFromClient: false }) };
        var copies = ProtobufSerializer.Deserialize<BalancingResponse>(ProtobufSerializer.Serialize(shown)).Resources ?? [];
        foreach (var challenge in copies.OfType<ChallengeResource>())
            challenge.FallbackImages = challenge.FallbackImages?.ConvertAll(picture => PictureAddress.Of(baseAddress, picture));
        return copies;
    }
}
