using System.Globalization;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;

namespace Korvex.Vantor.EndToEnd.Inbox;

public sealed class DailyRewardReminderTests
{
    [Theory]
    [InlineData(RecurrentTimeReference.Month, "2026-03-31 09:30")]
    [InlineData(RecurrentTimeReference.Week, "2026-02-14 09:30")]
    [InlineData(RecurrentTimeReference.Day, "2026-02-02 09:30")]
    [InlineData(RecurrentTimeReference.Hour, "2026-01-31 11:30")]
    [InlineData(RecurrentTimeReference.Minute, "2026-01-31 09:32")]
    [InlineData((RecurrentTimeReference)9, "2026-01-31 10:30")]
    public void The_reminder_is_due_one_interval_after_the_check(RecurrentTimeReference unit, string expected)
    {
        var reward = new RecurrentRewardResource { RecurrentTimeReference = unit, RecurrentRewardInterval = 2 };

        var due = DailyRewardReminder.NextRewardDate(reward, new DateTime(2026, 1, 31, 9, 30, 0));

        Assert.Equal(DateTime.Parse(expected, CultureInfo.InvariantCulture), due);
    }
}
