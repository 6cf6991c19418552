using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Generators.Tests;

public sealed class EventTests
{
    const string Game = """
        using System;
        public enum EventCenterType { MAIL_READ, HERO_TINT }
        public class Mail { }
        public class Manager
        {
            void Tell(EventCenterType type, params object[] about) { }
            void Listen<T>(EventCenterType type, Action<T> listener) { }
            void Listen<T1, T2>(EventCenterType type, Action<T1, T2> listener) { }
            void Talk()
            {
                Tell(EventCenterType.MAIL_READ, 7L, new Mail());
                //
            }
        }
        """;

    [Theory]
    [InlineData("Listen<int>(EventCenterType.MAIL_READ, id => { });", "")]
    [InlineData("Listen<long, Mail>(EventCenterType.MAIL_READ, (id, mail) => { });", "")]
    [InlineData("Listen<string>(EventCenterType.HERO_TINT, id => { });", "")]
    [InlineData("Listen<string>(EventCenterType.MAIL_READ, id => { });", "MAIL_READ brings long, not string")]
    [InlineData("Listen<long, int>(EventCenterType.MAIL_READ, (id, mail) => { });", "MAIL_READ brings Mail, not int")]
    public async Task Listeners_expect_what_is_told(string listener, string fault)
    {
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(static path => MetadataReference.CreateFromFile(path));
        var game = CSharpCompilation.Create("Game", [CSharpSyntaxTree.ParseText(Game.Replace("//", listener), cancellationToken: TestContext.Current.CancellationToken)], references, new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        var found = await game.WithAnalyzers([new EventAnalyzer()]).GetAnalyzerDiagnosticsAsync(TestContext.Current.CancellationToken);
        Assert.Equal(fault, string.Join('\n', found.Select(static each => each.GetMessage())));
    }
}
