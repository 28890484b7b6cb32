/*
 * Tests a recycling list whose items choose between several templates. NumberList maps a number to
 * a template key and NumberView records what it was bound to and how often. Open builds a 400 by
 * 600 list with templates for even numbers, 50 high, and odd ones, 100 high. The tests change the
 * items or the scroll position, call Run to let the list lay itself out, and inspect the visible
 * views through Views.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Testing;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class MultiTemplateListTests
{
    [Fact]
    public void Ten_thousand_items_share_a_screenful_of_views_of_their_own_template()
    {
        using var test = Open(out var list);
        list.SetItems([.. Enumerable.Range(0, 10_000)]);

        for (var step = 0; step <= 200; step++)
        {
            // Position 1 is the start of the list and 0 its end, so the loop scrolls from the
            // first item to the last.
            list.NormalizedPosition = 1 - step / 200.0;
            test.Run();
            Assert.All(Views(list), view => Assert.Equal(list.SelectTemplate(view.Number), view.TemplateKey));
        }

        Assert.Equal((9_999, "odd", 100f), (Views(list)[^1].Number, Views(list)[^1].TemplateKey, Views(list)[^1].Owner.Rect().Size.Y));
        // An even and an odd item are 150 high together, so 600 hold about eight. Inactive views
        // are included, which limits the pool as well as what is on screen.
        Assert.InRange(list.GetComponentsInChildren<NumberView>(includeInactive: true).Count, 8, 12);
        Assert.Equal(0, Allocations.Of(() =>
        {
            // Alternates between two distant positions, so that the measured run really has to
            // rebind views and not just stand still.
            list.NormalizedPosition = list.NormalizedPosition > 0.4 ? 0.3 : 0.5;
            test.Run();
        }));
    }

    [Fact]
    public void Insertions_and_removals_shift_the_items_without_rebinding_the_others()
    {
        using var test = Open(out var list);
        list.AddRange([10, 11, 12]);
        test.Run();

        list.Insert(0, 1);
        list.Add(13);
        list.RemoveWithPredicate(static number => number == 11);
        test.Run();

        Assert.Equal([1, 10, 12, 13], Views(list).Select(static view => view.Number));
        // The item 12 moved from index 2 to 3 and back but was bound once: shifting must not bind
        // its view again.
        Assert.Equal(1, Views(list)[2].Bindings);
        // A predicate without a match throws, and the list keeps its four items.
        Assert.Throws<ArgumentOutOfRangeException>(() => list.RemoveWithPredicate(static number => number == 11));
        Assert.Equal(4, list.ItemCount);

        list.Clear();
        test.Run();
        // The search skips inactive views, so ones kept for reuse do not count.
        Assert.Empty(list.GetComponentsInChildren<NumberView>());
    }

    [Fact]
    public void A_frozen_end_edge_keeps_the_last_item_in_view_and_the_wheel_scrolls_back()
    {
        using var test = Open(out var list);
        list.SetItems([.. Enumerable.Range(0, 20)]);
        list.NormalizedPosition = 0;

        // The list stands at its end when it grows from 20 to 50 items, and keeping the end edge
        // means that 49 has to be the last view.
        list.SetItems([.. Enumerable.Range(0, 50)], freezeEndEdge: true);
        test.Run();
        Assert.Equal(49, Views(list)[^1].Number);

        test.Input.Pointer = new Vector2(800, 450);
        test.Input.Scroll(3);
        test.Run(40);
        Assert.True(Views(list)[^1].Number < 49);
    }

    [Fact]
    public void A_size_override_replaces_only_its_own_axis()
    {
        using var test = Open(out var list);
        // The -1 leaves the template's width of 400 alone, while 250 replaces both heights. Three
        // such items are needed to cover 600.
        list.Parameters.ItemSizeDeltaOverride = new Vector2(-1, 250);
        list.SetItems([0, 1, 2, 3, 4]);
        test.Run();

        Assert.Equal(3, Views(list).Count);
        Assert.All(Views(list), static view => Assert.Equal(new Vector2(400, 250), view.Owner.Rect().Size));
    }

    [Fact]
    public void An_unknown_template_key_is_reported()
    {
        using var test = Open(out var list);
        list.Add(-1);
        test.Run();

        // A key without a template is logged as one error and does not throw out of Run.
        Assert.Contains("Unrecognized model type: negative", Assert.Single(test.Log.Errors));
    }

    private static List<NumberView> Views(NumberList list) => [.. list.VisibleViews.Select(static holder => holder.Root.GetComponent<NumberView>()!)];

    private static TestHost Open(out NumberList list)
    {
        var test = new TestHost(scene =>
        {
            var view = scene.Add<NumberList>(scene.Box(scene.Screen(), "List", 0, 0, 400, 600));
            view.Parameters.Templates.Add(new KeyToTemplate { Key = "even", Template = Template(50) });
            view.Parameters.Templates.Add(new KeyToTemplate { Key = "odd", Template = Template(100) });
        });
        // A lambda cannot capture an out parameter, so the list is looked up once the scene
        // exists. The caller has to dispose the returned host.
        list = Find.First<NumberList>()!;
        return test;
    }

    private static RectTransform Template(float height)
    {
        // The item is built in an assembly of its own and has no parent, so it is not one of the
        // list's own children.
        var assembly = SceneAssembly.ForTemplate();
        var item = assembly.Create("Item", null, new RectTransform { SizeDelta = new Vector2(400, height) });
        assembly.Add<NumberView>(item);
        return item.Rect();
    }

    private sealed class NumberList : MultiTemplateOptimizedView<int>
    {
        /// <summary>
        /// Negative numbers are tested first, because -1 % 2 is -1 in C# and would otherwise end up
        /// as "odd".
        /// </summary>
        public override string SelectTemplate(int item) => item < 0 ? "negative" : item % 2 == 0 ? "even" : "odd";
    }

    private sealed class NumberView : MultiTemplateListItem<int>
    {
        public int Number { get; private set; }

        public int Bindings { get; private set; }

        public override void OnUiUpdate(int item)
        {
            Number = item;
            Bindings++;
        }
    }
}
