/*
 * Covers the player's name, the profile popup and the level track, from the running menu that the
 * constructor opens. Names go through the text entry or straight to its controller, and the
 * recorded requests show what reached the backend. Profiles are opened through the UI director,
 * and the routing service decides whose profile appears. The helpers wait for visible results
 * before they return, because network answers and animations take frames; some tests replace
 * balancing or user data for the whole running game, so their order of steps matters.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Shops.Controllers;
using Korvex.Vantor.Global.Shops.DisplayElements;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.PlayerProfile;
using Korvex.Vantor.Meta.PlayerRewards;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Items;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Services;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Exceptions;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.User;

namespace Korvex.Vantor.EndToEnd.Profile;

public sealed class ProfileTests : IDisposable
{
    private readonly PlayedGame _game = new();

    public ProfileTests() => _game.StartInMenu();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_valid_name_is_sent_and_shown_everywhere_and_an_invalid_one_is_not_sent()
    {
        _game.OpenTab("Player");
        // Spaces alone count as no name, so nothing is sent.
        Rename("   ");
        Assert.Empty(Renames());
        // Length is judged after trimming: this input has five characters, as many as the accepted
        // \"ab cd\", yet only three remain and it is too short.
        Rename(" abc ");
        Assert.Equal("Username too short", _game.Ui.TextOf("Text entry/Card/Face/Fault"));
        // The entry stayed open after the fault, so this typing adds to the earlier text; the
        // underscore makes it illegal and the newline confirms it.
        _game.Ui.Type("_d\n");
        Assert.Equal("Username contains illegal characters", _game.Ui.TextOf("Text entry/Card/Face/Fault"));
        _game.Ui.Press("Text entry/Card/Face/Cancel");
        _game.Host.Run(30);
        Assert.Empty(Renames());

        // The same rules hold for names from elsewhere.
        foreach (var (name, fault) in new[] { ("abc", "Username too short"), ("ab_cd", "Username contains illegal characters") })
        {
            // Calls the controller directly and so passes by the check in the text entry. The
            // fault then appears as a toast, because the entry itself was cancelled.
            OpenEditor().ChangePlayerName(name);
            _game.Ui.Press("Text entry/Card/Face/Cancel");
            WaitForToast(fault);
            _game.Host.Run(90);
        }

        Assert.Empty(Renames());

        // One refusal hits one request: the second confirmation below succeeds although the faults
        // are not cleared.
        _game.Faults.Refuse("PUT", "user", new NimbralException(0, 503, "out of order"));
        Rename("Lost Name");
        _game.Host.RunUntil(() => _game.Ui.IsVisible("Text entry"));
        Assert.Equal("Could not change player name", _game.Ui.TextOf("Text entry/Card/Face/Fault"));
        _game.Ui.Type("\n");    // confirms what the field offers: the refused name
        _game.Host.RunUntil(() => _game.Ui.TextOf("Player/Overview/Name") == "Lost Name");
        _game.Host.Run(30);

        Rename(" ab cd ");
        _game.Host.RunUntil(() => _game.Ui.TextOf("Player/Overview/Name") == "ab cd");
        // The outer spaces are trimmed and the inner one is escaped, so \" ab cd \" arrives as
        // ab%20cd. Last is used because earlier renames are in the list too.
        Assert.EndsWith("/name/ab%20cd 200", Renames().Last());
        _game.Host.Run(30);
        Assert.Null(Find.Named("PlayerEdit"));
        Assert.Equal("ab cd", _game.Ui.TextOf("Player/Overview/Name"));
        Assert.Equal("ab cd", _game.Ui.TextOf("Main_SidePanel/Player/Face/Card/Name"));
        // A rename must leave the new-user mark alone, as the welcome message depends on it.
        Assert.True(DataReaders.Cache.Require<UserDataReader>().IsNewUser(), "the unread welcome message would not return after a restart");
    }

    [Fact]
    public void Another_players_profile_is_shown_once_and_then_the_own()
    {
        using var other = new TestPlayer(System.Environment.TargetBackendEnvironment.BaseUri);
        _game.Host.Await(other.Create("Other Builder"));
        // Has to be set before the profile opens. It serves one opening only: the second
        // OpenProfile below shows the logged-in player without any reset.
        _game.Require<IRoutingService>().SetInspectUserId(other.Id);

        OpenProfile();
        Assert.Equal("Other Builder", _game.Ui.TextOf("Card/Overview/Name"));
        // Another player's progress is a bare number, while the own profile, checked further down,
        // also shows the requirement after a slash.
        Assert.Equal("0", _game.Ui.TextOf("Card/Overview/Progress/Value"));
        _game.Ui.Press("Card/Tabs/Statistics");
        _game.Host.Run(5);
        Assert.Equal("0", _game.Ui.TextOf("Card/Statistics/Stats/Designs/Value"));
        Assert.False(_game.Ui.IsVisible("Card/Statistics/Stats/Favorite/Picture"));

        // The stored rating is in hundredths: 437 becomes 4.37 and is shown as 4.4. Setting a most
        // used structure is what brings up the favourite picture, hidden until now.
        var statistics = new PublicVantorUserMetadata { Level = 3, AllTimeRating = 437, MostUsedStructure = ResourceRef<StructureResource>.Of(Goods.Villa.Guid) };
        // Pushes new data into the service while the popup is open, so the open popup has to
        // follow the change. The tag in the name must come out as plain text, not as markup.
        _game.Require<IUserService>().UpdateUserData(new UserDto { UserId = other.Id, UserName = "<b>Other", UserMetadata = statistics });
        WaitFor("Card/Statistics/Stats/Favorite/Picture");
        Assert.Equal("Villa", _game.Ui.TextOf("Card/Statistics/Stats/Favorite/Name"));
        Assert.Equal("4.4", _game.Ui.TextOf("Card/Statistics/Stats/Rating/Value"));
        _game.Ui.Press("Card/Tabs/Overview");
        _game.Host.Run(5);
        Assert.Equal("<b>Other", _game.Ui.TextOf("Card/Overview/Name"));
        _game.Ui.Press("PlayerProfile/Card/Close");
        _game.Host.Run(30);

        OpenProfile();
        Assert.Equal(DataReaders.Cache.Require<UserDataReader>().GetLoggedInUserName(), _game.Ui.TextOf("Card/Overview/Name"));
        Assert.StartsWith("0 / ", _game.Ui.TextOf("Card/Overview/Progress/Value"));

        // Going to the shop must also take the open profile down, not just cover it.
        _game.Ui.Press("Purse/Gems/More");
        WaitFor("Shop/Tabs/Bundles");
        Assert.Null(Find.Named("PlayerProfile"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_closed_profile_whose_statistics_were_never_shown_is_not_kept_in_memory()
    {
        var first = Visit();
        // The second visit replaces whatever still points at the latest popup, so only a reference
        // that piles up with each visit can keep the first one alive.
        Visit();
        GC.Collect();

        Assert.False(first.IsAlive);

        // The popup is found inside this local function, so no variable of the test itself holds
        // it when the collection runs. The Statistics tab is deliberately left untouched here, as
        // the test is about popups that never showed it.
        WeakReference Visit()
        {
            OpenProfile();
            _game.Host.Run(30);
            var popup = new WeakReference(Find.Named("PlayerProfile"));
            // Also guards the lookup: a weak reference to null is not alive, so a missing popup
            // fails here instead of passing as collected.
            Assert.True(popup.IsAlive);
            _game.Ui.Press("PlayerProfile/Card/Close");
            _game.Host.Run(30);
            return popup;
        }
    }

    [Fact]
    public void The_level_track_hides_a_structure_without_a_config_and_keeps_its_cards_without_user_data()
    {
        _game.Ui.Press("Main_SidePanel/Player");
        WaitFor("PlayerProgression/Card/Track");
        var track = Find.Named("PlayerProgression")!.GetComponentInChildren<PlayerRewardsController>()!;
        var cards = Find.Named("PlayerProgression")!.GetComponentInChildren<RewardCardList>()!;
        var reward = cards.GetComponentInChildren<RewardListItem>()!;
        var count = cards.Count;
        var ghost = new StructureResource { Id = ResourceId.Generate(), Name = "Ghost", Category = "Structure" };
        // Init gets the existing resources together with the new one, since the rest of the menu
        // still needs them. The ghost is a valid structure in the balancing but has no
        // StructureConfig.
        Balancing.Init(LoggerProvider.Get<ProfileTests>(), [.. Balancing.GetAll<AbstractResource>(), ghost]);

        reward.DisplayReward(new RewardData(ResourceRef<ItemResource>.Of(ghost), 1));
        Assert.False(reward.IsActiveAndEnabled);
        Assert.Contains(_game.Host.Log.Errors, static error => error.Contains("StructureConfig for Ghost"));

        // The empty reader must be in the cache before the track is initialized again, as that is
        // when the track looks for user data. The new locator offers just the user service, bound
        // to the application scope.
        DataReaders.Cache.Remove<UserDataReader>();
        DataReaders.Cache.Add(new UserDataReader(new TransientUserData()));
        track.Dispose();
        var services = new ServiceLocator(LoggerProvider.Get<ProfileTests>());
        services.AddServiceScope(VantorServiceScope.Application);
        services.Bind(_game.Require<IUserService>(), VantorServiceScope.Application);
        services.Initialize(track);
        Assert.Contains(_game.Host.Log.Errors, static error => error.Contains("no userdata present"));
        // The missing user data is logged, and the cards built earlier must remain rather than be
        // cleared.
        Assert.Equal(count, cards.Count);
    }

    [Fact]
    public void The_level_screen_leads_back_or_to_the_shop_and_the_profile_keeps_its_page()
    {
        _game.OpenTab("Player");
        _game.Ui.Press("Pages/Tabs/Levels");
        WaitFor("Pages/Levels/Track");

        _game.Ui.Press("Main_SidePanel/Player");
        WaitFor("PlayerProgression/Card/Track");
        Assert.StartsWith("0 / ", _game.Ui.TextOf("PlayerProgression/Card/Value"));
        Assert.NotEqual(0, Find.Named("PlayerProgression")!.GetComponentsInChildren<RewardCardList>().Single().Count);
        _game.Ui.Press("PlayerProgression/Back");
        _game.Host.Run(30);

        _game.Ui.Press("Main_SidePanel/Player");
        WaitFor("PlayerProgression/Card/Track");
        _game.Ui.Press("Purse/Coins/More");
        WaitFor("Shop/Tabs/Bundles");
        _game.WaitForMenu();
        Assert.NotEmpty(Find.First<ShopViewController>()!.GetComponentsInChildren<ShopCurrencyDisplay>());

        // The profile page was left on Levels before the detour through the level screen and the
        // shop, so coming back must show Levels again.
        _game.OpenTab("Player");
        Assert.True(_game.Ui.IsVisible("Pages/Levels/Track"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void At_the_last_level_the_total_stands_alone()
    {
        var experience = new ResourceRef<ItemResource>(Balancing.Singleton<CurrenciesSingleton>().UserProgression.Guid);
        // The restart makes the game load the level that belongs to the new experience. The wait
        // afterwards needs both a level above 1 and no next requirement, which together mean the
        // last level.
        _game.Host.Await(_game.Require<IInventoryService>().ChangeQuantity(109_800, experience));
        _game.Restart();
        _game.StartInMenu();
        _game.Host.RunUntil(static () => DataReaders.Cache.Require<UserDataReader>().GetCurrentUserMetaData() is { Level: > 1, NextLevelRequirement: null });

        OpenProfile();
        Assert.Equal("109,800", _game.Ui.TextOf("Card/Overview/Progress/Value"));
        // With no next level there is no target, so the part after the total is empty and the
        // total stands without a slash.
        Assert.Equal("", _game.Ui.TextOf("Card/Overview/Progress/To"));
        _game.Ui.Press("PlayerProfile/Card/Close");
        _game.Host.Run(30);
        _game.Ui.Press("Main_SidePanel/Player");
        WaitFor("PlayerProgression/Card/Track");
        Assert.Equal("109,800", _game.Ui.TextOf("PlayerProgression/Card/Value"));
    }

    /// <summary>
    /// Evaluated anew at each enumeration, so a call sees the requests made up to that moment.
    /// </summary>
    private IEnumerable<string> Renames() => _game.Requests.Where(static request => request.Contains("/name/"));

    /// <summary>
    /// Returns after 30 frames whether the name was accepted or not; on a fault the entry is still
    /// open and the caller has to deal with it.
    /// </summary>
    private void Rename(string name)
    {
        OpenEditor();
        _game.Ui.Type(name + "\n");
        _game.Host.Run(30);
    }

    /// <summary>
    /// Needs the Player page to be open, as the rename button sits there. Returns the controller so
    /// that a test can also pass a name in directly.
    /// </summary>
    private EditPlayerProfileController OpenEditor()
    {
        _game.Ui.Press("Player/Rename");
        WaitFor("Text entry");
        return Find.Named("PlayerEdit")!.GetComponent<EditPlayerProfileController>()!;
    }

    private void OpenProfile()
    {
        _game.Host.Await(QuendelContainer.Get<IUiDirector>().AddState<PlayerProfileState>(new PlayerProfileStatePopulationParams()));
        // The state is added before the user data arrives, and the name reads \"-\" until then.
        _game.Host.RunUntil(() => _game.Ui.TextOf("Card/Overview/Name") != "-");
    }

    private void WaitForToast(string message) =>
        _game.Host.RunUntil(() => Find.Named("GenericToast")!.GetComponentsInChildren<Label>().Any(label => label.Text.Contains(message)));

    /// <summary>
    /// The further 30 frames let an opening animation finish, so that the next press meets a view
    /// at rest.
    /// </summary>
    private void WaitFor(string path)
    {
        _game.Host.RunUntil(() => _game.Ui.IsVisible(path));
        _game.Host.Run(30);
    }
}
