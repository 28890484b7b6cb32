using System.Numerics;

namespace Korvex.Engine.Tests;

public sealed class AuthoredJsonTests
{
    private enum Shape
    {
        Round,
        Square = 4,
    }

    [Fact]
    public void Values_are_serialized_in_order_and_applied_to_another_component()
    {
        using var test = new TestHost();
        var from = new SceneObject("From").AddComponent<Sign>();
        from.Change();

        var text = AuthoredJson.Write(from);
        Assert.StartsWith("""{"_height":1.5,"_title":"Exit \u0022A\u0022","_shape":4,"_offset":{"X":1,"Y":2,"Z":3},"_lamps":[{"Power":5}]""", text);

        var to = new SceneObject("To").AddComponent<Sign>();
        var lamp = to.Partner;
        AuthoredJson.Apply(to, text);
        Assert.Equal(text, AuthoredJson.Write(to));
        Assert.Same(lamp, to.Partner);
        Assert.Equal(0.5f, to.Fade.Evaluate(0.5f), 4);

        AuthoredJson.Apply(to, """{"_height":9}""");
        Assert.Equal(text.Replace("1.5", "9"), AuthoredJson.Write(to));
    }

    private abstract class Board : Component
    {
        [Authored]
        protected float _height = 1;
    }

    private sealed class Sign : Board
    {
        [Authored]
        private string? _title = null;

        [Authored]
        private Shape _shape = Shape.Round;

        [Authored]
        private Vector3 _offset = default;

        [Authored]
        private List<Lamp> _lamps = [];

        [Authored]
        private Component? _partner = null;

        [Authored]
        private Curve _fade = Curve.Fall();

        public Component? Partner => _partner ??= this;

        public Curve Fade => _fade;

        public void Change()
        {
            (_height, _title, _shape, _offset) = (1.5f, "Exit \"A\"", Shape.Square, new Vector3(1, 2, 3));
            _lamps = [new Lamp { Power = 5 }];
            _fade = Curve.Rise();
        }
    }

    private sealed class Lamp
    {
        public int Power = 1;
    }
}
