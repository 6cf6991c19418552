namespace Client;

public partial class BattlePrepareWnd
{
    const int HeroWidth = 140, MaxEnemies = 4, CountOffset = 44;
    /// <summary>Leaves space for the health bars.</summary>
    const int EnemyRowOffsetY = 10;

    [Node("rightbottom/enemynode/enemypos")] Node m_enemyposform;
    [Node("rightbottom/enemynode/pvpenemypos")] Node m_pvpenemyposform;
    [Node("rightbottom/enemynode/enemypos/monsternum")] Node m_monsternumform;
    [Node("rightbottom/enemynode/enemypos/monsternum/numLb")] UILabel m_monsternumLb;
    [Node("rightbottom/fightvaluenode")] Node m_fightvalueform;
    [Node("rightbottom/fightvaluenode/selffight/fightstrLb")] UILabel m_selffightstrLb;
    [Node("rightbottom/fightvaluenode/selffight/fightLb")] UILabel m_selffightLb;
    [Node("rightbottom/fightvaluenode/enemyfight/fightstrLb")] UILabel m_enemyfightstrLb;
    [Node("rightbottom/fightvaluenode/enemyfight/fightLb")] UILabel m_enemyfightLb;

    readonly List<Node> enemies = [];

    void _initEnemyInfoUI()
    {
        enemies.ForEach(static enemy => enemy.Destroy());
        enemies.Clear();
        if (m_data.GetIsPveBattle()) ShowMonsters();
        else ShowRivals();
    }

    void ShowMonsters()
    {
        var (x, y) = (0, m_data.GetIsNeedShowMonsterHp() ? EnemyRowOffsetY : 0);
        var boss = m_data.GetBossFeatureData();
        if (boss is not null) Place(boss);
        m_monsternumform.Active = m_data.GetIsNeedShowMonsterNum();
        m_monsternumform.LocalPosition = m_monsternumform.LocalPosition with { X = x + CountOffset };
        m_monsternumLb.Text = Number(m_protodata?.monsternum ?? m_data.p_defenses.Count);
        foreach (var enemy in m_data.GetAllFeatureDataWithoutBoss().Take(MaxEnemies - enemies.Count)) Place(enemy);

        void Place(BattlePrepareFeatureVo enemy)
        {
            var cell = _createEnemyCell(enemy);
            cell.Node.LocalPosition = new Vector3(x, y, 0);
            x += cell.GetContentWidth();
        }
    }

    BattlePrepareEnemyCell _createEnemyCell(BattlePrepareFeatureVo enemy)
    {
        var cell = m_enemyCellGo.Create(m_enemyposform).Add<BattlePrepareEnemyCell>();
        enemies.Add(cell.Node);
        cell.p_chooseFunc = onChooseEnemyCell;
        cell.SetData(enemy);
        return cell;
    }

    void ShowRivals()
    {
        m_monsternumform.Active = false;
        foreach (var (i, hero) in m_data.GetAllPvpHeroData().Index())
        {
            var cell = _createHeroCell();
            cell.SetData(hero);
            cell.Node.LocalPosition = new Vector3(i * HeroWidth, 0, 0);
        }
    }

    BaseHeroHpCell _createHeroCell()
    {
        var cell = m_herohpcellGo.Create(m_pvpenemyposform).Add<BaseHeroHpCell>();
        enemies.Add(cell.Node);
        (cell.p_isneedshowhpstate, cell.OnChooseCellCall) = (false, OnChooseEnemyHero);
        if (BattleRules.Of(m_data.Type).IsRanked) cell.p_favortype = HeroCellOpenType.FAVOR_TASK_HONOR;
        return cell;
    }

    public void onChooseEnemyCell(BattlePrepareFeatureVo enemy)
    {
        if (!m_data.GetIsPveBattle()) return;
        var index = Math.Max(0, m_data.p_defenses.IndexOf(enemy));
        PopWindowManager.Instance.open(WndNameDefine.BATTLE_MONSTERINFO_WND, [new BattleMonsterInfoWndData(index, m_data.p_defenses)]);
    }

    public void OnChooseEnemyHero(BaseData hero)
    {
        if (!m_data.GetIsPveBattle()) MirrorManager.Instance.send_mirror_query_rank_hero_info_c2s(m_data.p_roleid, hero.getValueInt64(ATTR_ID));
    }

    void _initFightValue()
    {
        m_fightvalueform.Active = !m_data.GetIsPveBattle();
        if (m_data.GetIsPveBattle()) return;
        (m_selffightstrLb.Text, m_enemyfightstrLb.Text) = (Text("BATTLE_SELF_FIGHT_STR"), Text("BATTLE_ENEMY_FIGHT_STR"));
        m_enemyfightLb.Text = Number(m_data.GetTotalEnemyFightValue());
        _initSelfFightValue();
    }

    void _initSelfFightValue()
    {
        var own = m_hadchoosedheros.Sum(static hero => hero.p_herodata?.getValueInt64(ATTR_FIGHTFORCE) ?? 0);
        m_selffightLb.Text = Number(own);
        m_selffightLb.Color = own >= m_data.GetTotalEnemyFightValue() ? ColorDefine.NORMALWHITE : ColorDefine.UnFinishConditionColor;
    }

    static string Number(long number) => number.ToString(CultureInfo.InvariantCulture);
}
