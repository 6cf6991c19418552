namespace Client;

/// <summary>
/// A fighter in a battle: a hero or a monster. In battles without a screen, the fighter has no figure. Formulas read the fighter's attributes from
/// <see cref="p_data"/>.
/// </summary>
public sealed partial class BattleBaseController : BaseCaster
{
    readonly battle_o m_oribattle_o;
    readonly long m_origionbattleHp;
    readonly int m_creaturetype;

    public BattleBaseController(BattleCore core, int position, int teamIndex, BaseData data, GOBaseCreature? creature, battle_o oribattlevo, List<BattleHeroActiveSkillData> skillDatas,
        List<BattleDeActiveSkillData> deActiveSkillDatas)
        : base(core, BATTLE_CASTER.CREATURE, oribattlevo.objectid, teamIndex)
    {
        p_position = position;
        p_data = data;
        p_creature = creature;
        m_oribattle_o = oribattlevo;
        m_skillDatas = skillDatas;
        m_creaturetype = data.getValueInt32(ATTR_TYPE);
        m_origionbattleHp = m_startHp = m_lastRoundStartHp = data.getCurHp();
        HasOldDamage = m_startHp < data.getValueInt64(AttrKeyDefine.ATTR_HPMAX);
        p_locationIndex = data.getValueInt32(ATTR_LOCATION_INDEX);
        Statu = new BattleStatuMachine(this);
        p_battleAttrsMgr = new BattleAttrsManager(this, oribattlevo.effect_attrs);
        p_battleEffectMgr = new BattleEffectManager(this);
        var proto = $"{data.getValueInt32(ATTR_PROTOID)}";
        p_attrtype = (P_IsPlayer ? servant_hero_proto.Instance.Find(proto)?.attrtype : creature_proto.Instance.Find(proto)?.attrtype) ?? 0;
        m_protodata = level_proto.Instance.FindById(data.getValueInt32(ATTR_LEVEL));
        p_battleDeActiveSkillManager = new BattleDeActiveSkillManager(this, deActiveSkillDatas);
        p_battleDeActiveSkillManager.AddUnUsualSkills();
        InitAssistantData();
        initMove();
    }

    public BaseData p_data { get; }
    /// <summary>The fighter's figure. Null if the battle runs without a screen.</summary>
    public GOBaseCreature? p_creature { get; }
    public int p_position { get; }
    public int p_locationIndex { get; }
    /// <summary>The fighter's class: power, technique or strategy.</summary>
    public int p_attrtype { get; }
    public BattleCore.Faction p_teamFaction { get; private set; }
    /// <summary>A vector of length 1,000 that points from the fighter's team to the other team.</summary>
    public Vector3Ext p_teamdir { get; private set; }
    public BattleStatuMachine Statu { get; }
    public BattleAttrsManager p_battleAttrsMgr { get; }
    public BattleEffectManager p_battleEffectMgr { get; }
    public BattleDeActiveSkillManager p_battleDeActiveSkillManager { get; }

    /// <summary>Whether the fighter has no health left. The fighter only dies after the last hit of the attacker's skill.</summary>
    public bool isDeadHp => isDead || p_data.getCurHp() == 0;
    public bool isDead { get; private set; }
    public bool P_IsPlayer => m_creaturetype == CreatureDefine.TYPE_PLAYER;
    public bool P_IsBoss => m_creaturetype == CreatureDefine.TYPE_BOSS;

    /// <summary>Whether a script controls the fighter. This value has no effect on the battle itself.</summary>
    public bool IsScenarioControl { get; set; }

    public int GetCreatureType() => m_creaturetype;
    [ForScripts] public battle_o GetOrigionBattleO() => m_oribattle_o;
    [ForScripts] public long GetOrigionHp() => m_origionbattleHp;
    public int getPower() => p_data.getValueInt32(ATTR_ATTACK);

    public override string ToString() => $"[BattleBaseController: id = {p_id:D},Team={p_teamIndex},Creature={p_data.getValueString(ATTR_NAME)}]";

    public void onJoinWorld()
    {
        setEnemyTeamIndex(p_core.getOpposeTeam(p_teamIndex));
        p_teamFaction = p_core.teamIndex2Faction(p_teamIndex);
        InitTeamDir();
    }

    void InitTeamDir()
    {
        if (p_core.getTeamInfo(p_enemyTeamIndex) is { } enemies) p_teamdir = ((enemies.location - p_teaminfo.location) with { y = 0 }).normalized;
    }

    /// <summary>Called when all members of the team have been created.</summary>
    public void onTeamInitFin()
    {
        p_battleDeActiveSkillManager.showDeActiveEffects();
        p_battleAttrsMgr.apply_changed(true);
        p_battleDeActiveSkillManager.applyDeActiveSkills();
    }

    public void onStartBattle()
    {
        ShowHealthBar();
        Statu.setIdle(BattleStatu.STATU_INIT);
        p_battleEffectMgr.apply_start_battle();
        bckPosOnStartBattle();
        if (!P_IsPlayer) PreSetSkillData(true);
    }

    /// <summary>Called at the start of the next wave, for fighters who stay.</summary>
    public void onReStartBattle()
    {
        Statu.setIdle(BattleStatu.STATU_INIT);
        p_battleEffectMgr.apply_restart_battle();
        p_battleDeActiveSkillManager.onReStartBattle();
        bckPosOnReStartBattle();
    }

    public void OnBigRoundIn(bool ismaintarget) => p_battleEffectMgr.apply_on_big_round_in(ismaintarget);

    /// <summary>Called when the fighter joins a battle that is already running.</summary>
    public void onSelfNewCreate()
    {
        onTeamInitFin();
        p_teaminfo.p_summoner.applyDeActiveSkillsOnMemberRelive(this);
        onStartBattle();
    }

    /// <summary>Ends everything that belongs to the previous wave, such as casts and movements.</summary>
    public void procClearToNext()
    {
        interrupt_skill();
        interrupt_move();
        p_buffMgr.clearAll(true);
        p_battleEffectMgr.on_goto_next_wave();
        clearReflect();
    }

    public void procBattleEnd(bool isWin)
    {
        p_battleEffectMgr.apply_on_battle_end();
        p_buffMgr.clearAll(true);
        Statu.proc(new BattleEndOrder());
    }

    void ShowHealthBar()
    {
        if (p_core.p_screen is null || p_creature is null) return;
        // Creates no health bar above a boss, whose health bar is at the top of the screen.
        if (!P_IsBoss) p_creature.createHead();
        p_creature.setTeamHeadShow(true);
        if (P_IsPlayer && p_teaminfo.GetIsSelfTeam()) ShowRing();
    }

    Node? m_ring;

    /// <summary>Shows a ring below the hero. Each position in the team has its own colour.</summary>
    void ShowRing()
    {
        if (m_ring is null) ShowOnFigure(figure => figure.RunWhenModelLoaded(() => p_core.RingTemplate.Use(template =>
        {
            if (m_ring is not null || template is null || isDead || figure.p_Model is not { p_ModelNode: { } node } model) return;
            m_ring = template.Create(node);
            m_ring.Add<FigureFollower>().Model = model;
            foreach (var ring in m_ring.Children) ring.Active = ring.Name == $"{Math.Clamp(p_locationIndex, 1, m_ring.Children.Count)}";
            m_ring.SetLayerRecursively(Layer.CharacterEffect);
        })));
    }

    void EndRing()
    {
        if (m_ring.Exists()) m_ring.Destroy();
        m_ring = null;
    }

    public void ToDestroy()
    {
        RemoveAllAssistant();
        EndRing();
        if (p_creature is { isDesTroyed: false }) p_creature.onDestroy();
        p_core.getTeamInfo(p_teamIndex)?.OnCreatureDestroy(this);
    }

    internal void ShowWord(FlyBattleWordCellData.NewBattleFlyType type, params long[] args)
    {
        if (p_creature is not null) FlyWordManager.Instance.showNewBattleFly(p_creature, type, args);
    }
}
