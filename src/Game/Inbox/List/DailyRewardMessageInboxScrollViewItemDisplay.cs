/*
 * Fills a daily reward row by putting the logged-in player's name into a translated text, after
 * the base class has set the parts that rows share.
 */
using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The row of a daily reward, addressed to the player by name.</summary>
public sealed class DailyRewardMessageInboxScrollViewItemDisplay : MessageInboxScrollViewItemDisplay
{
    [Authored] private PlainLabel _text = null!;
    /// <summary>
    /// Key of the translated text, which can use the name through playername.
    /// </summary>
    [Authored] private string _locaId = "";

    public override void OnUiUpdate(MessageInboxViewItemParams item)
    {
        base.OnUiUpdate(item);
        var name = DataReaders.Cache.Require<UserDataReader>().GetLoggedInUserName() ?? "";
        _text.Text = Texts.Tr(_locaId, new Dictionary<string, object> { ["playername"] = name });
    }
}
