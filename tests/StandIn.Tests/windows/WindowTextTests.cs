using System.Text.Json.Nodes;
using Client;
using Client.Tests;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Compares the words, colours, buttons, symbols and bars of each window and its tabs, each tip and each screen of the town with a file in the folder "texts".
/// "./test --accept" updates the files after an intended change.
/// </summary>
public sealed class WindowTextTests : StoppedClockWalk
{
    static readonly Dictionary<string, string> colours = JsonNode.Parse(File.ReadAllText(Path.Combine(SourceTree.Top, "content/theme/tokens.json")))!["color"]!["text"]!.AsObject()
        .ToDictionary(static each => $"{each.Value}"[1..], static each => each.Key);

    /// <summary>The first letters of sprites that show a state, such as a lock, a check mark or the frame of the selected row.</summary>
    static readonly string[] symbols = ["badge", "chosen", "effect_", "glyph_", "icon_", "jiugongge_", "kapaizhuangtai_", "mark_", "paihang_", "pin_", "renwutubiao_", "ring_", "yeqian_"];

    /// <summary>Windows that show the device's time, and therefore differ in each run.</summary>
    static readonly string[] excludedWindows = [WndNameDefine.CUSTOMERSERVER_WND];

    [Fact]
    public void Texts_of_windows_and_tips_match_the_saved_files()
    {
        var windows = AllWindows().Except(excludedWindows).ToArray();
        var texts = SampleTips.Names.ToDictionary(static tip => tip, TextOfTip);
        foreach (var window in windows) texts[window] = TextOf(window);
        new WindowRecord("texts").Compare(texts, static name => !IsTown(name));
    }

    [Fact]
    public void Texts_of_the_own_town_its_editor_and_a_visited_town_match_the_saved_files()
    {
        WaitForTown();
        var city = BuildingCityManager.Instance;
        var texts = new Dictionary<string, string> { ["Town"] = TextOfTown() };
        city.CheckAndDoGoEditor();
        texts["TownEditor"] = TextOfTown();
        city.CheckAndDoQuitEditor();
        BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(BotPlayers.IdOf(0));
        SpinUntil(static () => UIManager.Instance.mainUILayer!.GetAll<BuildingEditorVisitUI>().Count > 0, "the neighbour's town did not load");
        texts["TownVisit"] = TextOfTown();
        new WindowRecord("texts").Compare(texts, IsTown);
    }

    static bool IsTown(string name) => name.StartsWith("Town", StringComparison.Ordinal);

    /// <summary>Leaves out the signs above buildings and heroes, since they come and go.</summary>
    string TextOfTown()
    {
        Run(60);
        var screens = UIManager.Instance;
        return Join(screens.mainUILayer!.Children.Where(screen => screen != screens.mainUIHeadLayer && screen != screens.mainUIUpHeadLayer).SelectMany(LinesOf));
    }

    string TextOfTip(string name)
    {
        Open(name);
        return Join(((Node[])[UIManager.Instance.popWndLayer!, UIManager.Instance.tipsLayer!]).SelectMany(LinesOf));
    }

    static string Join(IEnumerable<string> lines) => string.Concat(lines.Select(static line => line + '\n'));

    static string[] LinesOf(Node node) => JoinSymbols(VisibleWidgets(node).Where(IsScrolledIntoView).Select(LineOf));

    string TextOf(string name)
    {
        List<string> lines = [];
        foreach (var view in ViewsOf(name))
        {
            GameRandom.SetSeed(1);
            if (Open(view) is not { } window) continue;
            Run(60);
            if (window.IsDestroyed) continue;
            var seen = LinesOf(window.Node);
            if (view.Button.Length == 0) lines.AddRange(seen);
            else if (seen.Except(lines).ToArray() is { Length: > 0 } added) lines.AddRange([$"\n{view}", .. added]);
        }
        return Join(lines);
    }

    static bool IsScrolledIntoView(UIWidget widget) => widget.Alpha > 0 && (widget is UILabel label ? label.IsScrolledIntoView
        : widget.Node.Lists.All(list => list.ClipArea.Transform(list.Node.Matrix).Contains(widget.Area.Transform(widget.Node.Matrix).Center)));

    static string LineOf(UIWidget widget) => widget switch
    {
        UILabel { Text.Length: > 0 } label => WithColour(label.Text.Replace("\n", "\\n"), label.Color),
        UISprite sprite when IsButton(sprite.Node) => WithColour($"[{sprite.Node.Name} {sprite.SpriteName}{TurnOf(sprite)}]", sprite.Color),
        _ when widget.Node.Get<UIProgressBar>() is { } bar => $"<{bar.Value:0%}>",
        UISprite { Fill: not SpriteFill.None } sprite => $"<{sprite.SpriteName} {sprite.FillAmount:0%}>",
        UISprite sprite when Array.Exists(symbols, symbol => sprite.SpriteName.StartsWith(symbol, StringComparison.Ordinal)) => $"<{sprite.SpriteName}{TurnOf(sprite)}>",
        _ => "",
    };

    /// <summary>Puts consecutive symbols on one line. Most of them belong to the same list row.</summary>
    static string[] JoinSymbols(IEnumerable<string> lines)
    {
        List<string> joined = [];
        foreach (var line in lines.Where(static line => line.Length > 0))
        {
            if (line[0] == '<' && joined is [.., ['<', ..] last]) joined[^1] = $"{last[..^1]}, {line[1..]}";
            else joined.Add(line);
        }
        return [.. joined];
    }

    /// <summary>Returns the direction of a turned sprite. Other angles belong to decorations, some of which keep turning.</summary>
    static string TurnOf(UISprite sprite) => Math.Round(sprite.Node.WorldAngles.Z) is var angle and (90 or 180 or 270) ? $" {angle}°" : "";

    static bool IsButton(Node node) => node.Get<TouchHandlers>() is { Click: not null } || node.Get<UIButton>() is not null;

    static string WithColour(string text, Color colour) => $"{colour}"[..6] is var code and not "FFFFFF" && colours.GetValueOrDefault(code, code) is var name and not "normal"
        ? $"{text}  ({name})" : text;
}
