using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>
/// Generates code from managers.txt: the fields of <c>Global</c>, and the methods of <c>GameHook</c> that create, start and clean up the managers.
/// Leaves out classes that the project does not contain.
/// </summary>
[Generator]
public sealed class ManagerGenerator : IIncrementalGenerator
{
    static readonly DiagnosticDescriptor badLine = new("MGR001", "Manager list", "{0}", "Managers", DiagnosticSeverity.Error, true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var lists = context.AdditionalTextsProvider
            .Where(static file => System.IO.Path.GetFileName(file.Path) == ManagerList.FileName)
            .Collect();
        // Passes on only the names of existing classes, so that the output is not generated again after every change to the code.
        var work = lists.Combine(context.CompilationProvider).Select(static (pair, cancel) =>
        {
            var file = pair.Left.FirstOrDefault();
            var list = file?.GetText(cancel) is { } text ? ManagerList.Parse(text) : new ManagerList();
            var known = list.Singletons.Select(s => s.Class).Concat(list.Steps.Select(s => s.Class)).Distinct()
                .Where(name => pair.Right.GetTypeByMetadataName("Client." + name) is not null);
            return (file, Known: string.Join(" ", known));
        });
        context.RegisterSourceOutput(work, static (output, work) =>
        {
            if (work.file?.GetText(output.CancellationToken) is not { } text) return;
            var list = ManagerList.Parse(text);
            foreach (var (message, place) in list.Errors)
                output.ReportDiagnostic(Diagnostic.Create(badLine, Location.Create(work.file.Path, default, place), message));
            output.AddSource("Managers.g.cs", Write(list, new HashSet<string>(work.Known.Split(' '))));
        });
    }

    static string Write(ManagerList list, HashSet<string> known)
    {
        var singletons = list.Singletons.Where(s => known.Contains(s.Class)).ToImmutableArray();
        var code = new StringBuilder("// Written by ManagerGenerator from managers.txt.\n#nullable enable\nnamespace Client;\n\n");
        code.Append("public static partial class Global\n{\n");
        foreach (var s in singletons) code.Append($"    public static {s.Class} {s.Field} = null!;\n");
        code.Append("}\n\npublic static partial class GameHook\n{\n");
        for (var batch = 1; batch <= 4; batch++)
        {
            var lines = singletons.Where(s => s.Section == "batch " + batch)
                .Select(s => $"Global.{s.Field} = {s.Class}.Instance;");
            WriteMethod(code, $"CreateBatch{batch}", lines);
        }
        WriteMethod(code, "StartManagers", Calls(list, known, "start"));
        WriteMethod(code, "StartManagersOnce", Calls(list, known, "start, not after a restart"));
        WriteMethod(code, "CleanBeforeManagers", Calls(list, known, "clean"));
        return code.Append("}\n").ToString();
    }

    static IEnumerable<string> Calls(ManagerList list, HashSet<string> known, string section) =>
        from step in list.Steps
        where step.Section == section && known.Contains(step.Class)
        let target = step.Target.Contains('.') ? step.Target + "." : $"Global.{step.Target}?."
        select $"{target}{step.Method}();";

    static void WriteMethod(StringBuilder code, string name, IEnumerable<string> lines)
    {
        code.Append($"    static void {name}()\n    {{\n");
        foreach (var line in lines) code.Append($"        {line}\n");
        code.Append("    }\n");
    }
}
