using System.Collections;
using System.Text.RegularExpressions;
using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Windows;

/// <summary>
/// Opens all windows in an artificial language, in which every text starts with a mark. Texts without the mark have not been translated.
/// </summary>
public sealed partial class ForeignWindowTests : ContentFixture
{
    const char TranslatedMark = '¤';

    /// <summary>Marks the first purchase as done. Otherwise, the window about the first purchase would open above the tested windows.</summary>
    public ForeignWindowTests() => ChargeManager.Instance.recv_charge_first_state_s2c(new((byte)ChargeDefine.FirstChargeState.HAVEFIRSTCHARGE));

    /// <summary>Texts in templates are only examples for developers. In the game, translatable texts must replace them.</summary>
    [Fact]
    public void No_window_shows_untranslated_template_text()
    {
        Translate();
        var words = Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src/Client"), "*.ui", SearchOption.AllDirectories)
            .SelectMany(static file => Words().Matches(File.ReadAllText(file))).Select(static match => match.Groups[1].Value).ToHashSet();
        List<string> found = [];
        foreach (var name in PopWindowManager.Instance.Names.Except(Interface.EntryWindows))
        {
            PopWindowManager.Instance.open(name, OpensAttribute.For(name));
            for (var frame = 0; frame < 60 && PopWindowManager.Instance.getWndByname(name) is null; frame++) World.Step();
            World.Run(5);
            found.AddRange(PopWindowManager.Instance.getWndByname(name)!.Node.GetAll<UILabel>().Where(label => words.Contains(label.Text)).Select(label => $"{name}: {label.Node.Path}: {label.Text}"));
            PopWindowManager.Instance.hide(name, false);
            PopWindowManager.Instance.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
            World.Run(30);
        }
        Assert.Equal("", string.Join('\n', found));
    }

    /// <summary>Translates the game into an artificial language, in which every text starts with a mark.</summary>
    static void Translate()
    {
        foreach (var name in TablesConfig.tableNames)
        {
            var fields = TableField.Of(name).Where(static field => field is { IsTranslated: true, Name: not "icon" }).Select(static field => field.Info).ToArray();
            if (fields.Length == 0) continue;
            var table = TablesConfig.getTable(name)!;
            foreach (var row in (IEnumerable)table.GetType().GetProperty("_table")!.GetValue(table)!)
                foreach (var field in fields)
                    if (field.GetValue(row) is string text && Translations.HasWords(text)) field.SetValue(row, TranslatedMark + text);
        }
    }

    [GeneratedRegex("""(?<![=\w])"([^"]*\p{L}{2}[^"]*)"[ ]*$""", RegexOptions.Multiline)]
    private static partial Regex Words();
}
