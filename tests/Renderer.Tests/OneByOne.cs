// The language exists once in a process, and letters stand as it wants.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
