namespace Client;

/// <summary>
/// Shows the targets of a skill while the player holds down the beads that cast the skill. Darkens everything except the caster and the targets,
/// marks the targets, and draws arrows to enemies.
/// </summary>
public sealed class BattleCommandChooseUI : WoxComponent
{
    const string CHOOSEROW_PATH = "Prefabs/PublishEffects/tongyong/jiantou_Yellow.prefab";
    const int EnemyTeam = BattleDefine.BATTLE_TEAM_DEFENCE_INDEX;

    readonly List<BattleCommandChooseRow> m_chooseRows = [];
    readonly Queue<BattleCommandChooseRow> m_recyclechooseRows = [];
    readonly AsyncTemplate m_jiantoutemplateGo = new(CHOOSEROW_PATH);

    BattleBaseController? m_caster;
    BattleActiveSkillData? m_skilldata;

    static BattleCore Battle => BattleManager.Instance.p_BattleCore!;

    public void setChooseData(BattleBaseController caster, BattleActiveSkillData skilldata)
    {
        if (!Battle.GetIsCanShowTeamTarget || caster.GetCanDoAttackStatu(0) != 0)
        {
            ClearChoose();
            return;
        }
        if (m_caster == caster && m_skilldata?.p_skillProto.m_skillId == skilldata.p_skillProto.m_skillId) return;
        ClearChoose();
        CameraManager.Instance.ShowBlackScreen();
        (m_caster, m_skilldata) = (caster, skilldata);
        Battle.AddHeroInBlackCamera(caster);
        caster.p_creature?.SetIsCastingSkill(true);
        ShowTargets(skilldata.p_skillProto);
    }

    public void UnDoChoose() => ClearChoose();

    public void ClearChoose()
    {
        m_caster?.p_creature?.SetIsCastingSkill(false);
        (m_caster, m_skilldata) = (null, null);
        Battle.ClearCommandBlackCamera();
        Battle.CloseAllTargetEffects();
        foreach (var arrow in m_chooseRows)
        {
            arrow.Node.Active = false;
            m_recyclechooseRows.Enqueue(arrow);
        }
        m_chooseRows.Clear();
    }

    void ShowTargets(ActiveSkillData skill)
    {
        var targets = TargetsOf(skill);
        targets.ForEach(Battle.AddHeroInBlackCamera);
        if (targets.Count > 0) Battle.PlayTargetEffects(targets);
        else Battle.PlayTeamTargetEffect(skill.IsDeBuffSkill, israndom: true);
        if (skill.IsDeBuffSkill) CreateRow(targets);
    }

    /// <summary>
    /// Returns the targets that the preview shows. An enemy that has provoked the caster replaces the target that the player has chosen. If the skill
    /// chooses its targets at random, the list is empty, since the preview must not use the battle's random numbers. If such a skill is an attack and
    /// only one enemy is left, the list contains this enemy.
    /// </summary>
    List<BattleBaseController> TargetsOf(ActiveSkillData skill)
    {
        if (skill.IsRandomSkill) return skill.IsDeBuffSkill && Battle.getTeamAliveNum(EnemyTeam) == 1 ? Battle.getTeamAllController(EnemyTeam) : [];
        var forced = m_caster!.GetChooseTargetPriorityBeMock(out _, skill);
        return m_caster.getSkillTargetsList(skill, forced ?? (skill is { IsNeedAssign: true, IsDeBuffSkill: true } ? Battle.GetChooseTarget() : null), false);
    }

    /// <summary>Creates the arrows to the targets, unless the player has released the beads while the arrow's template was loading.</summary>
    void CreateRow(List<BattleBaseController> targets)
    {
        var (caster, skill) = (m_caster!, m_skilldata);
        m_jiantoutemplateGo.Use(template =>
        {
            if (template is null || m_caster != caster || m_skilldata != skill) return;
            if (targets.Count == 0) ShowArrow(template, Battle.getTeamInfo(EnemyTeam)!.location.toVector3());
            foreach (var target in targets)
                if (target.p_creature is { } creature) ShowArrow(template, creature.getLocation());
        });
    }

    void ShowArrow(Template template, Vector3 target)
    {
        if (!m_recyclechooseRows.TryDequeue(out var arrow)) arrow = template.Create(null).GetOrAdd<BattleCommandChooseRow>();
        arrow.Node.Active = true;
        m_chooseRows.Add(arrow);
        arrow.SetData(m_caster!, target);
    }

    protected override void onDestroyed()
    {
        foreach (var arrow in m_chooseRows.Concat(m_recyclechooseRows)) arrow.Node.Destroy();
        m_jiantoutemplateGo.Release();
    }
}

public sealed class BattleCommandChooseRow : WoxComponent
{
    const float NORMAL_DISTANCE = 8.2f;

    public Action? p_endcallfunc;

    public void SetData(BattleBaseController caster, Vector3 targetpos)
    {
        Node.SetLayerRecursively(Layer.Black_CharacterEffect);
        var start = caster.p_creature?.p_Model?.p_DmgPos?.Position ?? caster.p_creature?.getLocation() ?? default;
        Node.Position = start;
        Node.LocalScale = new Vector3(1, 1, Vector3.Distance(start, targetpos) / NORMAL_DISTANCE);
        Node.LookAt(targetpos);
        var motion = Node.GetOrAdd<QorPlayAnimtion>();
        motion.PlayAndReset("jiantou", () =>
        {
            p_endcallfunc?.Invoke();
            motion.Play("jiantou_keep");
        });
    }
}
