using System.Text.Json.Nodes;
using Client;
using Client.Tests;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Compares the words, colours and buttons of each window and its tabs with a file in the folder "texts". "./test --accept" updates the files after
/// an intended change.
/// </summary>
public sealed class WindowTextTests : StoppedClockWalk
{
    static readonly string folder = Path.Combine(SourceTree.Top, "tests/StandIn.Tests/windows/texts");

    static readonly Dictionary<string, string> colours = JsonNode.Parse(File.ReadAllText(Path.Combine(SourceTree.Top, "content/theme/tokens.json")))!["color"]!["text"]!.AsObject()
        .ToDictionary(static each => $"{each.Value}"[1..], static each => each.Key);

    /// <summary>Windows that show the device's time, and therefore differ in each run.</summary>
    static readonly string[] excludedWindows = [WndNameDefine.CUSTOMERSERVER_WND];

    [Fact]
    public void Window_texts_match_the_saved_files()
    {
        var shown = AllWindows().Except(excludedWindows).ToDictionary(static name => name, TextOf);
        if (Environment.GetEnvironmentVariable("ACCEPT_TEXTS") is not null) SaveTexts(shown);
        var files = Directory.GetFiles(folder).ToDictionary(static file => Path.GetFileNameWithoutExtension(file), static file => File.ReadAllText(file).ReplaceLineEndings("\n"));
        string[] changes = [.. shown.Keys.Union(files.Keys).Order().SelectMany(name => Changes(name, files.GetValueOrDefault(name, ""), shown.GetValueOrDefault(name, "")))];
        Assert.True(changes.Length == 0, "The texts have changed. Run \"./test --accept\" if this is intended:\n" + string.Join('\n', changes));
    }

    static void SaveTexts(Dictionary<string, string> shown)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        foreach (var (name, text) in shown.Where(static window => window.Value.Length > 0)) File.WriteAllText(Path.Combine(folder, $"{name}.txt"), text);
    }

    static IEnumerable<string> Changes(string name, string before, string now)
    {
        var (old, current) = (before.Split('\n'), now.Split('\n'));
        if (before != now) yield return $"{name}:";
        foreach (var line in old.Except(current)) yield return $"- {line}";
        foreach (var line in current.Except(old)) yield return $"+ {line}";
    }

    string TextOf(string name)
    {
        List<string> lines = [];
        foreach (var view in ViewsOf(name))
        {
            GameRandom.SetSeed(1);
            if (Open(view) is not { } window) continue;
            Run(60);
            if (window.IsDestroyed) continue;
            string[] seen = [.. VisibleWidgets(window.Node).Where(IsScrolledIntoView).Select(LineOf).Where(static line => line.Length > 0)];
            if (view.Button.Length == 0) lines.AddRange(seen);
            else if (seen.Except(lines).ToArray() is { Length: > 0 } added) lines.AddRange([$"\n{view}", .. added]);
        }
        return lines.Count == 0 ? "" : string.Join('\n', lines) + "\n";
    }

    static bool IsScrolledIntoView(UIWidget widget) => widget.Alpha > 0 && (widget is UILabel label ? label.IsScrolledIntoView
        : widget.Node.Lists.All(list => list.ClipArea.Transform(list.Node.Matrix).Contains(widget.Area.Transform(widget.Node.Matrix).Center)));

    static string LineOf(UIWidget widget) => widget switch
    {
        UILabel { Text.Length: > 0 } label => WithColour(label.Text.Replace("\n", "\\n"), label.Color),
        UISprite sprite when IsButton(sprite.Node) => WithColour($"[{sprite.Node.Name} {sprite.SpriteName}]", sprite.Color),
        _ => "",
    };

    static bool IsButton(Node node) => node.Get<TouchHandlers>() is { Click: not null } || node.Get<UIButton>() is not null;

    static string WithColour(string text, Color colour) => $"{colour}"[..6] is var code and not "FFFFFF" && colours.GetValueOrDefault(code, code) is var name and not "normal"
        ? $"{text}  ({name})" : text;
}
