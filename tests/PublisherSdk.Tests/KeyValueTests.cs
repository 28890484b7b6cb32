/*
 * Checks the key-value store of a logged-in player by writing pairs, reading them back and
 * deleting them, alone and in groups. The tests compare the values and also the requests that the
 * platform received. They pin down the encoding of keys in addresses and which outcome a call for
 * several keys reports when some of them fail.
 */
using Entry = ZRQ.SDK.DataStorage.KeyValueService.Entry;

namespace ZRQ.Tests;

public sealed class KeyValueTests : PlatformTest
{
    [Fact]
    public async Task Pairs_are_written_in_one_request_and_survive_a_restart()
    {
        var store = (await NewPlayer()).DataStorage.KeyValue;
        // An empty store is a success whose Entries is null, not an empty list.
        Assert.Null(Succeeded(await store.GetAll()).Entries);

        Succeeded(await store.Set([new Entry("b", "old"), new Entry("none")]));
        // Both pairs travel in one body, and a pair without a value is sent without the member
        // instead of as null.
        Assert.Equal("""[{"path":"b","value":"old"},{"path":"none"}]""", Peer.Requests.Last().Text);
        // The first value looks like a timestamp and must come back as the same text, not parsed
        // and reformatted. The second holds quotes, a non-ASCII letter and a line break, and
        // replaces "old".
        Succeeded(await store.Set(new Dictionary<string, string> { ["options/volume"] = "2021-06-30T08:05:09Z", ["b"] = "\"å\"\n" }));
        RestartPlatform();

        var all = Succeeded(await store.GetAll()).Entries!;
        Assert.Equal([("b", "\"å\"\n"), ("none", null), ("options/volume", "2021-06-30T08:05:09Z")], all.Select(entry => (entry.Key, entry.Value)));
        Assert.All(all, entry => Assert.NotEmpty(entry.Timestamp!));
        // Entries follow the order of the requested keys, not that of the full listing.
        Assert.Equal(["options/volume", "b"], Succeeded(await store.Get(["options/volume", "b"])).Entries!.Select(entry => entry.Key));
        Assert.Contains("GET storage/u/vantor/options/volume", Requests);

        // Skips "b", the first of the three listed pairs, so that exactly one remains.
        Succeeded(await store.Delete(all.Skip(1)));
        Assert.Equal("b", Assert.Single((await store.GetAll()).Entries!).Key);
        Succeeded(await store.DeleteAll());
        Assert.Null(Succeeded(await store.Get("b")).Entry);
    }

    [Fact]
    public async Task A_listed_key_addresses_the_same_pair_again()
    {
        var store = (await NewPlayer()).DataStorage.KeyValue;
        // The keys contain text that looks percent-encoded. Decoding once too often would turn
        // "100%25" into "100%" and "%252e" into "%2e", so the wrong pair would be addressed.
        string[] keys = ["a%20b", "100%25", "å/東京%20🏠", "x%3Ay/z:1", "a+b&c=d", "..a/b.", "%3F", "%252e"];
        // Each value equals its key, so a mix-up shows as a pair whose two halves differ.
        Succeeded(await store.Set(keys.ToDictionary(key => key)));

        Assert.Equal(keys, Succeeded(await store.Get(keys)).Entries!.Select(entry => entry.Value));
        var listed = (await store.GetAll()).Entries!;
        Assert.All(listed, entry => Assert.Equal(entry.Value, entry.Key));
        Succeeded(await store.Delete(listed));
        Assert.Null((await store.GetAll()).Entries);
    }

    [Fact]
    public async Task Several_keys_give_the_first_failure_or_gap_in_their_order()
    {
        var store = (await NewPlayer()).DataStorage.KeyValue;
        await store.Set([new Entry("a", "1"), new Entry("c", "3")]);

        // The gap at "missing" comes before the malformed "b b" and decides the result: a success
        // with null Entries.
        Assert.Null(Succeeded(await store.Get(["a", "missing", "b b"])).Entries);
        ScriptOutage("GET storage/u/vantor/c");
        // Here the outage for "c" precedes the malformed key, so it is the failure reported.
        AssertFails(Error.InternalError.DBError, await store.Get(["a", "c", "b b"]));
        ScriptOutage("DELETE storage/u/vantor/c");
        // The malformed key comes first and gives the error, but the other deletions are still
        // attempted: "a" is gone afterwards, and "c" remains only because of its outage.
        AssertFails(Error.InvalidInput.InvalidFormat, await store.Delete(["b b", "c", "a"]));

        Assert.Equal("c", Assert.Single((await store.GetAll()).Entries!).Key);
    }
}
