// Runs the tests one after another. The language is global in a process, and the text layout depends on it.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
