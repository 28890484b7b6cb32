/*
 * Writes animator controllers and clips as text into a ContentFolder, opens it as a host and
 * checks what the loader makes of them. The first test follows one popup from file to moved
 * transform by setting a parameter and stepping the animator by hand. The others break the text on
 * purpose and compare the messages collected in the folder, down to line and column where names
 * are wrong.
 */
using Korvex.Engine.Animation;
using Korvex.Testing;

namespace Korvex.Engine.Tests;

public sealed class AnimatorFileTests
{
    /// <summary>
    /// Step defaults to 2 and so already meets Step &gt; 1, which leaves Visible as the one
    /// condition a test has to set.
    /// </summary>
    private const string Popup = """
        parameters: { Visible: bool, Step: { kind: int, default: 2 } }
        layers:
          Base:
            start: Hidden
            states:
              Hidden: { tag: Hidden, clip: { curves: { Transform.LocalPosition.X: 1 } } }
              Visible: { clip: slide }
            transitions:
            - { from: Hidden, to: Visible, when: [Visible, Step > 1] }
        """;

    [Fact]
    public void An_animator_loaded_from_a_file_plays()
    {
        using var folder = new ContentFolder(("popup.animator", Popup),
            ("slide.clip", "curves: { Transform.LocalPosition.X: [[0, 0], [1, 10, linear], [2, 4, hold]] }"),
            ("First.scene", "objects:\n- name: Panel\n  components: [{ type: Animator, _controller: { asset: popup } }]"));
        using var host = folder.Open();
        var animator = Find.First<Animator>()!;
        Assert.Empty(folder.Messages);
        Assert.Equal(1, animator.Transform.LocalPosition.X);

        // The update of zero seconds takes the transition without using up time, so the next 0.25
        // seconds all count in the slide: 10 * 0.25 = 2.5.
        animator.SetBool("Visible", true);
        animator.Update(0);
        animator.Update(0.25f);
        Assert.Equal(2.5f, animator.Transform.LocalPosition.X, 3);
        // The clip is now at 1.85 seconds. The key at 2 is a hold key, so the value stays 10 until
        // that time is reached.
        animator.Update(1.6f);
        Assert.Equal(10, animator.Transform.LocalPosition.X, 3);
        // At 2.85 seconds the clip is past its last key, whose value 4 remains.
        animator.Update(1);
        Assert.Equal(4, animator.Transform.LocalPosition.X, 3);
    }

    [Fact]
    public void Unknown_names_are_reported_with_their_location()
    {
        using var folder = new ContentFolder(("popup.animator", Popup.Replace("to: Visible", "to: Visble").Replace("Step >", "Stop >")),
            ("slide.clip", "curves: {}"), ("First.scene", "objects: []"));
        using var host = folder.Open();

        host.Host.Assets.Load<AnimatorController>("popup");
        host.Run(3);

        // Columns count from 1 in the altered text. 'Visble' is one letter shorter than 'Visible',
        // which puts 'Stop' at 51 and not 52. The selector cuts off whatever stands before the
        // file name.
        Assert.Equal(["popup.animator(9,27): there is no state 'Visble'", "popup.animator(9,51): there is no parameter 'Stop'"],
            folder.Messages.Select(m => m[m.IndexOf("popup", StringComparison.Ordinal)..]));
    }

    /// <summary>
    /// The value '0,2' is quoted because a bare comma would end the entry inside the braces.
    /// </summary>
    [Theory]
    [InlineData("parameters: { Step: { kind: int, default: two } }\nlayers: { Base: { states: { A: {} } } }", "'two' is not a number")]
    [InlineData("layers: { Base: { states: { A: { range: wide } } } }", "'wide' is not a number")]
    [InlineData("layers: { Base: { states: { A: {} }, transitions: [{ from: A, to: A, when: done, seconds: '0,2' }] } }", "'0,2' is not a number")]
    public void Invalid_numbers_are_reported(string written, string problem)
    {
        using var folder = new ContentFolder(("popup.animator", written), ("First.scene", "objects: []"));
        using var host = folder.Open();

        host.Load<AnimatorController>("popup");

        Assert.EndsWith(problem, Assert.Single(folder.Messages));
    }
}
