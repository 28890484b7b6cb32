using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.System;

namespace Korvex.Vantor.Data;

/// <summary>What a player can do when the design cannot be saved on the way out.</summary>
public enum SaveFailedAnswer
{
    Stay,
    TryAgain,
    LeaveWithoutSaving,
}

/// <summary>Says why the design could not be saved, and asks what to do.</summary>
public sealed class SaveFailedPrompt : Prompt<SaveFailedAnswer>
{
    [Authored] private PlainLabel _message = null!;
    [Authored] private PlainLabel _folder = null!;

    public static string Title => Texts.Tr("SaveFailed_Title");

    /// <summary>Why a design cannot be saved, and what that means.</summary>
    public static string Explain(Exception failure) => Texts.Tr(SafeFile.IsDiskFull(failure) ? "SaveFailed_DiskFull" : "SaveFailed_Unwritable");

    public static Task<SaveFailedAnswer> Ask(Exception failure)
    {
        var prompt = OverlayTemplate.Open<SaveFailedPrompt>();
        prompt._message.Text = Explain(failure);
        prompt._folder.Text = Machine.Folders.Persistent;
        return prompt.Answered;
    }

    private static LocaDataReader Texts => DataReaders.Cache.Require<LocaDataReader>();
}
