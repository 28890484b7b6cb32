using System.Globalization;
using System.Text;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Data;

/// <summary>
/// Keeps a note beside the save of a design while it is uploaded: the run, and the picture that this run listed before. If the game
/// ends before the answer arrives, a new picture later proves that the design was accepted, and its save is deleted.
/// </summary>
public static class SentDesigns
{
    private const string Extension = ".sent";

    public static void Add(ResourceRef<ChallengeResource> challenge, ScheduleEventId run, string? listedPicture) =>
        SafeFile.Write(PathOf(challenge), Encoding.UTF8.GetBytes($"{run.Id.ToString(CultureInfo.InvariantCulture)}\n{NameOf(listedPicture)}"), durable: true);

    /// <summary>Also called when the design is opened again, because from then on its save may be newer than what was sent.</summary>
    public static void Remove(ResourceRef<ChallengeResource> challenge)
    {
        // Deleting a file in a missing folder throws.
        if (File.Exists(PathOf(challenge))) File.Delete(PathOf(challenge));
    }

    /// <summary>
    /// Deletes the saves of the designs that have arrived, and their notes. The other notes stay for the next list: the backend may
    /// still be busy with an upload that a restart cut off.
    /// </summary>
    public static void Settle(IDictionary<ScheduleEventId, UserSubmissionData> submissions)
    {
        var folder = Machine.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        if (!Directory.Exists(folder)) return;
        try
        {
            foreach (var note in Directory.GetFiles(folder, "*" + Extension))
            {
                if (!HasArrived(File.ReadAllText(note), submissions)) continue;
                File.Delete(Path.ChangeExtension(note, null));
                File.Delete(note);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Exception(exception);
        }
    }

    private static bool HasArrived(string note, IDictionary<ScheduleEventId, UserSubmissionData> submissions) =>
        note.Split('\n') is [var run, var picture] && int.TryParse(run, CultureInfo.InvariantCulture, out var id) &&
        submissions.TryGetValue(new ScheduleEventId(id), out var listed) && NameOf(listed.ScreenshotLocation) != picture;

    private static string PathOf(ResourceRef<ChallengeResource> challenge) =>
        Machine.Folders.InPersistent(ProjectPaths.GetChallengeSavePath(challenge) + Extension);

    /// <summary>The rest of the address changes: the local backend uses another port at each start.</summary>
    private static string NameOf(string? picture) => picture?.Split('?')[0].Split('/')[^1] ?? "";
}
