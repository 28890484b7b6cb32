/*
 * Checks that CameraStackInfo entries without a stack name end up with the name "Default", while a
 * named entry keeps its own.
 */
using Korvex.Engine;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Tests.System;

public sealed class CameraStackInfoTests
{
    [Fact]
    public void Entries_without_a_name_share_one_stack()
    {
        using var test = new TestHost();
        var info = new SceneObject("Camera").AddComponent<CameraStackInfo>();
        // The first entry has an empty name. The second is a default value that ran no
        // constructor, so the fallback has to work there as well.
        info.StackInfos =
        [
            new CameraStackEntry(VantorGameAreaType.Core, "", StackSorting.Base),
            default,
            new CameraStackEntry(VantorGameAreaType.Core, "Map", StackSorting.Overlay1),
        ];

        Assert.Equal(["Default", "Default", "Map"], info.StackInfos.Select(static e => e.StackName));
    }
}
