/*
 * Resolves a controller's names once, so that playback can work with array indices. The
 * AnimatorController constructor creates the plan last, since the plan reads its Parameters and
 * Layers. Each Layer first builds its states and their tracks, then its start index and
 * transitions, which need the finished state array. All layers number their targets through one
 * shared dictionary, so a path has the same index in every layer, and that index is also its
 * position in Targets.
 */
namespace Korvex.Engine.Animation;

/// <summary>
/// A controller compiled for playback: targets and names are resolved to indices, and each state lists the targets its clip
/// animates.
/// </summary>
internal sealed class AnimatorPlan
{
    public AnimatorPlan(AnimatorController controller)
    {
        var targetIndices = new Dictionary<string, int>();
        Layers = new Layer[controller.Layers.Count];
        for (var i = 0; i < Layers.Length; i++) Layers[i] = new Layer(controller, controller.Layers[i], targetIndices);
        // Indices were handed out from 0 without gaps, so sorting by them puts each path at its
        // own index: curves on door, lamp, door get 0, 1, 0 and Targets becomes door, lamp.
        Targets = [.. targetIndices.OrderBy(n => n.Value).Select(n => n.Key)];
    }

    /// <summary>The paths animated by any clip of the controller.</summary>
    public string[] Targets { get; }

    public Layer[] Layers { get; }

    public readonly record struct Track(int Target, Curve Curve);

    public readonly record struct Transition(int To, Condition[] Conditions, float Seconds);

    /// <summary>
    /// Parameter is -1 for a Done test or an unknown name, so test for that before using it as an
    /// index.
    /// </summary>
    public readonly record struct Condition(int Parameter, bool IsTrigger, AnimatorTest Test, float Value);

    public sealed class State(AnimatorState data, Track[] tracks, int timeParameter)
    {
        public AnimatorState Data => data;

        public Track[] Tracks => tracks;

        public int TimeParameter => timeParameter;

        public Transition[] Transitions { get; set; } = [];

        public float Length => data.Clip?.Length ?? 0;
    }

    public sealed class Layer
    {
        public Layer(AnimatorController controller, AnimatorLayer data, Dictionary<string, int> targetIndices)
        {
            Data = data;
            States = new State[data.States.Count];
            for (var i = 0; i < States.Length; i++)
            {
                var state = data.States[i];
                var tracks = (state.Clip?.Curves ?? []).Select(c =>
                {
                    // Count is read before the new entry is added, so the first path gets 0. The
                    // query is lazy and runs when the spread below copies it into an array.
                    if (!targetIndices.TryGetValue(c.Target, out var index)) targetIndices[c.Target] = index = targetIndices.Count;
                    return new Track(index, c.Curve);
                });
                States[i] = new State(state, [.. tracks], Parameter(controller, state.TimeParameter));
            }

            // An unknown start name gives -1 from IndexOf and falls back to the first state.
            Start = Math.Max(0, IndexOf(data.Start));
            AnyStateTransitions = Transitions(controller, null);
            // This must follow the loop above, because IndexOf reads Data of the entries in States
            // and would fail on one not yet filled.
            foreach (var state in States) state.Transitions = Transitions(controller, state.Data.Name);
        }

        public AnimatorLayer Data { get; }

        public State[] States { get; }

        public int Start { get; }

        public Transition[] AnyStateTransitions { get; }

        private int IndexOf(string state) => Array.FindIndex(States, s => s.Data.Name == state);

        /// <summary>
        /// A null start selects the any-state transitions. Those whose target is unknown are
        /// dropped, and the rest keep their declared order, which decides priority in
        /// AnimatorValues.TryFindTransition.
        /// </summary>
        private Transition[] Transitions(AnimatorController controller, string? start) =>
        [
            .. from transition in Data.Transitions
            where transition.From == start && IndexOf(transition.To) >= 0
            select new Transition(IndexOf(transition.To), [.. transition.Conditions.Select(c => Prepare(controller, c))], transition.Seconds),
        ];

        private static Condition Prepare(AnimatorController controller, AnimatorCondition condition)
        {
            var parameter = Parameter(controller, condition.Test == AnimatorTest.Done ? null : condition.Parameter);
            var isTrigger = parameter >= 0 && controller.Parameters[parameter].Kind == AnimatorParameterKind.Trigger;
            return new Condition(parameter, isTrigger, condition.Test, condition.Value);
        }

        private static int Parameter(AnimatorController controller, string? name)
        {
            for (var i = 0; i < controller.Parameters.Count; i++)
                if (controller.Parameters[i].Name == name) return i;
            return -1;
        }
    }
}
