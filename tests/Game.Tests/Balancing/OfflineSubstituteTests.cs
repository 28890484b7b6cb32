using Korvex.Nimbral.Libs;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Nimbral.Libs.Rest.Challenge;
using Korvex.Testing;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Voting;

namespace Korvex.Vantor.Tests;

public sealed class OfflineSubstituteTests
{
    [Fact]
    public void The_callback_challenge_API_answers_before_it_returns()
    {
        var api = new MockChallengeApi();
        var responses = new List<ListSubmissionsResponse>();

        // The response is counted right after the calls, so the callback has to run before they
        // return. The error callback throws, so a failure surfaces in the test instead of passing
        // unnoticed.
        api.ListUserSubmissions(responses.Add, static error => throw error);
        api.ListTopEventSubmissions(new("12"), new("meadow"), responses.Add, static error => throw error);

        Assert.Equal(2, responses.Count);
        Assert.All(responses, static response => Assert.Null(response.Entries));
    }

    [Fact]
    public void The_test_balancing_loads_and_its_currencies_refer_to_its_items()
    {
        var store = BalancingData.Create(new RecordingLogger(), TestBalancingData.TestBalancing);

        var currencies = store.Get<CurrenciesSingleton>();
        // The progression currency is held as a reference of another type, so it is wrapped again
        // by its Guid before it can be resolved as an item.
        ItemResource[] items =
        [
            store.Resolve(currencies.SoftCurrency),
            store.Resolve(currencies.HardCurrency),
            store.Resolve<ItemResource>(new(currencies.UserProgression.Guid)),
        ];
        Assert.Equal([("Silver", "currency"), ("Gold", "currency"), ("Experience", "system")], items.Select(static item => (item.Name, item.Category)));
    }
}
