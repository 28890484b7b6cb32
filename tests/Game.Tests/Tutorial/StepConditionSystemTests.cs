using Korvex.Quendel.Core;
using Korvex.Testing;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.Tutorial.Conditions;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;
using Korvex.Vantor.Global.Tutorial.Data;

namespace Korvex.Vantor.Tests.Tutorial;

public sealed class StepConditionSystemTests : IDisposable
{
    private const string OnVote = "{ _eventType: VoteComplete }";
    private const string OnExit = "{ _eventType: ExitVoting }";

    private readonly ContentFolder _content = new();
    private readonly TutorialTransientData _data = new();
    private readonly TutorialModuleConfig _module = new();
    private readonly List<string> _log = [];
    private TestHost _host = null!;
    private StepConditionSystem _system = null!;

    private string Log => string.Join(' ', _log);

    public void Dispose()
    {
        _host.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void A_step_without_conditions_runs_inside_the_call_and_wakes_its_successor()
    {
        Schedule("_enterConditions: [{ _type: FinishedStep, _stepIdCondition: B }]", "");

        Assert.Equal("+B -B +A -A", Log);
    }

    [Theory]
    [InlineData("All", 0, "+A -A")]
    [InlineData("All", 1, "")]
    [InlineData("Any", 1, "+A -A")]
    public void Events_count_together_only_within_one_frame(string fulfillment, int framesBetween, string expected)
    {
        Schedule($"_enterConditions: [{OnVote}, {OnExit}]\n_enterFulfillment: {fulfillment}");

        _system.FireTutorialEvent(TutorialEvent.VoteComplete);
        _host.Run(framesBetween);
        _system.FireTutorialEvent(TutorialEvent.ExitVoting);

        Assert.Equal(expected, Log);
    }

    [Fact]
    public void Delays_postpone_entry_and_exit_and_repeated_triggers_count_once()
    {
        Schedule($"_enterConditions: [{OnVote}]\n_exitConditions: [{OnExit}]\n_entryDelay: 1\n_exitDelay: 1");

        Assert.Equal("", FireTwiceAndWait(TutorialEvent.VoteComplete));
        Assert.Equal("+A", FireTwiceAndWait(TutorialEvent.ExitVoting));
        Assert.Equal("+A -A", Log);

        string FireTwiceAndWait(TutorialEvent tutorialEvent)
        {
            _system.FireTutorialEvent(tutorialEvent);
            _host.Run(10);
            _system.FireTutorialEvent(tutorialEvent);
            _host.Run(35);
            var beforeDelay = Log;
            _host.Run(30);
            return beforeDelay;
        }
    }

    [Theory]
    [InlineData(true, "+A !A +A")]
    [InlineData(false, "+A !A")]
    public void An_aborted_step_is_queued_again_while_its_module_is_active(bool isModuleActive, string expected)
    {
        Schedule($"_exitConditions: [{OnExit}]\n_abortConditions: [{OnVote}]", "_enterConditions: [{ _type: FinishedStep, _stepIdCondition: A }]");

        _system.FireTutorialEvent(TutorialEvent.VoteComplete);
        if (!isModuleActive) new TutorialDataWriter(_data).ExitModule(_module);
        Assert.Equal("+A !A", Log);
        _host.Run(2);

        Assert.Equal(expected, Log);
    }

    [Fact]
    public void A_second_delayed_abort_does_not_end_the_next_activation_of_the_step()
    {
        Schedule($"_exitConditions: [{OnExit}]\n_abortConditions: [{OnVote}]\n_exitDelay: 0.5");

        _system.FireTutorialEvent(TutorialEvent.VoteComplete);
        _host.Run(10);
        _system.FireTutorialEvent(TutorialEvent.VoteComplete);
        _host.Run(60);

        Assert.Equal("+A !A +A", Log);
    }

    [Fact]
    public void A_step_removed_by_force_stays_away()
    {
        Schedule($"_exitConditions: [{OnExit}]", "_entryDelay: 0.1");

        _system.ForceRemoveStep("A");
        _system.ForceRemoveStep("B");
        _host.Run(20);

        Assert.Equal("+A !A", Log);
        Assert.Empty(_system.ScheduledSteps);
    }

    [Fact]
    public void A_negated_flag_condition_holds_while_any_of_its_flags_is_missing()
    {
        _data.TutorialBoolFlags = TutorialBoolFlags.BuildView | TutorialBoolFlags.RequirementsMet;
        Schedule("_enterConditions: [{ _type: Flags, _flags: 'BuildView, RequirementsMet', _flagIsSet: false }]");
        Assert.Equal("", Log);

        _data.TutorialBoolFlags = TutorialBoolFlags.BuildView;
        _system.FlagsRemovedEvent(TutorialBoolFlags.RequirementsMet);

        Assert.Equal("+A -A", Log);
    }

    [Fact]
    public void A_not_active_condition_notices_an_abort_only_at_the_next_entry_or_exit()
    {
        Schedule(
            $"_exitConditions: [{OnVote}]",
            "_enterConditions: [{ _type: NotActiveStep, _stepIdCondition: A }]",
            "_enterConditions: [{ _type: FinishedModule, _moduleIdCondition: Other }]");

        _system.ForceRemoveStep("A");
        Assert.Equal("+A !A", Log);
        _system.ModuleFinished("Other");

        Assert.Equal("+A !A +C +B -B -C", Log);
    }

    /// <summary>Schedules steps named A, B, and so on. The log shows + for an entry, - for an exit and ! for an abort.</summary>
    private void Schedule(params string[] steps)
    {
        var ids = steps.Select(static (_, i) => ((char)('A' + i)).ToString()).ToList();
        foreach (var (id, fields) in ids.Zip(steps)) _content.Write($"{id}.asset", $"type: TutorialStep\n_id: {id}\n{fields}");
        _host = _content.Open();
        _system = new StepConditionSystem(RoutineRunner.Instance!, new TutorialDataReader(_data));
        _system.OnStepEnter += step => _log.Add($"+{step.Id}");
        _system.OnStepExit += step => _log.Add($"-{step.Id}");
        _system.OnStepAbort += step => _log.Add($"!{step.Id}");
        foreach (var step in ids.Select(id => _host.Load<TutorialStep>(id)!))
        {
            new TutorialDataWriter(_data).RegisterStep(step, _module);
            _system.ScheduleStep(step);
        }

        Assert.Empty(_content.Messages);
    }
}
