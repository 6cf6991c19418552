using Generators.Tests.Declarations;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Generators.Tests;

public sealed class EventTests
{
    const string Declarations = """
        event 1 MAIL_SENT
        event 2 MAIL_READ
          id int64
          mail Mail  # read already
        event 3 MAILS
          list Mail...
        """;

    const string GameCode = """
        using System; using System.Collections.Generic;
        namespace Client;
        public class Mail { }
        public abstract partial class Event;
        public abstract class Event<T1> : Event;
        public abstract class Event<T1, T2> : Event<T1>;
        public class PublishedEvent(EventCenterDefine.EventCenterType number) : Event { public void Publish() { } }
        public class PublishedEvent<T1>(EventCenterDefine.EventCenterType number) : Event<T1> { public void Publish(T1 a) { } }
        public class PublishedEvent<T1, T2>(EventCenterDefine.EventCenterType number) : Event<T1, T2> { public void Publish(T1 a, T2 b) { } }
        public class PublishedListEvent<T>(EventCenterDefine.EventCenterType number) : Event<T[]> { public void Publish(params IEnumerable<T> all) { } }
        public class Manager
        {
            void Listen(Event news, Action listener) { }
            void Listen<T1>(Event<T1> news, Action<T1> listener) { }
            void Listen<T1, T2>(Event<T1, T2> news, Action<T1, T2> listener) { }
            void Run() { /**/ }
        }
        """;

    [Theory]
    [InlineData("Event.MAIL_SENT.Publish(); Event.MAIL_READ.Publish(7, new Mail()); Event.MAILS.Publish(new Mail(), new Mail()); Event.MAILS.Publish();", "")]
    [InlineData("Listen(Event.MAIL_READ, () => { }); Listen(Event.MAIL_READ, id => { long same = id; }); Listen(Event.MAIL_READ, (id, mail) => { Mail same = mail; });", "")]
    [InlineData("Listen(Event.MAILS, mails => { Mail[] same = mails; });", "")]
    [InlineData("Event.MAIL_READ.Publish(7);", "CS7036")]
    [InlineData("Event.MAIL_READ.Publish(\"7\", new Mail());", "CS1503")]
    [InlineData("Listen(Event.MAIL_READ, id => { string same = id; });", "CS0029")]
    [InlineData("Listen(Event.MAIL_READ, (id, mail) => { int number = mail; });", "CS0029")]
    public void Event_arguments_are_checked_at_compile_time(string code, string errors) =>
        Assert.Equal(errors, string.Join(' ', CompileErrors(GameCode.Replace("/**/", code), Declarations).Select(static error => error.Id).Distinct().Order()));

    [Fact]
    public void Unknown_type_is_reported_in_the_declaration()
    {
        var error = Assert.Single(CompileErrors(GameCode, Declarations.Replace("mail Mail ", "mail Male ")));
        Assert.Equal(("feature/a.msg", 3), (error.Location.GetMappedLineSpan().Path, error.Location.GetMappedLineSpan().StartLinePosition.Line));
    }

    [Theory]
    [InlineData("event 7 MAIL\nevent 7 POST", "EVT002 2:7")]
    [InlineData("event 7 MAIL\nevent 8 MAIL", "EVT003 2:9")]
    [InlineData("event 9 POST\nevent 7 MAIL\nevent 8 MAILS\nevent 11 PARCEL", "EVT006 4:7")]
    [InlineData("event 7 MAILS\n  list Mail...\n  count int32", "EVT004 2:3")]
    [InlineData("event 7 MAIL\n  a int32\n  b int32\n  c int32\n  d int32", "EVT005 1:9")]
    public void Invalid_event_declaration_is_an_error_at_its_location(string text, string errors) =>
        Assert.Equal(errors, Generated.From(new EventGenerator(), ("feature/a.msg", text)).Errors());

    static Diagnostic[] CompileErrors(string game, string declared)
    {
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(static path => MetadataReference.CreateFromFile(path));
        var written = Generated.From(new EventGenerator(), ("feature/a.msg", declared)).GeneratedTrees;
        return [.. CSharpCompilation.Create("Game", [CSharpSyntaxTree.ParseText(game), .. written], references, new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary))
            .GetDiagnostics().Where(static each => each.Severity == DiagnosticSeverity.Error)];
    }
}
