using System.Reflection;
using Xunit.v3;

[assembly: Korvex.Vantor.EndToEnd.ShowsGameErrors]

namespace Korvex.Vantor.EndToEnd;

/// <summary>Adds the errors that the game has logged to the output of a test, which the runner shows if it fails.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class ShowsGameErrorsAttribute : BeforeAfterTestAttribute
{
    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        foreach (var error in TestHost.LatestLog?.Errors ?? []) TestContext.Current.TestOutputHelper?.WriteLine(error);
        TestHost.LatestLog = null;
    }
}
