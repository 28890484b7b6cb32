namespace ZRQ.Tests;

public sealed class ThirdPartyTests : PlatformTest
{
    [Theory]
    [InlineData(ThirdParty.Provider.XboxLive, "xbox/connect/v2", """{"xsts_token":"t","xsts_signature":"s"}""", "t")]
    [InlineData(ThirdParty.Provider.PSN, "psn/connect", """{"code":"t","redirect_uri":"game://psn","issuer":"1"}""", """{"psn":""")]
    [InlineData(ThirdParty.Provider.NintendoAccount, "nintendo/connect", """{"token":"t"}""", """{"nintendo":""")]
    public async Task Console_credentials_reach_their_routes_and_are_rejected(ThirdParty.Provider provider, string path, string body, string header)
    {
        var context = await NewPlayer();
        Credential.ThirdParty credential = provider switch
        {
            ThirdParty.Provider.XboxLive => new Credential.ThirdParty.XboxLive("t", "s"),
            ThirdParty.Provider.PSN => new Credential.ThirdParty.PSN("t", 1),
            _ => new Credential.ThirdParty.NintendoAccount("t"),
        };

        AssertFails(Error.NotAuthorized.RejectedByThirdParty, await context.ThirdParty.Link(credential));
        AssertFails(Error.NotAuthorized.RejectedByThirdParty, await context.ThirdParty.Unlink(credential));
        AssertFails(Error.NotFound.NoResource, await context.ThirdParty.Unlink(provider));

        var disconnect = $"PUT accounts/{path.Split('/')[0]}/disconnect";
        Assert.Equal([$"PUT accounts/{path}", disconnect, disconnect], Requests);
        Assert.Equal(body, Peer.Requests.First().Text);
        Assert.StartsWith(header, Peer.Requests.ElementAt(1).Headers["Authorization"]);
        AssertFails(Error.NotAuthorized.RejectedByThirdParty, await context.Account.Login(credential));
        AssertFails(Error.NotAuthorized.RejectedByThirdParty, await Launch(device: "dev-2").ThirdParty.GetAccountLinks(credential));
    }

    [Fact]
    public async Task An_incomplete_credential_is_not_sent()
    {
        var context = await NewPlayer();

        AssertFails(Error.InternalError.ThirdPartyException, await context.ThirdParty.Link(new Credential.ThirdParty.XboxLive("t")));

        Assert.Empty(Requests);
    }

    [Fact]
    public async Task A_login_reports_the_links_of_known_consoles_and_survives_their_failure()
    {
        var context = await NewPlayer();
        Assert.Empty(Succeeded(await context.ThirdParty.GetAccountLinks()).AccountLinks!);
        Script("GET accounts/connections", 200, """
            {"result":"OK","connections":[{"accountId":"a","userid":"x","universe":"xbox"},{"universe":"other"},null,{"accountId":"a","userid":"p","universe":"PSN"}]}
            """);
        ScriptOutage("GET accounts/connections");

        var links = (await context.Account.Login(Email())).ThirdParty;

        Assert.Equal([new("a", "x", ThirdParty.Provider.XboxLive), new("a", "p", ThirdParty.Provider.PSN)], links.ThirdPartyAccountLinks);
        Assert.True(links.IsLinkedTo(ThirdParty.Provider.PSN));
        Assert.False(links.IsLinkedTo(ThirdParty.Provider.NintendoAccount));
        Assert.Empty(Succeeded(await context.Account.Login(Email())).ThirdParty.ThirdPartyAccountLinks);
    }
}
