/*
 * Fills three pop-up windows of the expedition: the final rewards of a site, the enemies of a site
 * with their drops, and the lucky heroes. Each window builds its content in initWnd from table
 * rows or from ExpeditionManager. The cells receive their inner card through a setter before their
 * data, because initCell writes into that card. A tap on an enemy travels from the card through
 * its cell to the window, which opens the details for the whole list.
 */
using static Client.WndNameDefine;

namespace Client;

/// <summary>The rewards at the last site of the expedition.</summary>
public sealed partial class ExpeditionFinalShowInfoWnd : BaseWnd
{
    const int RewardWidth = 140;

    [Argument] ExpeditionSiteVo m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("shownode/tipnode/tipLb")] UILabel tipLb;
    [Node("shownode/bgsp/itempos")] Node itempos;

    public override void SetFrame(Template frame) => AddFrame(frame, "COMMON_PASS_REWARD_TITLE_STR").SiblingIndex = 0;

    protected override void initWnd()
    {
        // Copies the list of children first, because destroying a child while enumerating the live
        // list could disturb the loop.
        foreach (var old in itempos.Children.ToArray()) old.Destroy();
        var rewards = ItemRow.Items(m_data.Row?.final_rewards);
        ItemRow.Show(rewards, itemCell, itempos, (UIUtils.GetCellPosByMiddle(RewardWidth, 1, rewards.Count), RewardWidth));
    }
}

/// <summary>The enemies at a site that the team has not reached yet, and the items that they drop.</summary>
public sealed partial class ExpeditionMonsterInfoWnd : BaseWnd
{
    const int EnemyWidth = 146;

    [Argument] ExpeditionSiteVo m_data;
    [Asset("BaseHero/BassEnemycell")] Template enemyCell;
    [Node("shownode/pos")] Node pos;
    [Node("ExpeditionMonsterInfoCell")] Node monsterCell;

    /// <summary>
    /// In the order of the outpost's enemies. The position of a cell here is also the index that
    /// the detail window starts with.
    /// </summary>
    readonly List<ExpeditionMonsterInfoCell> m_infocells = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "EXPEDITION_MONSTER_TITLE_STR").SiblingIndex = 0;

    protected override void initWnd()
    {
        foreach (var old in m_infocells) old.Node.Destroy();
        m_infocells.Clear();
        // Without an outpost row the list is empty, and the window shows no cells.
        var enemies = m_data.Outpost?.monter_pre ?? [];
        for (var i = 0; i < enemies.Count; i++)
        {
            var cell = monsterCell.Clone(pos).Add<ExpeditionMonsterInfoCell>();
            // Must come before SetData, since initCell hands the enemy to the card that is created
            // here.
            cell.SetBaseEnemyCell(enemyCell);
            cell.p_chooseFunc = onChooseMonsterCell;
            cell.Node.Active = true;
            cell.Node.LocalPosition = new(UIUtils.GetCellPosByMiddle(EnemyWidth, i + 1, enemies.Count), 0, 0);
            // The first number of an entry identifies the enemy and the others are its features:
            // [501, 7, 9] becomes 501 with [7, 9]. An entry therefore needs at least one number.
            cell.SetData(new BaseEnemyCellVo(enemies[i].list[0], [.. enemies[i].list.Skip(1)]));
            m_infocells.Add(cell);
        }
    }

    void onChooseMonsterCell(BaseEnemyCellVo tapped)
    {
        // Passes on all enemies of the site, not just the tapped one, together with the index of
        // the tapped one. IndexOf gives -1 for an enemy that is not in the list, and Math.Max
        // turns that into 0, the first enemy.
        var all = m_infocells.ConvertAll(static cell => cell.Enemy);
        PopWindowManager.Instance.open(BATTLE_MONSTERINFO_WND,
            [new BattleMonsterInfoWndData(Math.Max(0, all.IndexOf(tapped)),
                all.ConvertAll(static enemy => new BattlePrepareFeatureVo((int)BattleType.EXPEDITION, enemy.p_protoid, [.. enemy.p_features])))]);
    }
}

[Template("Expedition/ExpeditionMonsterInfoCell")]
public sealed partial class ExpeditionMonsterInfoCell : NewQorBaseCell<BaseEnemyCellVo>
{
    public Action<BaseEnemyCellVo>? p_chooseFunc;

    [Node("pos")] Node pos;
    [Node] UILabel nameLb;
    [Node("reward")] Node reward;
    [Node("reward/rewardsp")] Node rewardsp;
    [Node("reward/rewardLb")] UILabel m_rewardLb;

    BaseEnemyCell m_enemyCell = null!;

    public BaseEnemyCellVo Enemy => m_data;

    /// <summary>
    /// Call this once per cell, because each call creates another card under pos.
    /// </summary>
    public void SetBaseEnemyCell(Template cell)
    {
        m_enemyCell = cell.Create(pos).Add<BaseEnemyCell>();
        // Reads p_chooseFunc and Enemy at the time of the tap, so the callback may be assigned
        // after this call, as the window does.
        m_enemyCell.p_chooseFunc = _ => p_chooseFunc?.Invoke(Enemy);
    }

    protected override void initCell()
    {
        m_enemyCell.SetData(Enemy);
        var row = creature_proto.Instance.FindById(Enemy.p_protoid);
        nameLb.Text = Text(row?.namekey);
        // Looks only at the creature's first drop ID. A missing row or an empty drop list fails
        // the "> 0" test and gives null. Otherwise takes the first table row with that ID that
        // names an item: for drops [30, 31], only rows of drop 30 are considered.
        var drop = row?.drops.FirstOrDefault() is > 0 and var id ? drop_proto.Instance._table.Find(row => row.dropId == id && row.item_protoId != 0) : null;
        reward.Active = drop is not null;
        if (drop is null) return;
        // Reuses the component if the cell has been filled before, instead of adding a second one.
        rewardsp.GetOrAdd<BaseResTips>().setProtoId(drop.item_protoId, 0, true);
        m_rewardLb.Text = $"{drop.item_nums}";
    }
}

/// <summary>Shows this week's lucky heroes, who are stronger on the expedition, and which of them are in the team.</summary>
public sealed partial class ExpeditionLuckStarInfoWnd : BaseWnd
{
    [Asset("Expedition/ExpeditionLuckCell")] Template luckCell;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/tipnode/tipLb")] UILabel tipLb;
    [Node("shownode/empty")] Node empty;
    [Node("shownode/empty/emptyLb")] UILabel emptyLb;

    public override void SetFrame(Template frame) => AddFrame(frame, "EXPLORE_LUCKSTAR_TITLE_STR").SiblingIndex = 0;

    /// <summary>
    /// Hands both templates to each cell of the grid, because a cell cannot draw a hero before its
    /// card exists.
    /// </summary>
    protected override void onInitLoadCompleted() => m_grid.InitWith<ExpeditionLuckStarInfoCell>(cell => cell.SetHeroHalfCellGo(luckCell, heroCard));

    protected override void initWnd()
    {
        var lucky = ExpeditionManager.Instance.GetLuckHeroProtoIds();
        m_grid.SetData([.. lucky]);
        empty.Active = lucky.Count == 0;
    }
}

[Template("Expedition/ExpeditionLuckStarCell")]
public sealed partial class ExpeditionLuckStarInfoCell : NewQorBaseCell<int>
{
    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn/heronode")] Node heronode;
    [Node("chooseBtn/unchoosenode")] Node m_unchoosenode;
    [Node("chooseBtn/unchoosenode/stateLb")] UILabel stateLb;

    ExpeditionLuckCell m_heroluckcell = null!;

    int m_protoId => m_data;

    public void SetHeroHalfCellGo(Template luckCell, Template card)
    {
        m_heroluckcell = luckCell.Create(heronode).Add<ExpeditionLuckCell>();
        m_heroluckcell.SetHeroHalfCellGo(card);
        stateLb.Text = Text("EXPLORE_LUCKSTAR_AWAY_STR");
        // Asks the card for its hero when tapped, so one handler stays correct when the cell is
        // given another hero. The cast holds because initCell gives the card a BaseData.
        m_chooseBtn.OnClick(() => HeroInfoManager.ShowGeneralInfo((BaseData)m_heroluckcell.GetData()));
    }

    protected override void initCell()
    {
        m_heroluckcell.SetData(BaseData.OfHero(m_protoId));
        m_unchoosenode.Active = !ExpeditionManager.Instance.GetIsPrepareChooseHeroProto(m_protoId);
    }
}
