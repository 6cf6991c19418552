/*
 * Draws a plot from m_data and sends the player's guard requests to the server through
 * GuildTerritoryManager. ShowPlot is the central refresh: it runs when the window opens and again
 * when an update event names this plot's position. The events carry only that position, so the
 * handlers read the new state from m_data. The active state of heroesNode records which of two
 * layouts is applied, and InitBonus depends on it, so Arrange must run first. Hero updates redraw
 * only the heroes, and a timer redraws the remaining guard time.
 */
namespace Client;

/// <summary>Shows a plot of the guild's territory, with its bonuses, its guard, and buttons for the player's possible actions.</summary>
public sealed partial class GuildTerritoryInfoWnd : BaseWnd
{
    const int HeroStep = 138, MaxHeroes = 4, ColumnWidth = 264;
    /// <summary>
    /// Text lines and tiles fill the same height on a plot without a guard: 8 lines of 50 pixels
    /// make 400, and so do 8 tiles in two columns, as 4 rows of 100. With a guard, 4 lines of 30
    /// leave 120 pixels.
    /// </summary>
    const int LineHeight = 30, Lines = 4, UnguardedLineHeight = 50, UnguardedLines = 8, TileHeight = 100, MaxTiles = 8;
    /// <summary>In pixels. On plots without a guard, the bonuses use the area of the guard's heroes and a part of the guard's own.</summary>
    const int HeroAreaHeight = 242, UnusedGuardHeight = 64;

    [Argument] GuildTerritoryVo m_data;
    [Asset(PathManager.BASE_ROLE_CELL_PATH)] Template roleCell;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Node("top")] Node m_topform;
    [Node("leftnode/infoBtn")] Node m_infoBtn;
    [Node("leftnode/excitationBtn")] Node m_excitationBtn;
    [Node("leftnode/guardBtn")] Node m_guardBtn;
    [Node("leftnode/guardBtn/cost/costLb")] PriceLabel m_costLb;
    [Node("leftnode/guardheroBtn")] Node m_guardheroBtn;
    [Node("rightnode/bonusnode/groundSp")] UISprite bonusSp;
    [Node("rightnode/bonusnode/pos")] Node m_bonuspos;
    [Node("rightnode/bonusnode/pos/bonuscell")] Node m_bonusCellGo;
    [Node("rightnode/bonusnode/pos/bonustile")] Node bonusTile;
    [Node("rightnode/bonusnode/empty")] Node m_bonusempty;
    [Node("rightnode/guardrolenode")] Node guardNode;
    [Node("rightnode/guardrolenode/groundSp")] UISprite guardSp;
    [Node("rightnode/guardrolenode/rolenode")] Node m_rolenode;
    [Node("rightnode/guardrolenode/rolenode/rolepos")] Node m_rolepos;
    [Node("rightnode/guardrolenode/rolenode/kickBtn")] Node m_kickBtn;
    [Node("rightnode/guardrolenode/rolenode/rolenameLb")] UILabel m_rolenameLb;
    [Node("rightnode/guardrolenode/rolenode/timenode/bgsp/barsp")] UIProgressBar m_timebar;
    [Node("rightnode/guardrolenode/rolenode/timenode/bgsp/timeLb")] UILabel m_timeLb;
    [Node("rightnode/guardrolenode/empty")] Node m_roleempty;
    [Node("rightnode/guardheronode")] Node heroesNode;
    [Node("rightnode/guardheronode/heropos")] Node m_heropos;
    [Node("rightnode/guardheronode/empty")] Node m_heroempty;

    readonly List<GuildTerritoryBonusCell> m_bonusCells = [];
    readonly List<BaseHeroCell> m_herocells = [];
    /// <summary>
    /// Null until onInitLoadCompleted creates it. InitGuardRole uses it without a check, so the
    /// cell must exist before a guarded plot is shown.
    /// </summary>
    BaseRoleCell m_baseroleCell = null!;

    static GuildTerritoryManager Territory => GuildTerritoryManager.Instance;

    protected override void init() => AddTitleBar(m_topform).SetUpForPlot();

    protected override void initFixLb() => m_baseWndTitle!.setTitle(Text("GUILD_TERRITORY_TITLE", GuildManager.Instance.getData().p_guildname));

    protected override void onInitLoadCompleted()
    {
        m_baseroleCell = roleCell.Create(m_rolepos).Add<BaseRoleCell>();
        // Creates the hero cells once, hidden and side by side at x = 0, 138, 276 and 414.
        // InitGuardHeros reuses them on each refresh, unlike the bonus cells, which are rebuilt.
        for (var i = 0; i < MaxHeroes; i++)
        {
            var cell = heroCell.Create(m_heropos).Add<BaseHeroCell>();
            (cell.Node.LocalPosition, cell.Node.Active) = (new Vector3(i * HeroStep, 0, 0), false);
            m_herocells.Add(cell);
        }
    }

    protected override void registEvent()
    {
        m_infoBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_DETAILINFO_WND, [m_data]));
        m_excitationBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_DRIVE_WND, [m_data]));
        m_guardBtn.OnClick(() => Territory.send_guild_territory_guard_c2s(m_data.GetPositon()));
        m_guardheroBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_GUARDHERO_WND, [m_data]));
        m_kickBtn.OnClick(OnClickKick);
        // A new or departed guard changes the buttons, the layout and the bonus list, so the whole
        // plot is redrawn, not just the guard's area.
        Subscribe(Event.GUILD_TERRITORY_UPDATE_GUARD, pos => RefreshIfShown(pos));
        Subscribe(Event.GUILD_TERRITORY_UPDATE_DRIVE, pos => RefreshIfShown(pos));
        Subscribe(Event.GUILD_TERRITORY_UPDATE_GUARD_HERO, pos =>
        {
            if (pos == m_data.GetPositon()) InitGuardHeros();
        });
        // The server sends no event as time passes, so the bar is redrawn from GetLeftTime each
        // second. Plots without a guard have no time to show.
        EverySecond(() =>
        {
            if (m_data.GetIsHadGuardRole()) InitLefttime();
        });
    }

    protected override void initWnd()
    {
        ShowPlot();
        // Set once here and not in ShowPlot, because the price is a common value that does not
        // depend on the state of the plot.
        m_costLb.Show(ResourceTypeDefine.MOVE_POINT, Territory.GetCommonValue(GuildTerritoryDefine.COMMON_ROLE_GUARD_COST));
    }

    protected override void onDestroyed() => Global.guildTerritoryCityMgr?.SetFocusChoosingTerritoryBack();

    void RefreshIfShown(int pos)
    {
        if (pos == m_data.GetPositon()) ShowPlot();
    }

    void ShowPlot()
    {
        InitActionUI();
        // Must come before InitBonus, which reads heroesNode.Active to choose between tiles, one
        // column and two columns.
        Arrange(m_data.GetIsHadGuardRole());
        InitBonus();
        InitGuardRole();
        InitGuardHeros();
    }

    /// <summary>Shows the guard's heroes. On plots without a guard, enlarges the list of bonuses instead.</summary>
    void Arrange(bool isGuarded)
    {
        // The changes below are relative to the current sizes and positions. Applying them twice
        // for the same state would shift the layout further each time, so a refresh without a
        // change of state stops here.
        if (isGuarded == heroesNode.Active) return;
        heroesNode.Active = isGuarded;
        var sign = isGuarded ? -1 : 1;
        // 242 + 64 = 306 pixels. When the guard leaves, the bonus background grows by 306, its
        // node moves down by 153, and the guard's area moves down by 306 while its background
        // shrinks by 64. When a guard arrives, the sign turns and the same steps undo this
        // exactly.
        var more = sign * (HeroAreaHeight + UnusedGuardHeight);
        guardSp.Height -= sign * UnusedGuardHeight;
        bonusSp.Height += more;
        bonusSp.Node.LocalPosition -= new Vector3(0, more / 2f, 0);
        guardNode.LocalPosition -= new Vector3(0, more, 0);
    }

    void OnClickKick()
    {
        // Keeps the guard from the moment of the click. The request then names the person the
        // dialog asked about, even if the guard changes before the player confirms.
        if (m_data.GetGuardRole() is not { } guard) return;
        DialogManager.Instance.AskBeforeLoss(m_data.GetIsSelfGuard() ? Text("GUILD_TERRITORY_LEAVE_TIP_STR") : Text("GUILD_TERRITORY_RELIEVE_TIP_STR", guard.rolename),
            () => Territory.send_guild_territory_abort_guard_c2s(m_data.GetPositon(), guard.roleid));
    }

    void InitActionUI()
    {
        // Guarding is offered only on a free plot. The other two buttons are for the player who is
        // the guard, and the drive button also disappears once the plot has a drive.
        m_guardBtn.Active = !m_data.GetIsHadGuardRole();
        m_guardheroBtn.Active = m_data.GetIsSelfGuard();
        m_excitationBtn.Active = m_data.GetIsSelfGuard() && !m_data.GetIsHadDrive();
    }

    void InitBonus()
    {
        // Destroys the nodes before the list forgets them, since the list holds the references
        // needed to remove the old cells on a refresh.
        m_bonusCells.ForEach(static cell => cell.Node.Destroy());
        m_bonusCells.Clear();
        // Shows the bonuses as large tiles if there is enough space, and in two columns if one column is too short for them. There can be many,
        // because the six neighbouring plots also give bonuses.
        var isTiled = !heroesNode.Active && m_data.p_bonus_list.Count <= MaxTiles;
        var (lines, height) = isTiled ? (0, TileHeight) : heroesNode.Active ? (Lines, LineHeight) : (UnguardedLines, UnguardedLineHeight);
        // Tiles have a line limit of 0, so even a single tile uses the two-column grid and sits on
        // the left at x = -132. With a guard, 4 bonuses stay in one column and a fifth starts the
        // second.
        var columns = m_data.p_bonus_list.Count > lines ? 2 : 1;
        foreach (var (i, bonus) in m_data.p_bonus_list.Index())
        {
            var cell = (isTiled ? bonusTile : m_bonusCellGo).Clone(m_bonuspos).Add<GuildTerritoryBonusCell>();
            cell.Node.Active = true;
            // Fills row by row. In two columns of 30-pixel lines, the bonus with index 3 gets
            // column 1 and row 1, so x = 0.5 * 264 = 132 and y = -30.
            cell.Node.LocalPosition = new Vector3(columns == 1 ? 0 : (i % columns - 0.5f) * ColumnWidth, -height * (i / columns), 0);
            if (columns > 1 && !isTiled) cell.Narrow();
            cell.SetData(bonus);
            m_bonusCells.Add(cell);
        }
        m_bonusempty.Active = m_bonusCells.Count == 0;
    }

    void InitGuardRole()
    {
        (m_rolenode.Active, m_roleempty.Active) = (m_data.GetIsHadGuardRole(), !m_data.GetIsHadGuardRole());
        if (!m_data.GetIsHadGuardRole()) return;
        var role = m_data.GetGuardRole()!;
        m_baseroleCell.SetData(new BaseData(role));
        m_rolenameLb.Text = role.rolename;
        // Guards can always end their own duty. For others, the guild's duty check against the
        // guard's position decides. The early return above ensures that there is a guard to check.
        m_kickBtn.Active = m_data.GetIsSelfGuard() || GuildManager.Instance.GetGuildDutyToPos(m_data.p_guard!.p_position, GuildLimit.GUILD_KICK_TERRITORY);
        InitLefttime();
    }

    void InitLefttime() =>
        GuardTimeBar.Show(m_timebar, m_timeLb, m_data.GetLeftTime(), Territory.GetCommonValue(GuildTerritoryDefine.COMMON_ROLE_GUARD_TOTAL_TIME));

    void InitGuardHeros()
    {
        var heroes = m_data.GetGuardHeros();
        m_herocells.Show([.. heroes.Select(static hero => new BaseData(hero, null))]);
        m_heroempty.Active = heroes.Count == 0;
    }
}
