// One engine host lives at a time in a process, so tests of one program take turns; the programs run side by side.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
