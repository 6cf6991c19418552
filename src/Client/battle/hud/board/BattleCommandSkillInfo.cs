using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

/// <param name="p_controller">The hero who casts the skill. Null for the amulet's skill.</param>
public sealed record BattleCommandSkillInfoData(CommandType p_type, ActiveSkillData p_skillData, int p_costunitvalue, BattleBaseController? p_controller);

/// <summary>
/// Describes the amulet's skill, or the skill of the beads that the player is holding. If the hero of these beads cannot act, shows the reason
/// instead.
/// </summary>
[Template("Battle/BattleSkillInfo")]
public sealed partial class BattleCommandSkillInfo : WoxComponent
{
    const int DescriptionHeight = 60, DescriptionHeightWithHint = 46;

    [Node("bgsp")] Node m_bgSp;
    [Node("specialbgsp")] UISprite m_specialbgSp;
    [Node("toppanel/skillnameLb")] UILabel m_skillnameLb;
    [Node("toppanel/skilldesLb")] UILabel m_skilldesLb;
    [Node("toppanel/leftroundLb")] UILabel m_skillleftLb;
    [Node("toppanel/skilldesuppos")] Node m_skilldesuppos;
    [Node("toppanel/skilldesdownpos")] Node m_skilldesdownpos;
    [Node("toppanel/skillnode")] Node m_skillnode;
    [Node("toppanel/skillnode/unitbgSp")] UISprite m_unitbgSp;
    [Node("toppanel/skillnode/unitbgSp/unitSp")] UISprite m_unitSp;
    [Node("toppanel/skillnode/unitcostLb")] UILabel m_unitcostLb;
    [Node("toppanel/amuletnode")] Node m_amuletnode;
    [Node("toppanel/amuletnode/amuletbgSp/amuletSp")] UISprite m_amuletSp;
    [Node("rolepanel/roletex")] Node m_roletex;

    BattleCommandSkillInfoData m_data = null!;

    public void SetData(BattleCommandSkillInfoData data)
    {
        m_data = data;
        if (data.p_controller is { } caster) ShowHeroSkill(caster);
        else ShowAmulet();
    }

    void ShowAmulet()
    {
        ShowBackground(1);
        if (BattleAmulet.FindBySkill(m_data.p_skillData.m_skillId) is not { } row) return;
        (m_amuletnode.Active, m_skillnode.Active) = (true, false);
        LoadPicture(PathManager.Instance.getAmuletCodeLoadMat(row.picpath));
        ShowSkill();
        m_amuletSp.SpriteName = AmuletManager.Instance.getAmuleteMainSkillSmallIcon(row.Number);
    }

    void ShowHeroSkill(BattleBaseController caster)
    {
        ShowBackground(m_data.p_costunitvalue);
        m_amuletnode.Active = false;
        if (model_config.Instance.FindById(HeroUtil.getHeroResId(caster.p_data)) is { } model)
            LoadPicture(PathManager.Instance.getHeroHalfMat(model.role_path));
        var reason = caster.GetCanDoAttackStatu(0);
        m_skillnode.Active = reason == 0;
        if (reason != 0)
        {
            if (ReasonNotToAct(caster, reason) is { } hindrance) Write(Text(hindrance.Name), Text(hindrance.Name + "_TIP"), hindrance.Left);
            return;
        }
        ShowSkill();
        var position = caster.p_data.getValueInt32(ATTR_LOCATION_INDEX);
        HeroUtil.SetHeroUnitBgSp(m_unitbgSp, position);
        HeroUtil.SetHeroUnitSmallSp(m_unitSp, caster.p_data.getValueInt32(ATTR_PROTOID), position);
        m_unitcostLb.Text = $"{m_data.p_costunitvalue}";
    }

    /// <summary>The background is more elaborate for skills with more beads.</summary>
    void ShowBackground(int units)
    {
        (m_bgSp.Active, m_specialbgSp.Node.Active) = (units < 2, units >= 2);
        m_specialbgSp.SpriteName = units == 2 ? "jinengtips2" : "jinengtips3";
    }

    void LoadPicture(string path) => m_roletex.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(path, null);

    void ShowSkill() => Write(m_data.p_skillData.m_skillname, m_data.p_skillData.m_skillEffectDesc, Warning());

    /// <summary>Returns a warning if the skill has no effect now, or only until the battle ends.</summary>
    string? Warning()
    {
        if (OnlyRepeatsBuff()) return Text("BATTLE_ALREADY_ACTIVE_STR");
        if (!m_data.p_skillData.IsCureSkill) return null;
        var team = BattleManager.Instance.p_BattleCore!.getSelfTeamInfo();
        if (team.IsHealthy) return Text("BATTLE_NOBODY_HURT_STR");
        return team.Living.Any(static hero => hero.HasOldDamage) ? Text("BATTLE_HEALED_FOR_NOW_STR") : null;
    }

    /// <summary>Whether the skill only gives the caster a buff that the caster already has for at least as long.</summary>
    bool OnlyRepeatsBuff()
    {
        var skill = m_data.p_skillData;
        var buff = skill.m_skillbuffData;
        return skill is { IsBuffSkill: true, m_effectlist: [], TargetEffectUnit: SkillDefine.SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_MYSELF }
            && buff.m_combintype == BuffDefine.BUFF_COMBINTYPE_TIMEMAX
            && m_data.p_controller?.p_buffMgr.getBuffById(buff.m_buffId)?.getLeftRound() >= buff.m_duration_time;
    }

    /// <param name="hint">A separate line, such as the time until the hero can act again. Null if there is no such line.</param>
    void Write(string name, string description, string? hint)
    {
        m_skillnameLb.Text = name;
        m_skilldesLb.Text = HtmlUtils.getUIColorText(description, ColorDefine.NEW_WHITE_HTML);
        m_skillleftLb.Node.Active = hint is not null;
        m_skillleftLb.Text = hint ?? "";
        m_skilldesLb.Node.LocalPosition = (hint is null ? m_skilldesuppos : m_skilldesdownpos).LocalPosition;
        m_skilldesLb.Height = hint is null ? DescriptionHeight : DescriptionHeightWithHint;
    }

    /// <summary>Returns the text key of the reason why the hero cannot act, and the remaining duration if a buff causes it.</summary>
    static (string Name, string? Left)? ReasonNotToAct(BattleBaseController caster, int reason)
    {
        var held = caster.p_battleEffectMgr.getEffect(reason switch
        {
            ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_STUN => SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS,
            ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_COMA => SpellEffectDefine.SPELL_EFFECT_COMA,
            _ => SpellEffectDefine.SPELL_EFFECT_HOCUS,
        });
        var state = held?.p_carrier as BattleBuff;
        return reason switch
        {
            ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_STUN when held is BattleEffectParalysis bond && bond.GetIsHasMotionLess() =>
                ("BATTLE_CANNOT_CAST_FROZEN", state is null ? null : Text("BATTLE_CAOMMAND_LEFT_ROUND_STR", state.getLeftRound())),
            ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_STUN when held is not null => ("BATTLE_CANNOT_CAST_BINGING", null),
            ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_COMA =>
                ("BATTLE_CANNOT_CAST_COMA", state is null ? null : Text("BATTLE_CAOMMAND_LEFT_LEVEL_STR", state.getLevel())),
            ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_HOCUS => ("BATTLE_CANNOT_CAST_HOCUS", null),
            _ => null,
        };
    }
}
