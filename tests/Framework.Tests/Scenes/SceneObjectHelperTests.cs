/*
 * Tests three scene helpers: DestroyObjectHandler, TagFinder and SceneObjectPoolTester. Each test
 * works in a fresh TestHost, which Dispose closes, and runs a frame where a component needs one.
 * Some settings are written through AuthoredType by field name, so renaming such a field breaks a
 * test and not the build.
 */
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Instantiation.Pooling.Testing;
using Korvex.Quendel.Core.Utilities;
using Korvex.Testing;
using Template = Korvex.Quendel.Core.Utilities.Template;

namespace Korvex.Quendel.Tests.Scenes;

public sealed class SceneObjectHelperTests : IDisposable
{
    private readonly TestHost _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(DestroyObjectHandler.DestructionType.None, true)]
    [InlineData(DestroyObjectHandler.DestructionType.OnStart, false)]
    [InlineData(DestroyObjectHandler.DestructionType.AfterTime, false)] // after 0 seconds
    public void An_object_and_its_linked_objects_are_destroyed_at_the_configured_time(
        DestroyObjectHandler.DestructionType type, bool stays)
    {
        var linked = new SceneObject("Linked");
        var handler = new SceneObject("Smoke").AddComponent<DestroyObjectHandler>();
        handler.SetDestructionType(type);
        // The null entry comes first and must not stop the destruction of the linked object after
        // it.
        AuthoredType.Of(typeof(DestroyObjectHandler)).Find("_linkedObjects")!
            .Set(handler, new List<SceneObject?> { null, linked });

        _test.Run();

        Assert.Equal(stays, !EngineObject.IsMissing(handler.Owner));
        Assert.Equal(stays, !EngineObject.IsMissing(linked));
    }

    [Fact]
    public void A_tagged_object_is_looked_up_again_once_it_is_gone()
    {
        var finder = new TagFinder();
        // A miss is not remembered, since the door created next is found.
        Assert.Null(finder.GetObjectWithTag("Door"));
        var first = new SceneObject("First") { Tag = "Door" };
        Assert.Same(first, finder.GetObjectWithTag("Door"));
        first.Tag = "";
        // A hit is remembered: the object is returned although it no longer has the tag.
        Assert.Same(first, finder.GetObjectWithTag("Door"));

        EngineObject.DestroyNow(first);
        var second = new SceneObject("Second") { Tag = "Door" };
        Assert.Same(second, finder.GetObjectWithTag("Door"));
    }

    [Fact]
    public void The_pool_tester_takes_objects_and_components()
    {
        var logger = new RecordingLogger();
        QuendelContainer.Bind<ILogger>(logger);
        var tree = new SceneObject("Tree");
        var tester = new SceneObject("Tester").AddComponent<SceneObjectPoolTester>();
        var template = AuthoredType.Of(typeof(SceneObjectPoolTester)).Find("_template")!;
        _test.Run();

        template.Set(tester, tree);
        tester.Get();
        template.Set(tester, tree.Transform);
        tester.GetParentedAtInactive();
        template.Set(tester, new Template());
        tester.Get();

        // The tree and its Transform lead to the same pool, so one child holds both copies: the
        // active one from Get and the inactive one from GetParentedAtInactive. The unsupported
        // template is logged and adds no copy.
        var pool = Assert.Single(tester.Owner.Children);
        Assert.Equal([true, false], pool.Children.Select(copy => copy.IsActive));
        Assert.Equal([$"Error Unable to handle object of type {typeof(Template).FullName}!"], logger.Lines);
    }
}
