using System.Collections;
using Korvex.Library.Component.TaskDependency;
using Korvex.Testing;
using Task = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Quendel.Tests.Loading;

public sealed class TaskDependencyResolverTests
{
    private readonly RecordingLogger _logger = new();

    // A step is "id", or "id<other" with a prerequisite; a trailing "!" completes it synchronously.
    [Theory]
    [InlineData("A B C", null, "C B A", "C B A")]
    [InlineData("A B", 1, "B", "B")]
    [InlineData("A B!", 1, "B A", "B A")]
    [InlineData("A<B B!", null, "B A", "B A")]
    [InlineData("B! A<B", null, "B", "B A")]
    public void Starts_steps_from_the_last_to_the_first(string steps, int? bound, string atOnce, string afterOneCheck)
    {
        var resolver = new Resolver(_logger, steps) { MaxNumOfParallelTasks = bound };

        resolver.Start();
        Assert.Equal(atOnce, resolver.Started);

        resolver.Check();
        Assert.Equal(afterOneCheck, resolver.Started);
    }

    [Fact]
    public void A_completion_starts_the_waiting_step_at_the_next_check()
    {
        var resolver = new Resolver(_logger, "A<B B");
        resolver.Start();
        resolver.Check();

        resolver.Complete("B");
        Assert.Equal("B", resolver.Started);
        resolver.Check();
        Assert.Equal("B A", resolver.Started);
        resolver.Complete("A");

        Assert.False(resolver.Check());
        Assert.StartsWith("Info All loading steps completed in", _logger.Lines[^1]);
    }

    [Fact]
    public void Reports_the_steps_that_can_never_start()
    {
        var resolver = new Resolver(_logger, "A<Lost B C<A");
        resolver.Start();
        resolver.Complete("B");

        var error = Assert.Throws<InvalidOperationException>(() => resolver.Check());

        Assert.Equal("Pending steps 'A, C' have unfulfilled dependencies, but no steps are executing.", error.Message);
    }

    [Fact]
    public void A_failed_step_blocks_its_dependents()
    {
        var resolver = new Resolver(_logger, "A<B B");
        resolver.Start();

        resolver.Fail("B");

        Assert.True(resolver.Check());
        Assert.True(resolver.Check());
        Assert.Equal("B", resolver.Started);
        Assert.Equal("B: 7 no answer", resolver.Failure);
    }

    [Fact]
    public void A_stopped_run_starts_nothing_more()
    {
        var resolver = new Resolver(_logger, "A<B B");
        resolver.Start();

        resolver.Stop();
        resolver.Complete("B");

        Assert.False(resolver.Check());
        Assert.Equal("B", resolver.Started);
        Assert.DoesNotContain(_logger.Lines, line => line.Contains("Completed"));
    }

    [Fact]
    public void Ids_with_the_same_text_are_equal_across_classes()
    {
        var plain = new TaskID("Login");
        TaskID derived = new StepId("Login");

        Assert.True(plain == derived);
        Assert.True(plain.Equals(derived));
        Assert.False(plain.Equals((object)derived));
        Assert.Contains(derived, new HashSet<TaskID> { plain });
    }

    private sealed class StepId(string id) : TaskID(id);

    private sealed class Resolver(RecordingLogger logger, string steps) : TaskDependencyResolver(logger)
    {
        private readonly List<string> _started = [];
        private readonly Dictionary<string, Step> _steps = [];
        private IEnumerator? _check;

        public string Started => string.Join(' ', _started);

        public string? Failure { get; private set; }

        public void Start()
        {
            StartExecution();
            _check = CheckPendingTasks();
        }

        public bool Check() => _check!.MoveNext();

        public void Stop() => StopExecution();

        public void Complete(string id) => _steps[id].Succeed();

        public void Fail(string id) => _steps[id].Fail();

        protected override List<Task> CreateTasks()
        {
            foreach (var step in steps.Split(' '))
            {
                var parts = step.TrimEnd('!').Split('<');
                _steps[parts[0]] = new Step(Logger, CompleteTask, OnFailed, parts, step.EndsWith('!'), _started);
            }

            return PendingTasks = [.. _steps.Values];
        }

        private void OnFailed(TaskID id, TaskExecutionError error) => Failure = $"{id}: {error.ErrorCode} {error.Message}";
    }

    private sealed class Step(
        Library.Logging.ILogger logger,
        Task.SuccessCallback onSuccess,
        Task.ErrorCallback onError,
        string[] ids,
        bool completesAtOnce,
        List<string> started)
        : Task(logger, onSuccess, onError, new TaskID(ids[0]), [.. ids.Skip(1).Select(id => new TaskID(id))])
    {
        public void Succeed() => OnSuccess();

        public void Fail() => OnError(new TaskExecutionError(7, "Common_Error", "no answer"));

        protected override void RunLogic()
        {
            started.Add(ids[0]);
            if (completesAtOnce) OnSuccess();
        }

        protected override void OnFinish(bool success)
        {
        }
    }
}
