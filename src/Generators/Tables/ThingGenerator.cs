using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>
/// Generates constants for the IDs of items and resources, such as <c>Things.TavernTicket</c>. Each name comes from the field "called" in the row.
/// Rows without this field get no constant.
/// </summary>
[Generator]
public sealed class ThingGenerator : IIncrementalGenerator
{
    static readonly string[] files = ["item_proto.json", "res_type_proto.json"];

    static readonly Regex pattern = new("""^\s*"(\d+)": *\{ *"called": *"(\w+)".*$""", RegexOptions.Multiline);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var named = context.AdditionalTextsProvider.Where(static file => files.Contains(Path.GetFileName(file.Path)))
            .SelectMany(static (file, stop) => Read(file.GetText(stop))).Collect();
        context.RegisterSourceOutput(named, static (output, things) =>
        {
            if (things.Length > 0) output.AddSource("Things.g.cs", Write(things.OrderBy(static thing => thing.Id)));
        });
    }

    static IEnumerable<(int Id, string Name)> Read(SourceText? text) =>
        pattern.Matches(text?.ToString() ?? "").Cast<Match>().Select(static row => (int.Parse(row.Groups[1].Value), row.Groups[2].Value));

    static string Write(IEnumerable<(int Id, string Name)> things)
    {
        var code = new Code().Line("namespace Shared;");
        code.Note("The IDs of items and resources, by the names in their rows.").Open("public static class Things");
        foreach (var (id, name) in things) code.Line($"public const int {name} = {id};");
        return code.Close().ToString();
    }
}
