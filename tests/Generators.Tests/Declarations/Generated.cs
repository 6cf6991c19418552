using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Generators.Tests.Declarations;

/// <summary>Runs a generator on declaration files from a test.</summary>
static class Generated
{
    public static GeneratorDriverRunResult From(IIncrementalGenerator generator, params (string Path, string Text)[] files) =>
        Driver(generator, files).RunGenerators(CSharpCompilation.Create("Declared")).GetRunResult();

    public static GeneratorDriver Driver(IIncrementalGenerator generator, params (string Path, string Text)[] files) =>
        CSharpGeneratorDriver.Create([generator.AsSourceGenerator()], files.Select(file => (AdditionalText)new Declaration(file.Path, file.Text)));

    /// <summary>Returns the errors, each as "ID line:column".</summary>
    public static string Errors(this GeneratorDriverRunResult result)
    {
        Assert.All(result.Results, each => Assert.Null(each.Exception));
        return string.Join(", ", result.Diagnostics.Select(error => $"{error.Id} {PositionOf(error.Location)}").Order());
    }

    static string PositionOf(Location location)
    {
        var start = location.GetLineSpan().StartLinePosition;
        return $"{start.Line + 1}:{start.Character + 1}";
    }

    sealed class Declaration(string path, string text) : AdditionalText
    {
        public override string Path => path;
        public override SourceText GetText(CancellationToken cancel = default) => SourceText.From(text);
    }
}
