using System.Runtime.CompilerServices;
using Nimbral.Common.Protobuf;
using Vantor.Common.User;

namespace Nimbral.Tests;

internal static class GameRecords
{
    // The shared protobuf model is frozen on first use, so register before any test runs.
    [ModuleInitializer]
    internal static void Register() => FormatterUtil.RegisterAssembly(typeof(PublicVantorUserMetadata).Assembly);
}
