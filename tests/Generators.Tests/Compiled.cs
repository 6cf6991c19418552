using System.Reflection;
using Generators.Tests.Declarations;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Generators.Tests;

static class Compiled
{
    /// <summary>Compiles code together with the output of its generators, and loads the result.</summary>
    public static Assembly Load(string code, IEnumerable<IIncrementalGenerator> generators, params (string Path, string Text)[] files)
    {
        using var stream = new MemoryStream();
        var result = Compile(code, generators, files).Emit(stream);
        Assert.True(result.Success, string.Join("\n", result.Diagnostics));
        return Assembly.Load(stream.ToArray());
    }

    public static Diagnostic[] Errors(string code, IEnumerable<IIncrementalGenerator> generators, params (string Path, string Text)[] files) =>
        [.. Compile(code, generators, files).GetDiagnostics().Where(static each => each.Severity == DiagnosticSeverity.Error)];

    static Compilation Compile(string code, IEnumerable<IIncrementalGenerator> generators, (string Path, string Text)[] files)
    {
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path));
        Compilation game = CSharpCompilation.Create("Game", [CSharpSyntaxTree.ParseText(code)], references, new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        var written = generators.SelectMany(generator => Generated.Driver(generator, files).RunGenerators(game).GetRunResult().GeneratedTrees).ToList();
        return game.AddSyntaxTrees(written);
    }
}
