using Nimbral.Common.Balancing;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.LocalServices.Balancing;

/// <summary>One version of the balancing data: what its players are served, and what the rules read.</summary>
internal sealed class BalancingVersion
{
    private readonly Dictionary<Guid, AbstractResource> _byId;
    private readonly List<AbstractResource> _resources;
    private byte[]? _encoded;

    public BalancingVersion(string name, List<AbstractResource> resources)
    {
        Name = name;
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

    /// <summary>The resource; an unknown one is refused as the client's mistake.</summary>
    public T Get<T>(Guid id) where T : AbstractResource =>
        Find<T>(id) ?? throw KnownErrors.Transaction.InvalidResource($"There is no {typeof(T).Name} {id}");

    public T? Find<T>(Guid id) where T : AbstractResource => _byId.GetValueOrDefault(id) as T;

    public T Single<T>() where T : AbstractSingleton =>
        _resources.OfType<T>().FirstOrDefault() ?? throw KnownErrors.Balancing.SingletonNotFound(typeof(T));

    public IEnumerable<T> All<T>() where T : AbstractResource => _resources.OfType<T>();

    /// <summary>The whole answer as it travels, made once: the address stays the same for as long as the server runs.</summary>
    public byte[] Encode(string baseAddress)
    {
        if (_encoded is { } encoded) return encoded;

        lock (_byId)
        {
            if (_encoded is null)
            {
                // Files name their pictures; only now is it known where they are served.
                foreach (var challenge in All<ChallengeResource>())
                    challenge.FallbackImages = challenge.FallbackImages?.ConvertAll(picture => PictureAddress.Of(baseAddress, picture));
                _encoded = ProtobufSerializer.Serialize(new BalancingResponse
                {
                    Version = new BalancingVersionDTO { Name = Name },
                    Resources = _resources.FindAll(resource => !resource.HideFromClient),
                });
            }

            return _encoded;
        }
    }
}
