/*
 * Runs a ValidationChain of three scripted validators and checks its result and its log. Each
 * Scripted takes the word at its own index and reports to the chain through Succeed and Fail,
 * letter by letter. The chain goes on after a success and stops at a failure or at a validator
 * that reports nothing.
 */
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;

namespace Korvex.Vantor.Tests.Structures;

public sealed class ValidationChainTests
{
    /// <summary>Each word is a validator; its letters are its reports: S succeeds, F fails, X must not run.</summary>
    [Theory]
    [InlineData("S S S", ValidationResult.Success, null)]
    [InlineData("S F X", ValidationResult.RoadFailLength, null)]
    [InlineData("S - X", ValidationResult.None, "Validation Succeed/Fail not called")]
    [InlineData("FS X X", ValidationResult.RoadFailLength, "Can not succeed an already failed validation")]
    [InlineData("SF S S", ValidationResult.Success, "Can not fail an already succeeded validation")]
    public void The_first_failure_ends_the_chain(string script, ValidationResult expected, string? error)
    {
        using var log = new GameLog();

        Assert.Equal(expected, new Chain().Validate(script.Split(' ')));
        // The first report of a validator counts: in "SF" the late failure is logged as an error,
        // but the chain still runs on to Success.
        Assert.Equal(error is null ? [] : [$"Error {error}"], log.Lines);
    }

    private sealed class Chain : ValidationChain<Chain, string[]>
    {
        protected override IValidator<Chain, string[]>[] Validators => [new Scripted(0), new Scripted(1), new Scripted(2)];
    }

    private sealed class Scripted(int index) : IValidator<Chain, string[]>
    {
        public void Validate(Chain context, string[] data)
        {
            foreach (var report in data[index])
            {
                // An X makes the test fail as soon as the chain reaches a validator it should have
                // skipped.
                Assert.NotEqual('X', report);
                if (report == 'S') context.Succeed();
                if (report == 'F') context.Fail(ValidationResult.RoadFailLength);
            }
        }
    }
}
