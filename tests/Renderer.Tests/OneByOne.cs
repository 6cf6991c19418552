// Runs the tests one after another, since the text layout depends on the language, which is global in a process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
