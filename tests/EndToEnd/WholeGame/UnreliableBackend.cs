using Korvex.Engine;
using Korvex.LocalServices.Http;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>Makes the backend refuse, delay or cut whichever request comes next, one fault at a time.</summary>
internal sealed class UnreliableBackend(Faults faults, Random random)
{
    private static readonly string[] _methods = ["GET", "GET", "POST", "POST", "POST", "PUT", "DELETE"];
    private static readonly NimbralException _outage = new(0, 503, "out of order");

    private TaskCompletionSource? _delay;
    private string? _kind;
    private int _actionsLeft;

    /// <summary>True while a request is under way. Never during a delay, which only further actions end.</summary>
    public bool IsBusy => ExternalWork.IsPending && (_delay is null || faults.IsArmed);

    /// <summary>Call it before every action. Returns the kind of a fault that was triggered since the last call.</summary>
    public string? Step()
    {
        string? met = null;
        if (_kind is not null && !faults.IsArmed)
        {
            (met, _kind) = (_kind, null);
            _actionsLeft = _delay is null ? 0 : random.Next(12);
        }

        if (_actionsLeft-- > 0) return met;

        Recover();
        if (random.Next(5) == 0) Arm();
        return met;
    }

    /// <summary>Replaces the waiting fault by a new one.</summary>
    public void Arm()
    {
        Recover();
        var method = _methods[random.Next(_methods.Length)];
        var kind = random.Next(4);
        if (kind >= 2) _delay = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        if (kind == 0) faults.Cut(method, "");
        else if (kind == 2) faults.Delay(method, "", _delay!.Task);
        else faults.Refuse(method, "", _outage, _delay?.Task);
        _kind = kind switch { 0 => "cut", 1 => "refused", 2 => "delayed", _ => "refused late" };
        _actionsLeft = 10;
    }

    /// <summary>Releases a delayed response and serves all further requests normally.</summary>
    public void Recover()
    {
        faults.Clear();
        _delay?.SetResult();
        _delay = null;
        _kind = null;
        _actionsLeft = 0;
    }
}
