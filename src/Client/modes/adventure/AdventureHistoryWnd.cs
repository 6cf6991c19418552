/*
 * Shows the victories on one floor in two tabs, recent and first, both taken from the server
 * message that the window gets as its argument. init builds the tabs, onInitLoadCompleted hands
 * the hero template to the grid's cells, and initWnd selects the first tab. SetChooseTab turns the
 * chosen list into sorted rows, and AdventureHistoryCell draws one row with its heroes and a
 * replay button.
 */
namespace Client;

/// <summary>The most recent and the first victories of other players on a floor.</summary>
public sealed partial class AdventureHistoryWnd : BaseWnd
{
    static readonly string[] chosen = ["fenye_anniu1"], unchosen = ["fenye_anniu"];

    [Argument] adventure_lineup_s2c m_data;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Node("infonode/tagnode")] Node tagnode;
    [Node("infonode/tagnode/Recenttag/bgsp")] Node recent;
    [Node("infonode/tagnode/Firstttag/bgsp")] Node first;
    [Node("infonode/content/contentview/content")] QorGridList m_grid;
    [Node("infonode/content/empty")] Node empty;
    [Node("infonode/content/empty/emptyLb")] UILabel emptyLb;

    WoxIconTab m_tab = null!;
    /// <summary>
    /// Starts at -1, which matches neither tab, so the change handler would accept tab 0 as a
    /// change.
    /// </summary>
    int m_currentTab = -1;

    public override void SetFrame(Template frame) => AddFrame(frame, "ADVENTURE_HISTORY_TITLE_STR").SiblingIndex = 0;

    protected override void init()
    {
        m_tab = tagnode.GetOrAdd<WoxIconTab>();
        m_tab.InitIconTab(null);
        AddTab(recent, "ADVENTURE_HISTORY_RECENT_STR");
        AddTab(first, "ADVENTURE_HISTORY_FIRST_STR");
        // SetChooseTab stores the index before it calls OnSetSelected. If that call raises this
        // event, the indexes are equal and the handler stops there instead of recursing.
        m_tab.OnTabChange += index =>
        {
            if (index != m_currentTab) SetChooseTab(index);
        };
    }

    void AddTab(Node node, string text)
    {
        var label = node.Child("tagLb").Get<UILabel>()!;
        label.Text = Text(text);
        // The spread makes new collections, so a button never holds the shared static arrays.
        m_tab.addBtn(new WoxIconButton(new IconButtonVo(node) { p_titleLb = label, p_tabsp = [node.Get<UISprite>()!], p_chosestr = [.. chosen], p_unchosestr = [.. unchosen] }));
    }

    protected override void onInitLoadCompleted() => m_grid.InitWith<AdventureHistoryCell>(cell => cell.SetBaseHeroCell(heroCell));

    protected override void initWnd() => SetChooseTab(0);

    void SetChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        // Both lists are sorted by ascending time, and only the recent one is reversed. Timestamps
        // 30, 10, 20 show as 30, 20, 10 in the recent tab and as 10, 20, 30 in the first tab.
        var wins = (index == 0 ? m_data.recent : m_data.early).Select(static lineup => new AdventureLineupVo(lineup)).OrderBy(static win => win.p_timestamp);
        object[] shown = [.. index == 0 ? wins.Reverse() : wins];
        m_grid.SetData(shown);
        empty.Active = shown.Length == 0;
    }
}

public sealed partial class AdventureHistoryCell : NewQorBaseCell<AdventureLineupVo>
{
    const int HeroWidth = 99;
    const float HeroSize = 0.7f;

    [Node("bgsp/indexLb")] UILabel indexLb;
    [Node("bgsp/indexSp")] UISprite indexSp;
    [Node("bgsp/nameLb")] UILabel nameLb;
    [Node("bgsp/timeLb")] UILabel timeLb;
    [Node("bgsp/heropos")] Node heropos;
    [Node("bgsp/videoBtn")] Node videoBtn;

    Template m_heroprefabGo = null!;
    NodePool? m_herocells;

    public void SetBaseHeroCell(Template template) => m_heroprefabGo = template;

    protected override void initCell()
    {
        UIUtils.SetRankIndexShow(indexLb, indexSp, index + 1);
        RoleUtil.SetRoleName(nameLb, m_data.p_role);
        timeLb.Text = ServerDataTimeManager.Instance.getDateTimeStrYMD(m_data.p_timestamp);
        // Created on the first fill, because the template comes through SetBaseHeroCell and not
        // the constructor. Later fills reuse the same pool.
        m_herocells ??= new NodePool(() => m_heroprefabGo.Create(heropos));
        // Places the heroes in a row by index, 99 units apart: x is 0, 99, 198 and so on.
        m_herocells.Show(m_data.p_heros.Count, (node, i, _) =>
        {
            (node.LocalPosition, node.LocalScale) = (new Vector3(HeroWidth * i, 0, 0), new Vector3(HeroSize));
            node.GetOrAdd<BaseHeroCell>().SetData(new BaseData(m_data.p_heros[i], null));
        });
    }

    protected override void registEvent() => videoBtn.OnClick(() => AdventureManager.Instance.send_adventure_look_video_c2s(m_data.p_id, m_data.p_recordid));
}
