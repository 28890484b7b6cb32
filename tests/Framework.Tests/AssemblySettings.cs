using Xunit.Sdk;
using Xunit.v3;

// The framework's registries are static: one test at a time.
[assembly: Parallelization(Mode = ParallelMode.None)]
