/*
 * Keeps the selection in two places that must agree: the chooser on the left has its own set of
 * chosen heroes, and slots holds the same heroes for the cells on the right. initWnd fills both.
 * After that, a choice on either side goes through OnChooseHeroData, which updates the chooser and
 * then passes the new line-up to Show. Dragging one slot onto another is left to the cells. The
 * guard button sends the ids of the heroes in the slots.
 */
namespace Client;

/// <summary>
/// Selects up to four heroes who help the player to guard a plot. All heroes are in the list on the left, and the selected ones on the right.
/// </summary>
public sealed partial class GuildTerritoryGuardHeroWnd : BaseWnd
{
    const int MaxHeroes = 4;

    [Argument] GuildTerritoryVo m_data;
    [Asset(PathManager.BASE_HERO_CHOOSE_NODE_PATH)] Template chooserGo;
    [Asset(PathManager.BATTLE_PREPARE_CELL_PATH)] Template m_prepareCellGo;
    [Asset(PathManager.BASE_HERO_HALFSTATE_PATH)] Template m_herohalfstatecellGo;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template m_herohalfcellGo;
    [Asset(PathManager.BASE_HEROSELET_PATH)] Template m_herohphalfcellGo;
    [Node("top")] Node m_topform;
    [Node("lefttop/choosehero")] Node m_choosehero;
    [Node("infonode/chooseedview/content")] QorGridList m_herogrid;
    [Node("infonode/dragpanel")] Node m_dragform;
    [Node("rightbottom/guardBtn")] Node m_guardBtn;

    BaseChooseHeroNode? m_chooseHeroNode;
    /// <summary>
    /// Empty until initWnd has run, then one entry per position. A free position has null as its
    /// p_herodata.
    /// </summary>
    BaseHeroSelectShowCellData[] slots = [];

    /// <summary>
    /// Builds a new list on each call, so callers can edit it without changing the slots. Free
    /// slots are dropped: heroes in slots 1 and 3 give a list of two.
    /// </summary>
    List<BattleheroStatusVo> SelectedHeroes => [.. slots.Select(static slot => slot.p_herodata).OfType<BattleheroStatusVo>()];

    protected override void init() => AddTitleBar(m_topform, "GUILD_TERRITORY_GUARD_HERO").SetUpForPlot();

    protected override void onInitLoadCompleted()
    {
        m_chooseHeroNode = chooserGo.Create(m_choosehero).Add<BaseChooseHeroNode>();
        m_chooseHeroNode.setDepth(getDepth() + 2);
        CellList.Make(m_herogrid, m_prepareCellGo, node =>
        {
            if (node.Get<BattlePrepareCell>() is not null) return;
            var cell = node.Add<BattlePrepareCell>();
            cell.p_isneedshowHp = false;
            cell.p_choosecallFunc = OnChooseHeroCell;
            cell.p_draganddropcallFunc = OnDragAndDropCall;
            cell.p_getIsLocked = static _ => false;
            cell.SetHeroHalfCellGo(m_herohalfstatecellGo, m_herohphalfcellGo, m_herohalfcellGo, m_dragform);
        });
        // Turns off clipping, because selected heroes fly from the list to their slots and must stay visible outside the list.
        m_herogrid.Node.Parent!.Get<UIPanel>()!.ClipRegion = default;
    }

    protected override void registEvent()
    {
        m_guardBtn.OnClick(() => GuildTerritoryManager.Instance.send_guild_territory_update_heros_c2s(m_data.GetPositon(), [.. SelectedHeroes.Select(static hero => hero.p_heroid)]));
    }

    /// <summary>Preselects the heroes who already guard the plot, except for heroes that the player no longer has.</summary>
    protected override void initWnd()
    {
        // Starts empty unless the player guards this plot. A missing hero leaves no gap, since the
        // later ones move up.
        List<BaseData> guards = m_data.GetIsSelfGuard() ? [.. m_data.GetGuardHeros().Select(static hero => HeroListManager.Instance.getHeroDataById(hero.heroid)).OfType<BaseData>()] : [];
        m_chooseHeroNode!.SetData(new BaseChooseHeroNodeData
        {
            p_herodatas = HeroListManager.Instance.getAllHeroData(),
            p_hadchoosedheros = guards,
            p_OnChooseHeroData = hero => OnChooseHeroData(hero),
        }, OpenChooseHeroType.AutoBenefit, null);
        // Slots are numbered from 1, but guards are counted from 0. With two guards, slots 1 and 2
        // are filled, and 3 and 4 get null.
        slots = [.. Enumerable.Range(1, MaxHeroes)
            .Select(i => new BaseHeroSelectShowCellData(i) { p_herodata = guards.ElementAtOrDefault(i - 1) is { } hero ? new BattleheroStatusVo(hero) : null })];
        m_herogrid.SetData([.. slots]);
    }

    public override void completedOpen()
    {
        base.completedOpen();
        // Sets the depth again, because the window's depth after opening can differ from the one
        // that onInitLoadCompleted used.
        m_chooseHeroNode?.setDepth(getDepth() + 2);
    }

    /// <summary>Adds a hero to the guards, or removes the hero if already selected. Returns whether this was possible.</summary>
    bool OnChooseHeroData(BaseData hero)
    {
        var line = SelectedHeroes;
        if (m_chooseHeroNode!.GetHadChooseHero(hero))
        {
            m_chooseHeroNode.OnRemoveChooseHero(hero);
            // Compares ids, since the line-up holds objects built from the heroes, not the heroes
            // themselves.
            line.RemoveAll(other => other.p_heroid == hero.getValueInt64(ATTR_ID));
            Show(line, null);
            return true;
        }
        // Checked only after the branch for removal, so a full line-up never stops the player from
        // deselecting a hero.
        if (BlockReasonOf(hero) is { } reason)
        {
            Notify(reason);
            return false;
        }
        m_chooseHeroNode.OnAddChooseHero(hero);
        var added = new BattleheroStatusVo(hero);
        // Finds the first hero who sorts behind the new one. If there is none, FindIndex returns
        // -1 and the new hero goes to the end.
        var behind = line.FindIndex(other => BattlePrepareWnd.SortByGoBattleOrder(other, added) > 0);
        line.Insert(behind < 0 ? line.Count : behind, added);
        Show(line, added);
        return true;
    }

    /// <summary>
    /// The check for the same prototype comes first, so its message wins even when four heroes are
    /// already selected.
    /// </summary>
    string? BlockReasonOf(BaseData hero) =>
        m_chooseHeroNode!.GetHadChooseHeroProtoId(hero.getValueInt32(ATTR_PROTOID)) ? "BATTLE_HAD_CHOOSE_SAMEPROTO"
        : m_chooseHeroNode!.GetHadChooseHeroCount() >= MaxHeroes ? "BATTLE_HAD_CHOOSE_NUM_OVER"
        : null;

    /// <param name="speaks">The newly added hero, who plays a voice line. Null if no hero was added.</param>
    void Show(List<BattleheroStatusVo> line, BattleheroStatusVo? speaks)
    {
        // Redraws only slots whose hero changes. If the first of three heroes is removed, slots 1
        // and 2 get the heroes behind them, slot 3 is cleared and slot 4 is skipped.
        foreach (var (i, slot) in slots.Index())
        {
            var hero = line.ElementAtOrDefault(i);
            if (slot.p_herodata == hero) continue;
            // Must come before AddHeroData, which is not given the hero.
            slot.p_herodata = hero;
            if (hero is null) CellOf(slot)?.RemoveHeroData();
            else CellOf(slot)?.AddHeroData(hero == speaks, null);
        }
    }

    void OnChooseHeroCell(BaseHeroSelectShowCellData slot)
    {
        // A hero in a slot is already selected, so this call removes the hero.
        if (slot.GetHeroData() is { } hero) OnChooseHeroData(hero);
        else Notify("EXPLORE_CHOOSE_NO_HERO_TIP");
    }

    void OnDragAndDropCall(BaseHeroSelectShowCellData dragged, BaseHeroSelectShowCellData target)
    {
        if (CellOf(dragged) is { } from && CellOf(target) is { } to) from.ChangeWithCell(to);
    }

    /// <summary>
    /// Null if the list has no such cell. Show then still updates the slot's data.
    /// </summary>
    BattlePrepareCell? CellOf(BaseHeroSelectShowCellData slot) => m_herogrid.GetCellById(slot.p_index) as BattlePrepareCell;
}
