using Korvex.LocalServices.Challenges;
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

/// <summary>One version of the balancing data: sent to its players and read by the server's rules.</summary>
internal sealed class BalancingVersion
{
    private readonly Dictionary<Guid, AbstractResource> _byId;
    private readonly List<AbstractResource> _resources;
    private readonly HouseFile _house;
    private BalancingCache? _cache;
    private byte[]? _fixed;
    private byte[]? _encoded;

    private BalancingVersion(string name, List<AbstractResource> resources, HouseFile house, byte[]? encoded, BalancingCache? cache)
    {
        Name = name;
        _fixed = encoded;
        _cache = cache;
        _resources = resources;
        _house = house;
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

    /// <summary>The inventory item that stores the player's experience (quantity) and level.</summary>
    public LevelableItemResource Progression { get; }

    public ProgressionTableResource Levels { get; }

    /// <summary>The item that pays a challenge's entry fee.</summary>
    public ItemResource Tickets { get; }

    /// <param name="source">The folder with the version's files; its name is the version's name.</param>
    /// <param name="house">Its pictures are the fallback images of challenges that list none.</param>
    /// <param name="converter">Parses the files.</param>
    /// <param name="cacheFolder">Holds the cache files written by earlier runs.</param>
    public static BalancingVersion Read(DirectoryInfo source, HouseFile house, CaldorResourceConverter converter, string cacheFolder)
    {
        var cache = new BalancingCache(source, Path.Combine(cacheFolder, source.Name + ".kept"));
        return cache.Read(converter) is var (resources, encoded)
            ? new BalancingVersion(source.Name, resources, house, encoded, null)
            : new BalancingVersion(source.Name, converter.GetResource(source.FullName), house, null, cache);
    }

    /// <summary>Throws a client error if the resource does not exist.</summary>
    public T Get<T>(Guid id) where T : AbstractResource =>
        Find<T>(id) ?? throw KnownErrors.Transaction.InvalidResource($"There is no {typeof(T).Name} {id}");

    public T? Find<T>(Guid id) where T : AbstractResource => _byId.GetValueOrDefault(id) as T;

    public T Single<T>() where T : AbstractSingleton =>
        _resources.OfType<T>().FirstOrDefault() ?? throw KnownErrors.Balancing.SingletonNotFound(typeof(T));

    public IEnumerable<T> All<T>() where T : AbstractResource => _resources.OfType<T>();

    /// <summary>True for resources that are sent unchanged. Challenges contain image URLs, which depend on the server's port.</summary>
    public static bool IsFixed(AbstractResource resource) => !resource.HideFromClient && resource is not ChallengeResource;

    /// <summary>The serialized response. Built once, because the address does not change while the server runs.</summary>
    public byte[] Encode(string baseAddress)
    {
        if (_encoded is { } encoded) return encoded;

        lock (_byId)
        {
            // Protobuf parses two concatenated messages as one, with their lists merged.
            return _encoded ??= [.. EncodeFixed(), .. ProtobufSerializer.Serialize(new BalancingResponse { Resources = ChallengesAt(baseAddress) })];
        }
    }

    /// <summary>Writes the cache file, unless this version was loaded from it.</summary>
    public void WriteCache()
    {
        if (_cache is { } cache) cache.Write(_resources, EncodeFixed());
        _cache = null;
    }

    private byte[] EncodeFixed() => _fixed ??= ProtobufSerializer.Serialize(new BalancingResponse
    {
        Version = new BalancingVersionDTO { Name = Name },
        Resources = _resources.FindAll(IsFixed),
    });

    private List<AbstractResource> ChallengesAt(string baseAddress)
    {
        var visible = new BalancingResponse { Resources = _resources.FindAll(resource => resource is ChallengeResource { HideFromClient: false }) };
        var copies = ProtobufSerializer.Deserialize<BalancingResponse>(ProtobufSerializer.Serialize(visible)).Resources ?? [];
        foreach (var challenge in copies.OfType<ChallengeResource>())
        {
            var pictures = challenge.FallbackImages ?? _house.DesignsOf(challenge.Id.Guid).ConvertAll(static design => design.Picture);
            challenge.FallbackImages = pictures.ConvertAll(picture => PictureAddress.Of(baseAddress, picture));
        }

        return copies;
    }
}
