/*
 * Tests the cells of the language list by building them from the game's own template and clicking
 * or dragging on them with a simulated hand. CreateCells wires each cell's two callbacks to the
 * test: one records the chosen language in `chosen`, the other clears the mark on all cells. The
 * tests then read the selection back from the sprite of each cell's background.
 */
using Engine;
using Pictures;

namespace Client.Tests.Data;

public class LanguageCellTests : GameFixture
{
    readonly List<int> chosen = [];
    readonly List<LanguageSettingCell> cells = [];

    public LanguageCellTests()
    {
        LoadGameTables();
        // Closes language 17 for each test in this class. The tables must be loaded first, or
        // there would be no row to change.
        mutil_language_setting.Instance.Find("17")!.isopen = 0;
    }

    void CreateCells(params int[] languages)
    {
        var list = new Node("list");
        foreach (var (i, language) in languages.Index())
        {
            var cell = GameTemplates.Shared.Create("UI/Setting/LanguageSettingCell", list).Add<LanguageSettingCell>();
            // Lays the cells out in three columns, 252 apart, with rows 62 apart. Cell 4, for
            // example, is in the middle of the second row, at (0, 108).
            cell.Node.LocalPosition = new((i % 3 - 1) * 252, 170 - i / 3 * 62, 0);
            cell.p_onchooseLanguge = chosen.Add;
            // The list is read when the callback runs, so cells added later are cleared too.
            cell.p_reinitChoose = () => cells.ForEach(each => each.SetUnChoose());
            cell.SetData(language);
            cells.Add(cell);
        }
    }

    LanguageSettingCell SelectedCell() => Assert.Single(cells, cell => BackgroundOf(cell).SpriteName == LanguageSettingCell.CHOOSESTR);

    static string Name(LanguageSettingCell cell) => cell.Node.Child("bgsp/nameLb").Get<UILabel>()!.Text;
    static UISprite BackgroundOf(LanguageSettingCell cell) => cell.Node.Child("bgsp").Get<UISprite>()!;

    [Fact]
    public void Language_cells_show_and_select_only_available_languages()
    {
        CreateCells(-1, 0, 1, 17, 2);
        Assert.Equal(["Any language", "All languages", "English", "Nederlands", "العربية"], cells.Select(Name));
        // Before any click, exactly one cell is marked as chosen.
        Assert.Equal([LanguageSettingCell.CHOOSESTR], cells.Select(cell => BackgroundOf(cell).SpriteName).Where(name => name != LanguageSettingCell.UNCHOOSESTR));
        Assert.Equal([17], cells.Where(cell => BackgroundOf(cell).Color == Color.Black).Select(cell => (int)cell.GetDataId()!));

        var hand = new Hand(World);
        foreach (var cell in cells)
        {
            hand.Click(BackgroundOf(cell).Node);
            // Language 17 is not available yet. It is only marked while the player presses it. Afterwards, the current language is marked again.
            Assert.Same(cell.GetDataId() is 17 ? cells[2] : cell, SelectedCell());
        }
        Assert.Equal([-1, 0, 1, 2], chosen);
        Assert.Equal(["This language is still being prepared."], FlyWordManager.Instance.SystemTips);
    }

    [Fact]
    public void Scrolling_selects_no_language()
    {
        CreateCells(1, 7);
        var position = Hand.Middle(BackgroundOf(cells[1]).Node);
        // The hand presses on the second cell but moves 60 units before releasing, which must
        // count as scrolling and not as a click.
        new Hand(World).Drag(position, position + new System.Numerics.Vector2(0, 60));
        Assert.Empty(chosen);
        Assert.Same(cells[0], SelectedCell());
    }

    [Fact]
    public void Screenshot_of_all_languages() => PictureTest.Draw("languages", _ =>
    {
        GameTemplates.Shared.Create("UI/Base/BaseWndBagMiddle2Node").Child("shownode/titleLb").Get<UILabel>()!.Text = "Language";
        CreateCells([.. mutil_language_setting.Instance._table.OrderBy(row => row.order).Select(row => row.Number)]);
    });
}
