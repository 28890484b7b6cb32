/*
 * Turns a time into a period number and a number back into its starting time, with calendar months
 * for monthly rewards and a fixed length for the others.
 */
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;

namespace Korvex.LocalServices.Inbox;

/// <summary>The periods of a recurrent reward, counted from 0 at its starting date.</summary>
internal sealed class Recurrence(RecurrentRewardResource reward)
{
    /// <summary>
    /// At least 1, because PeriodAt divides by it.
    /// </summary>
    private readonly int _interval = Math.Max(1, reward.RecurrentRewardInterval);
    private readonly DateTimeOffset _start = new(DateTime.SpecifyKind(reward.StartingDate, DateTimeKind.Utc));

    /// <summary>Index of the period that contains the time; negative before the starting date.</summary>
    public long PeriodAt(DateTimeOffset now)
    {
        if (reward.RecurrentTimeReference != RecurrentTimeReference.Month)
            return (long)Math.Floor((now - _start) / Length);

        // Counts calendar months, then drops one that is not complete: from 31 January to 1 March
        // is 2, but 31 March is not reached, so 1.
        var months = (now.Year - _start.Year) * 12 + now.Month - _start.Month;
        // Floor keeps times before the start negative: -1 month at an interval of 2 gives -1, not
        // 0.
        return (long)Math.Floor((now < _start.AddMonths(months) ? months - 1 : months) / (double)_interval);
    }

    public DateTimeOffset StartOf(long period) => reward.RecurrentTimeReference == RecurrentTimeReference.Month
        ? _start.AddMonths((int)period * _interval)
        : _start + period * Length;

    private TimeSpan Length => _interval * reward.RecurrentTimeReference switch
    {
        RecurrentTimeReference.Week => TimeSpan.FromDays(7),
        RecurrentTimeReference.Day => TimeSpan.FromDays(1),
        RecurrentTimeReference.Hour => TimeSpan.FromHours(1),
        _ => TimeSpan.FromMinutes(1),
    };
}
