using System.Runtime.CompilerServices;
using Nimbral.Common.Protobuf;
using Vantor.Common.User;

namespace Nimbral.Tests;

internal static class GameRecords
{
    // The shared model is fixed at its first use, whichever test that is.
    [ModuleInitializer]
    internal static void Register() => FormatterUtil.RegisterAssembly(typeof(PublicVantorUserMetadata).Assembly);
}
