using System.Collections.Generic;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Generates the names, lists and template paths of the windows from windows.txt.</summary>
[Generator]
public sealed class WindowGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var lists = context.AdditionalTextsProvider.Where(static file => Path.GetFileName(file.Path) == WindowList.FileName);
        context.RegisterSourceOutput(lists, static (output, file) =>
        {
            if (file.GetText(output.CancellationToken) is not { } text) return;
            var list = new WindowList(file, text);
            list.Problems.Report(output);
            output.AddSource("Windows.g.cs", Write(list));
        });
    }

    static string Write(WindowList list)
    {
        var code = new Code().Line("namespace Client;");
        code.Note("The names of the windows, their traits and their music.").Open("public static class WndNameDefine");
        foreach (var window in list.Windows) code.Line($"public const string {window.Constant} = \"{window.Name}\";");
        foreach (var trait in list.Traits)
            code.Note(trait.Value.Note).Line($"public static readonly string[] {trait.Value.List} = [{Names(list.Windows.Where(w => w.Traits.Contains(trait.Key)))}];");
        code.Line("public static readonly System.Collections.Generic.Dictionary<string, string> WndBgSound = new()").Line("{");
        foreach (var window in list.Windows.Where(w => w.Music is not null)) code.Line($"[{window.Constant}] = \"{window.Music}\",");
        code.Line("};").Close();

        code.Open("static class WindowTable");
        code.Note("The paths of each window's templates below \"Prefabs/\". The window's own template is first.");
        code.Line("public static readonly System.Collections.Generic.Dictionary<string, string[]> Templates = new()").Line("{");
        foreach (var window in list.Windows.Where(w => w.Folder != "-"))
            code.Line($"[WndNameDefine.{window.Constant}] = [{string.Join(", ", window.Templates.Select(path => $"\"{path}.prefab\""))}],");
        return code.Line("};").Close().ToString();
    }

    static string Names(IEnumerable<Window> windows) => string.Join(", ", windows.Select(window => window.Constant));
}
