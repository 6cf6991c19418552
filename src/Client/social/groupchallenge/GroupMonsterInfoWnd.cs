/*
 * Shows which monsters wait at the outposts of the group's current entrance. The window passes the
 * outposts' level ids to its grid, and each GroupMonsterInfoCell looks up its own row to show the
 * name, a few monsters and their number. A click on a monster opens the detail window with the
 * outpost's full list.
 */
namespace Client;

public sealed partial class GroupMonsterInfoWnd : BaseWnd
{
    [Asset(PathManager.BATTLE_ENEMY_CELL_PATH)] Template m_enemycellGo;
    [Node("BaseWndBagSmallNode/shownode/closeBtn")] Node closeBtn;
    [Node("contentview/content")] QorGridList m_grid;

    protected override void init() => m_closeBtn = closeBtn;

    protected override void registEvent()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<GroupMonsterInfoCell>().SetEnemyCellGo(m_enemycellGo);
        m_grid.init();
    }

    protected override void initWnd() =>
        m_grid.SetData([.. GroupChallengeManager.Instance.OutpostsOf(GroupChallengeManager.Instance.GetGroupChallengeEntrance()).Select(static outpost => (object)outpost.Level)]);
}

[Template("GroupChallenge/GroupMonsterInfoCell")]
public sealed partial class GroupMonsterInfoCell : QorBaseCell
{
    const int MaxShown = 4, CountOffset = 44;

    [Node] UILabel nameLb;
    [Node("startpos")] Node m_startpos;
    [Node("startpos/monsternum")] Node m_numform;
    [Node("startpos/monsternum/numLb")] UILabel m_numLb;

    readonly List<BattlePrepareEnemyCell> m_enemycells = [];
    List<BattlePrepareFeatureVo> m_features = [];
    Template m_enemycellGo = null!;
    int m_outpostId;

    public override object GetData() => m_outpostId;

    public override object GetDataId() => m_outpostId;

    /// <summary>
    /// Must run before SetData, because Show creates monster cells from this template. The window
    /// does so as the grid creates the cell.
    /// </summary>
    public void SetEnemyCellGo(Template enemy) => m_enemycellGo = enemy;

    public override void SetData(object data)
    {
        m_outpostId = (int)data;
        nameLb.Text = GroupChallengeChooseCell.NameOf(m_outpostId);
        var row = battle_outpost_proto.Instance.FindById(m_outpostId);
        // The first number in a monster's list is passed on its own and the rest as a list. An
        // unknown outpost gives no monsters, and the count below shows 0.
        m_features = [.. (row?.monter_pre ?? []).Select(static monster => new BattlePrepareFeatureVo((int)BattleType.GUIDE_FIGHT, monster.list[0], monster.list[1..]))];
        var boss = m_features.Find(static monster => monster.GetIsBoss());
        // Puts the boss first, so that the cut to MaxShown cannot drop it. The list a, b, c, d,
        // boss is shown as boss, a, b, c.
        BattlePrepareFeatureVo[] shown = [.. (boss is null ? [] : (BattlePrepareFeatureVo[])[boss]), .. m_features.Where(monster => monster != boss)];
        Show(shown[..Math.Min(MaxShown, shown.Length)]);
        // X is 44 without a boss and 44 plus one enemy cell's width with one.
        m_numform.LocalPosition = m_numform.LocalPosition with { X = CountOffset + (boss is null ? 0 : BattlePrepareEnemyCell.ENEMY_CELL_WIFTH) };
        m_numLb.Text = (row?.monsternum ?? 0).ToString(CultureInfo.InvariantCulture);
    }

    void Show(BattlePrepareFeatureVo[] monsters)
    {
        m_enemycells.Show(monsters, _ =>
        {
            var cell = m_enemycellGo.Create(m_startpos).Add<BattlePrepareEnemyCell>();
            cell.p_chooseFunc = OnChooseMonster;
            return cell;
        });
        var x = 0;
        // Take skips cells left over from a longer list. The offset adds up real widths, because
        // cells need not be equally wide.
        foreach (var cell in m_enemycells.Take(monsters.Length))
        {
            cell.Node.LocalPosition = new Vector3(x, 0, 0);
            x += cell.GetContentWidth();
        }
    }

    /// <summary>
    /// The index refers to m_features, the complete list in its own order, and not to the reordered
    /// cells on screen. A monster that is not found gives -1, which becomes 0 and selects the
    /// first.
    /// </summary>
    void OnChooseMonster(BattlePrepareFeatureVo monster) =>
        PopWindowManager.Instance.open(WndNameDefine.BATTLE_MONSTERINFO_WND, [new BattleMonsterInfoWndData(Math.Max(0, m_features.IndexOf(monster)), m_features)]);
}
