using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Generates code for the events that .msg files declare: an enum with their numbers, and a static field for each event.</summary>
[Generator]
public sealed class EventGenerator : IIncrementalGenerator
{
    const string ListSuffix = "...";
    const int MaxFields = 3;

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".msg")).Collect();
        var isOff = context.AnalyzerConfigOptionsProvider.Select((options, _) => options.GlobalOptions.TryGetValue("build_property.GenerateEvents", out var value) && value == "false");
        context.RegisterSourceOutput(files.Combine(isOff), (output, pair) =>
        {
            var (all, isSkipped) = pair;
            if (isSkipped) return;
            var problems = new Problems();
            var events = Sound(all.SelectMany(file => new MessageFile(file, output.CancellationToken).Events).OrderBy(each => each.Id).ToList(), problems);
            problems.Report(output);
            if (events.Count > 0) output.AddSource("Events.g.cs", Write(events));
        });
    }

    static List<WireEvent> Sound(List<WireEvent> declared, Problems problems)
    {
        var byName = new HashSet<string>();
        var byId = new Dictionary<ushort, WireEvent>();
        var last = 0;
        return declared.FindAll(each =>
        {
            if (byId.TryGetValue(each.Id, out var other))
                return problems.Refuse(EventRules.NumberTaken, each.Number, each.Id, other.Name, declared[declared.Count - 1].Id + 1);
            if (!byName.Add(each.Name.Text)) return problems.Refuse(EventRules.NameTaken, each.Name, each.Name);
            var next = last == 0 ? each.Id : last + 1;
            byId.Add(each.Id, each);
            last = each.Id;
            if (each.Id > next) return problems.Refuse(EventRules.NumberGap, each.Number, each.Id, next);
            if (each.Fields.Count > MaxFields) return problems.Refuse(EventRules.TooManyFields, each.Name);
            return each.Fields.Count < 2 || each.Fields.Find(IsListField) is not { } many || problems.Refuse(EventRules.ListNotAlone, many.Name, many.Name);
        });
    }

    static string Write(List<WireEvent> events)
    {
        var code = new Code().Line("namespace Client;").Line("");
        code.Line("/// <summary>The event numbers for scripts.</summary>").Open("public static class EventCenterDefine").Open("public enum EventCenterType");
        foreach (var each in events) code.Note(each.Note).Line($"{each.Name} = {each.Id},");
        code.Close().Close().Line("").Open("public abstract partial class Event");
        foreach (var each in events)
        {
            code.Note(string.Join("; ", each.Fields.Select(Describe).Prepend(each.Note).Where(text => text.Length > 0))).Line("public static readonly");
            Type(code, each);
            code.Line($"{each.Name} = new(EventCenterDefine.EventCenterType.{each.Name});");
        }
        return code.Close().ToString();
    }

    /// <summary>
    /// Writes the type of an event. A #line directive before each field's type makes the compiler report an unknown type in the declaration file. All
    /// other code must be outside these directives, or the compiled game would contain the file's path.
    /// </summary>
    static void Type(Code code, WireEvent declared)
    {
        code.Line(declared.Fields.Count == 0 ? "PublishedEvent" : IsListField(declared.Fields[0]) ? "PublishedListEvent<" : "PublishedEvent<");
        foreach (var field in declared.Fields)
        {
            var location = field.Type.Place.GetLineSpan();
            code.Line($"#line {location.StartLinePosition.Line + 1} \"{location.Path}\"").Line(CSharpTypeOf(field)).Line("#line default")
                .Line(field == declared.Fields[declared.Fields.Count - 1] ? ">" : ",");
        }
    }

    static bool IsListField(WireField field) => field.Type.Text.EndsWith(ListSuffix);

    /// <summary>Translates the types that messages can contain, such as int32. Any other name is a client class, and stays unchanged.</summary>
    static string CSharpTypeOf(WireField field)
    {
        var type = IsListField(field) ? field.Type.Text.Substring(0, field.Type.Text.Length - ListSuffix.Length) : field.Type.Text;
        return WireTypes.IsPlain(type) ? WireTypes.CSharpTypeOf(type) : type;
    }

    static string Describe(WireField field) => field.Note.Length > 0 ? $"{field.Name}: {field.Note}" : field.Name.Text;
}
