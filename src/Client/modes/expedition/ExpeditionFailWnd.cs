namespace Client;

/// <summary>The result of an expedition whose whole team has fallen: the progress, the remaining enemies and the reward.</summary>
public sealed partial class ExpeditionFailWnd : BaseWnd
{
    const float m_playingtotaltime = 2.5f;
    const int EnemyWidth = 150;

    [Argument] expedition_lose_s2c m_data;
    [Asset("BaseHero/BassEnemycell")] Template enemyCell;
    [Node("FailAction/infonode/failstrLb")] UILabel failstrLb;
    [Node("FailAction/passnode/valueLb")] UILabel passLb;
    [Node("FailAction/heronumnode/valueLb")] UILabel heroLb;
    [Node("FailAction/rewardnode/rewardshow")] Node rewardshow;
    [Node("FailAction/rewardnode/rewardshow/rewardsp")] Node rewardsp;
    [Node("FailAction/rewardnode/rewardshow/valueLb")] UILabel rewardLb;
    [Node("FailAction/monsterpos")] Node monsterpos;
    [Node("FailAction/monsterpos/EnemyHpCell")] Node enemyHpCell;
    [Node("FailAction/closeBtn")] Node closeBtn;

    readonly List<Node> enemies = [];
    bool m_isplaying;
    float m_playingtime;

    protected override void init()
    {
        m_hadbackfunc = true;
        rewardsp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.EXPEDITION_SCORE, 0, true);
        (rewardshow.Active, closeBtn.Active) = (false, false);
    }

    protected override void initWnd()
    {
        var expedition = ExpeditionManager.Instance;
        passLb.Text = expedition.GetHadPassSiteShowStr();
        heroLb.Text = Text("COMMON_FENHAO_STR", expedition.GetAllHeroStatusData().Count, expedition_difficulty_proto.Instance.FindById(expedition.GetCurdifficulty())?.limit ?? 0);
        InitMonsters();
        PlayAction();
    }

    protected override void registEvent() => closeBtn.OnClick(onClickBack);

    protected override void onClickBackFunc()
    {
        if (!m_isplaying) onClickBack();
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_playingtime += World.Clock.Delta;
        if (m_playingtime >= m_playingtotaltime) OnPlayShowEnd();
        else ShowScore((int)(m_data.score * m_playingtime / m_playingtotaltime));
    }

    void InitMonsters()
    {
        foreach (var old in enemies) old.Destroy();
        enemies.Clear();
        for (var i = 0; i < m_data.monster_list.Length; i++)
        {
            var cell = enemyHpCell.Clone(monsterpos).Add<ExpeditionEnemyHpCell>();
            cell.SetBaseEnemyCell(enemyCell);
            cell.Node.Active = true;
            cell.Node.LocalPosition = new(UIUtils.GetCellPosByMiddle(EnemyWidth, i + 1, m_data.monster_list.Length), 0, 0);
            cell.SetData(m_data.monster_list[i]);
            enemies.Add(cell.Node);
        }
    }

    void PlayAction()
    {
        (m_isplaying, m_playingtime) = (m_data.score > 0, 0);
        (rewardshow.Active, closeBtn.Active) = (m_isplaying, !m_isplaying);
        ShowScore(0);
    }

    void OnPlayShowEnd()
    {
        m_isplaying = false;
        closeBtn.Active = true;
        ShowScore(m_data.score);
    }

    void ShowScore(int score) => rewardLb.Text = $"{score}";

    void onClickBack()
    {
        Hide();
        ExpeditionManager.Instance.BackToGoEnterExpedition();
    }
}

/// <summary>A surviving enemy, and the reward for the damage it has taken.</summary>
[Template("Expedition/EnemyHpCell")]
public sealed partial class ExpeditionEnemyHpCell : NewQorBaseCell<expedition_monster>
{
    const float FadeTime = 2;
    const int RiseDistance = 50;

    [Node("pos")] Node pos;
    [Node("hp/bgsp")] UIProgressBar m_hpbar;
    [Node("rewardshow")] Node m_rewardform;
    [Node("rewardshow/rewardsp")] Node rewardsp;
    [Node("rewardshow/valueLb")] UILabel m_rewardLb;

    BaseEnemyCell m_enemyCell = null!;

    public void SetBaseEnemyCell(Template cell) => m_enemyCell = cell.Create(pos).Add<BaseEnemyCell>();

    protected override void initCell()
    {
        m_hpbar.Value = creature_proto.Instance.FindById(m_data.protoid) is { hpmax: > 0 } row ? (float)m_data.left_hp / row.hpmax : 0;
        var site = expedition_site_proto.Instance.FindById(ExpeditionManager.Instance.GetCurSite());
        var entry = battle_outpost_proto.Instance.FindById(site?.outpostId ?? 0)?.monter_pre.Find(monster => monster.list[0] == m_data.protoid);
        m_enemyCell.SetData(new BaseEnemyCellVo(m_data.protoid, [.. entry?.list.Skip(1) ?? []]));
        m_rewardform.Active = m_data.obtain_score > 0;
        if (m_rewardform.Active) PlayShowAction();
    }

    protected override void registEvent() => rewardsp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.EXPEDITION_SCORE, 0, true);

    void PlayShowAction()
    {
        m_rewardLb.Text = $"{m_data.obtain_score}";
        var position = m_rewardform.LocalPosition;
        UIUtils.addAlphaTween(m_rewardform, 0, 0, FadeTime, 1, 0, true, TweenMethod.Linear, TweenStyle.Once);
        UIUtils.addpositionTween(m_rewardform, 0, 0, TweenMethod.Linear, FadeTime, position, position + new Vector3(0, RiseDistance, 0), true);
    }
}
