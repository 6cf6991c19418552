using System.Collections.Generic;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>
/// Generates code from managers.txt: the fields of <c>Global</c>, and the methods of <c>GameHook</c> that create, start and clean up the managers.
/// </summary>
[Generator]
public sealed class ManagerGenerator : IIncrementalGenerator
{
    static readonly DiagnosticDescriptor badLine = new("MGR001", "Manager list", "{0}", "Managers", DiagnosticSeverity.Error, true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var lists = context.AdditionalTextsProvider.Where(static file => System.IO.Path.GetFileName(file.Path) == ManagerList.FileName);
        context.RegisterSourceOutput(lists, static (output, file) =>
        {
            if (file.GetText(output.CancellationToken) is not { } text) return;
            var list = ManagerList.Parse(text);
            foreach (var (message, span) in list.Errors) output.ReportDiagnostic(Diagnostic.Create(badLine, Location.Create(file.Path, default, span), message));
            output.AddSource("Managers.g.cs", Write(list));
        });
    }

    static string Write(ManagerList list)
    {
        var code = new StringBuilder("// Written by ManagerGenerator from managers.txt.\n#nullable enable\nnamespace Client;\n\n");
        code.Append("public static partial class Global\n{\n");
        // If a class does not exist, the compiler names its line in managers.txt.
        foreach (var s in list.Singletons) code.Append($"#line {s.Line} \"{ManagerList.FileName}\"\n    public static {s.Class} {s.Field} = null!;\n");
        code.Append("#line default\n}\n\npublic static partial class GameHook\n{\n");
        for (var batch = 1; batch <= 4; batch++)
        {
            var lines = list.Singletons.Where(s => s.Section == "batch " + batch)
                .Select(s => $"Global.{s.Field} = {s.Class}.Instance;");
            WriteMethod(code, $"CreateBatch{batch}", lines);
        }
        WriteMethod(code, "StartManagers", Calls(list, "start"));
        WriteMethod(code, "StartManagersOnce", Calls(list, "start, not after a restart"));
        WriteMethod(code, "CleanBeforeManagers", Calls(list, "clean"));
        return code.Append("}\n").ToString();
    }

    static IEnumerable<string> Calls(ManagerList list, string section) =>
        from step in list.Steps
        where step.Section == section
        let target = step.Target.Contains('.') ? step.Target + "." : $"Global.{step.Target}?."
        select $"{target}{step.Method}();";

    static void WriteMethod(StringBuilder code, string name, IEnumerable<string> lines)
    {
        code.Append($"    static void {name}()\n    {{\n");
        foreach (var line in lines) code.Append($"        {line}\n");
        code.Append("    }\n");
    }
}
