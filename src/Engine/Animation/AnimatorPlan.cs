using Korvex.Engine.Physics;

namespace Korvex.Engine.Animation;

/// <summary>
/// A controller prepared for playing: every target has a number, names are resolved, and each state lists the targets
/// that its clip moves.
/// </summary>
internal sealed class AnimatorPlan
{
    public AnimatorPlan(AnimatorController controller)
    {
        var numbers = new Dictionary<string, int>();
        Layers = new Layer[controller.Layers.Count];
        for (var i = 0; i < Layers.Length; i++) Layers[i] = new Layer(controller, controller.Layers[i], numbers);
        Targets = [.. numbers.OrderBy(n => n.Value).Select(n => n.Key)];
    }

    /// <summary>Everything that any clip of the controller moves.</summary>
    public string[] Targets { get; }

    public Layer[] Layers { get; }

    public readonly record struct Move(int Target, Curve Curve);

    public readonly record struct Way(int To, Condition[] Conditions, float Seconds);

    public readonly record struct Condition(int Parameter, bool IsTrigger, AnimatorTest Test, float Value);

    public sealed class State(AnimatorState data, Move[] moves, int timeParameter)
    {
        public AnimatorState Data => data;

        public Move[] Moves => moves;

        public int TimeParameter => timeParameter;

        public Way[] Ways { get; set; } = [];

        public float Length => data.Clip?.Length ?? 0;
    }

    public sealed class Layer
    {
        public Layer(AnimatorController controller, AnimatorLayer data, Dictionary<string, int> numbers)
        {
            Data = data;
            States = new State[data.States.Count];
            for (var i = 0; i < States.Length; i++)
            {
                var state = data.States[i];
                var moves = (state.Clip?.Curves ?? []).Select(c =>
                {
                    if (!numbers.TryGetValue(c.Target, out var number)) numbers[c.Target] = number = numbers.Count;
                    return new Move(number, c.Curve);
                });
                States[i] = new State(state, [.. moves], Parameter(controller, state.TimeParameter));
            }

            Start = Math.Max(0, IndexOf(data.Start));
            FromAnywhere = Ways(controller, null);
            foreach (var state in States) state.Ways = Ways(controller, state.Data.Name);
        }

        public AnimatorLayer Data { get; }

        public State[] States { get; }

        public int Start { get; }

        public Way[] FromAnywhere { get; }

        private int IndexOf(string state) => Array.FindIndex(States, s => s.Data.Name == state);

        private Way[] Ways(AnimatorController controller, string? start) =>
        [
            .. from transition in Data.Transitions
            where transition.From == start && IndexOf(transition.To) >= 0
            select new Way(IndexOf(transition.To), [.. transition.Conditions.Select(c => Prepare(controller, c))], transition.Seconds),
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
