using Korvex.Vantor.System;

namespace Korvex.Vantor.Startup;

/// <summary>Tells the player that the game cannot start on a full disk. It is shown without the rest of the game.</summary>
public sealed class FullDiskNotice : Prompt<bool>
{
    [Authored] private PlainLabel _folder = null!;

    /// <summary>True to try again, false to quit.</summary>
    public static Task<bool> Ask()
    {
        var notice = OverlayTemplate.Open<FullDiskNotice>();
        notice._folder.Text = Machine.Folders.Persistent;
        return notice.Answered;
    }
}
