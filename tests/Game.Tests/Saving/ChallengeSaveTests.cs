/*
 * Checks how the design of the current challenge is saved, loaded, wiped and, when it cannot be
 * read, put aside. ChallengeSaveGameService writes the CoreDataModel held in the _models cache to
 * a path derived from the challenge, and TryLoadModel brings it back into that cache. Each test
 * has a temporary folder of its own; many spoil the file there by hand and then look at the file,
 * the cache and the logs.
 */
using Korvex.Testing.Game;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Tests.Saving;

public sealed class ChallengeSaveTests : IDisposable
{
    private static readonly ResourceRef<ChallengeResource> _harbour = ResourceRef<ChallengeResource>.Of("11111111-2222-3333-4444-555555555555");

    private readonly GameLog _log = new();
    private readonly TemporaryFolder _folder = new();
    private readonly TestHost _host;
    private readonly ChallengesTransientModel _challenges = new();
    private readonly RuntimeDataCache _models = new();
    private readonly ChallengeSaveGameService _saves;

    public ChallengeSaveTests()
    {
        _host = _folder.Host();
        DataReaders.Cache.Add<IConfigDataReader>(new DefaultConfigs());
        DataReaders.Cache.Add(new ChallengesDataReader(_challenges));
        _challenges.CurrentChallenge = new ChallengeData { ResourceRef = _harbour };
        _saves = new ChallengeSaveGameService(_models);
        // Drops what the set-up has logged, so that the tests see only their own lines.
        _log.Lines.Clear();
    }

    /// <summary>
    /// Derived from _harbour and not from the current challenge, which is why the sandbox test
    /// looks at the whole folder instead.
    /// </summary>
    private string SaveFile => _folder.File(ProjectPaths.GetChallengeSavePath(_harbour));

    public void Dispose()
    {
        // The host works in the folder, so it goes first.
        _host.Dispose();
        _folder.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_design_stays_saved_until_it_is_submitted()
    {
        _models.Add(Designs.Make(structures: 2, roads: 1));

        _saves.PersistCurrentChallengeData();
        // Emptied so that the design has to come from disk. Loading puts the same object into the
        // cache that it hands out.
        _models.Remove<CoreDataModel>();

        Assert.EndsWith(Path.Combine("Challenge Saves", "11111111-2222-3333-4444-555555555555"), SaveFile);
        Assert.True(_models.TryLoadModel<CoreDataModel>(ProjectPaths.GetChallengeSavePath(_harbour), out var design));
        Assert.Equal(2, design!.MapData.PersistentModel.StructurePersistentModel.Structures.Count);
        Assert.Same(design, _models.GetModel<CoreDataModel>());

        _saves.WipeCurrentChallengeData();
        // The second call finds no file; it logs this as Info and does not fail.
        _saves.WipeCurrentChallengeData();
        Assert.False(File.Exists(SaveFile));
        Assert.Contains($"Info Persist data for challenge at {ProjectPaths.GetChallengeSavePath(_harbour)}", _log.Lines);
        Assert.StartsWith("Info No save file to delete found", _log.Lines[^1]);
    }

    [Fact]
    public void The_sandbox_is_never_saved()
    {
        _models.Add(Designs.Make(structures: 1, roads: 0));
        _challenges.CurrentChallenge = new ChallengeData { ResourceRef = BalancingConstants.DefaultChallengeBalancingRef };

        _saves.PersistCurrentChallengeData();

        Assert.Empty(Directory.GetFileSystemEntries(_folder.Path));
        Assert.Contains("Info Skipping saving sandbox content", _log.Lines);
    }

    /// <summary>
    /// The word "half" is a cue to cut the real save in the middle, as an interrupted write might.
    /// The other cases are the whole content of the file: no JSON, JSON that lacks needed parts, a
    /// $type that names a foreign class, and a key that is no valid id.
    /// </summary>
    [Theory]
    [InlineData("half")]
    [InlineData("\0\0\0\0")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("""{"MapData":null}""")]
    [InlineData("""{"MapData":{"PersistentModel":{"StructurePersistentModel":null}}}""")]
    [InlineData("""{"MapData":{"PersistentModel":{"StructurePersistentModel":{"Structures":null}}}}""")]
    [InlineData("""{"MapData":{"$type":"System.IO.FileInfo, System.Private.CoreLib"}}""")]
    [InlineData("""{"MapData":{"PersistentModel":{"StructurePersistentModel":{"Structures":{"word: x":{}}}}}}""")]
    public void A_damaged_save_is_kept_aside_and_the_challenge_opens_anew(string content)
    {
        _models.Add(Designs.Make(structures: 20, roads: 2));
        _saves.PersistCurrentChallengeData();
        _models.Remove<CoreDataModel>();
        var whole = File.ReadAllText(SaveFile);
        File.WriteAllText(SaveFile, content == "half" ? whole[..(whole.Length / 2)] : content);

        Assert.False(_models.TryLoadModel<CoreDataModel>(ProjectPaths.GetChallengeSavePath(_harbour), out var design));

        Assert.Null(design);
        Assert.False(_models.Contains<CoreDataModel>());
        Assert.False(File.Exists(SaveFile));
        // The damaged file stays in the same folder under another name, which leaves the usual
        // path free for a new save.
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(SaveFile)!, "*damaged*"));
        Assert.Contains(_host.Log.Lines, static line => line.Kind == Korvex.Engine.LogKind.Error && line.Text.Contains("cannot be read"));
    }

    [Theory]
    [InlineData("Points")]
    [InlineData("Structures")]
    [InlineData("NatureProps")]
    public void A_save_with_contradicting_ids_counts_as_damaged(string records)
    {
        _models.Add(Designs.Make(structures: 2, roads: 1, props: 2));
        _saves.PersistCurrentChallengeData();
        var text = File.ReadAllText(SaveFile);
        var id = text.IndexOf("\"Index\":0", text.IndexOf($"\"{records}\"", StringComparison.Ordinal), StringComparison.Ordinal);
        // Exchanges the first matching id after the named records, 9 characters, for one of the
        // same length. Other mentions of index 0 stay as they are, so the file is still valid JSON
        // but contradicts itself.
        File.WriteAllText(SaveFile, text.Remove(id, 9).Insert(id, "\"Index\":5"));

        Assert.False(_models.TryLoadModel<CoreDataModel>(ProjectPaths.GetChallengeSavePath(_harbour), out _));
        Assert.False(File.Exists(SaveFile));
    }

    [Theory]
    [InlineData("Points", "x")]
    [InlineData("Structures", "x")]
    [InlineData("Structures", "StructureType")]
    [InlineData("NatureProps", "x")]
    [InlineData("NatureProps", "Scale")]
    public void A_save_with_impossible_numbers_counts_as_damaged(string records, string number)
    {
        _models.Add(Designs.Make(structures: 1, roads: 1, props: 1));
        _saves.PersistCurrentChallengeData();
        var text = File.ReadAllText(SaveFile);
        var name = $"\"{number}\":";
        var value = text.IndexOf(name, text.IndexOf($"\"{records}\"", StringComparison.Ordinal), StringComparison.Ordinal) + name.Length;
        // Goes in front of the digits that are already there: 3 would become 10000003. The file
        // still parses, so only a check of the values can refuse it, and the log must give that as
        // the reason.
        File.WriteAllText(SaveFile, text.Insert(value, "1000000"));

        Assert.False(_models.TryLoadModel<CoreDataModel>(ProjectPaths.GetChallengeSavePath(_harbour), out _));
        Assert.Contains(_host.Log.Lines, static line => line.Text.Contains("unknown type") || line.Text.Contains("broken"));
    }

    [Theory]
    [InlineData("../outside")]
    [InlineData("/tmp/outside")]
    public void Nothing_is_written_outside_the_data_folder(string path)
    {
        // With a model in the cache, the path is the only reason left to throw.
        _models.Add(Designs.Make(structures: 0, roads: 0));

        Assert.Throws<ArgumentException>(() => _models.PersistModel<CoreDataModel>(path));
    }

    [Fact]
    public void An_account_reset_removes_every_save()
    {
        // Wiping also has to work when nothing has been saved yet.
        ChallengeSaveGameUtils.WipeSaves();
        _models.Add(Designs.Make(structures: 0, roads: 0));
        _saves.PersistCurrentChallengeData();

        ChallengeSaveGameUtils.WipeSaves();

        Assert.Empty(Directory.GetFileSystemEntries(_folder.Path));
    }

    [Theory]
    [InlineData("closed unchanged", false)]
    [InlineData("built on", true)]
    [InlineData("submitted", false)]
    [InlineData("submitted, then built on", true)]
    [InlineData("account reset", false)]
    [InlineData("closed while loading", false)]
    public void Quitting_saves_an_open_design_and_does_not_restore_a_finished_one(string story, bool isSaved)
    {
        var design = Designs.Make(structures: 2, roads: 0);
        _models.Add(design);
        // The design as it is now is what a later change is measured against, so an unchanged one
        // is not written on quitting. Without this call, as when closing during loading, nothing
        // is saved either.
        if (story != "closed while loading") _saves.OnAreaLoaded();
        if (story.StartsWith("submitted", StringComparison.Ordinal)) _saves.WipeCurrentChallengeData();
        if (story == "account reset") ChallengeSaveGameUtils.WipeSaves();
        // Applies to "submitted, then built on" as well, where the change makes a finished design
        // worth saving again. Removing structures is change enough.
        if (story.EndsWith("built on", StringComparison.Ordinal)) design.MapData.PersistentModel.StructurePersistentModel.Structures.Clear();

        _saves.PersistUnfinishedDesign();

        Assert.Equal(isSaved, File.Exists(SaveFile));
        Assert.DoesNotContain(_log.Lines, static line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(false, SaveFailedAnswer.Stay)]
    [InlineData(false, SaveFailedAnswer.TryAgain, SaveFailedAnswer.Stay)]
    [InlineData(true, SaveFailedAnswer.TryAgain, SaveFailedAnswer.LeaveWithoutSaving)]
    public async Task The_player_decides_whether_to_leave_a_design_that_cannot_be_saved(bool leaves, params SaveFailedAnswer[] answers)
    {
        _saves.OnAreaLoaded();
        _models.Add(Designs.Make(structures: 1, roads: 0));
        // A file with the name of the save folder keeps that folder from being created, so the
        // first attempt fails and so does each repeated one.
        File.WriteAllText(Path.GetDirectoryName(SaveFile)!, "a file where the folder should be");
        var questions = 0;
        // A question too many would run past the end of the answers and throw; one too few shows
        // in the count at the end.
        var guard = new DesignGuard(_saves, _ => Task.FromResult(answers[questions++]));

        Assert.Equal(leaves, await guard.CanLeave());

        Assert.Equal(answers.Length, questions);
    }

    [Theory]
    [InlineData(false, "new.jpg")]
    [InlineData(true, "old.jpg")]   // the run still lists the earlier design
    [InlineData(true, "")]
    [InlineData(false, "old.jpg", "new.jpg")]   // the first list was answered before the upload had finished
    [InlineData(false, "", "new.jpg")]
    public void The_save_of_a_sent_design_is_deleted_once_its_run_lists_a_new_picture(bool isKept, params string[] listed)
    {
        var run = new ScheduleEventId(7);
        _models.Add(Designs.Make(structures: 1, roads: 0));
        _saves.PersistCurrentChallengeData();
        // Notes the picture known at the time of sending. Settle deletes the save only once the
        // run lists a different one.
        SentDesigns.Add(_harbour, run, "http://127.0.0.1:1/pictures/old.jpg");

        // Each entry stands for one list of submissions. An empty name gives a list without the
        // run, which settles nothing.
        foreach (var picture in listed)
        {
            var submissions = new Dictionary<ScheduleEventId, UserSubmissionData>();
            // The port differs from the one noted above, yet old.jpg must count as the same
            // picture, so comparing whole addresses would delete the save too early.
            if (picture.Length > 0) submissions[run] = new() { ScreenshotLocation = $"http://127.0.0.1:2/pictures/{picture}" };
            SentDesigns.Settle(submissions);
        }

        Assert.Equal(isKept, File.Exists(SaveFile));
    }
}
