using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Generators.Tests;

public class BindingTests
{
    [Theory]
    [InlineData("NODE01", "partial class A { [Node(\"a\")] Node a; }")]
    [InlineData("NODE02", "class A : Component { [Node(\"a\")] Node a; }")]
    [InlineData("NODE02", "class Around { partial class A : Component { [Node(\"a\")] Node a; } }")]
    [InlineData("NODE03", "partial class A : Component { [Node(\"a\")] readonly Node a; }")]
    [InlineData("NODE04", "partial class A : Component { [Node(\"a\")] string a; }")]
    [InlineData("NODE05", "partial class A : Component { [Node(\"a//b\")] Node a; }")]
    [InlineData("NODE06", "partial class A : Component { [Node(\"a\")] Node[] a; }")]
    [InlineData("NODE07", "partial class A : Component { [Node(\"a/*\")] Node a; }")]
    public async Task Invalid_bindings_are_compile_errors_at_their_location(string rule, string code)
    {
        var found = (await Compile(code)).Single(d => d.Id.StartsWith("NODE"));
        Assert.Equal((rule, DiagnosticSeverity.Error), (found.Id, found.Severity));
        Assert.Equal("Node(", found.Location.SourceTree!.ToString().Substring(found.Location.SourceSpan.Start, 5));
    }

    [Fact]
    public async Task Valid_bindings_compile_without_warnings_even_in_nested_and_generic_classes()
    {
        var found = await Compile("""
            partial class Outer
            {
                public partial class Cell<T> : Component where T : class
                {
                    [Node] UILabel nameLb;
                    [Node("a/b")] Node? @event;
                    [Node("star{1..5}")] UISprite[] stars;
                    public int Sum => stars.Length + nameLb.Text.Length + (@event is null ? 0 : 1);
                }
                partial class Derived : Cell<string> { [Node(".")] ITouchable touched; public object Touched => touched; }
            }
            """);
        Assert.Empty(found);
    }

    [Theory]
    [InlineData("NODE02", "class A : Client.BaseWnd { [Argument] int a; }")]
    [InlineData("NODE03", "partial class A : Client.BaseWnd { [Asset(\"a\")] static string a; }")]
    [InlineData("NODE05", "partial class A : Client.BaseWnd { [Asset(\"\")] string a; }")]
    [InlineData("NODE08", "partial class A : Component { [Asset(\"a\")] string a; }")]
    [InlineData("NODE09", "partial class A : Client.BaseComponent { [Argument] int a; }")]
    public async Task Arguments_and_assets_are_allowed_only_in_classes_where_they_are_filled(string rule, string code) =>
        Assert.Equal(rule, (await Compile(code)).Single(d => d.Id.StartsWith("NODE")).Id);

    /// <summary>Stand-ins for the game's classes that window fields need.</summary>
    const string windows = """
        namespace Client;
        public abstract class BaseComponent : Engine.Component;
        public abstract class BaseWnd : BaseComponent;
        public class AssetAttribute(string path) : System.Attribute { public string Path => path; }
        public class ArgumentAttribute(int place = -1) : System.Attribute { public int Place => place; }
        """;

    static async Task<Diagnostic[]> Compile(string code)
    {
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Append(typeof(Engine.Node).Assembly.Location)
            .Select(path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("Sample",
            [CSharpSyntaxTree.ParseText($"#nullable enable\nusing Engine;\nusing Client;\nnamespace Sample;\n{code}"), CSharpSyntaxTree.ParseText(windows)],
            references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, generalDiagnosticOption: ReportDiagnostic.Error));
        CSharpGeneratorDriver.Create(new BindingGenerator()).RunGeneratorsAndUpdateCompilation(compilation, out var made, out var faults);
        var all = await made.WithAnalyzers([new BoundFieldSuppressor()]).GetAllDiagnosticsAsync();
        return [.. faults, .. all.Where(d => !d.IsSuppressed && d.Severity > DiagnosticSeverity.Hidden)];
    }
}
