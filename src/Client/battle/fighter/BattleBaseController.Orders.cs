/*
 * Settles what a fighter does when its command comes up, and whether a buff stops it.
 * doChangeRoundComnand edits the command's skill in place or takes a new command from
 * ForcedCommand, which asks for a provoker first and for confusion second. The status methods then
 * tell whether the command may go ahead, and CheckAndDoWhenRunCommand also wears down the buff
 * that blocks it.
 */
using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

// Applies effects to a command when its turn has come. The effects act one after another, and each can change the result of the previous one.
public sealed partial class BattleBaseController
{
    /// <summary>
    /// Callers must use the returned command, because a forced command is a new object, while the
    /// other effects edit the given one.
    /// </summary>
    BattleBaseControllerCommand doChangeRoundComnand(BattleBaseControllerCommand command)
    {
        if (command.p_skillfromtype == DAMAGE_FROM_TYPE.DIRECT_SELF)
        {
            FindEffect<BattleEffectUnitAddWhenCastByBuffLevel>(SPELL_EFFECT_UNITADD_WHEN_CAST_BY_BUFFLEVEL)?.ChangeCommandSkillData(command);
            // A forced command has BEMOCK or BEMOCK_SINGLE as its type, so the later test for
            // DIRECT_SELF returns early and the last skill changes leave it alone. The effects in
            // between still act on it.
            command = ForcedCommand(command) ?? command;
        }
        FindEffect<BattleEffectAddUnitEffectRemoveBuff>(SPELL_EFFECT_ADD_UNIT_EFFECT_REMOVEBUFF)?.ChangeCommandSkillData(command);
        FindEffect<BattleEffectChangeSkill>(SPELL_EFFECT_CHANGE_SKILL)?.ChangeCommandSkillData(command);
        FindEffect<BattleEffectAddSpeicalSkillEffect>(SPELL_EFFECT_ADD_SPECIAL_SKILL_EFFECT)?.ChangeCommandSkillData(command);
        if (FindEffect<BattleEffectResetSkillBeforeWaveFirstSkill>(SPELL_EFFECT_RESET_SKILL_BEFORE_WAVE_FIRST_SKILL) is { } first && first.GetCanTrigger())
            Swap(command, first);
        if (command.p_skillfromtype != DAMAGE_FROM_TYPE.DIRECT_SELF) return command;
        // The second reset is tried only if the first is missing or cannot trigger, so at most one
        // of the two swaps the skill.
        if (FindEffect<BattleEffectResetSkillBeforeSkill>(SPELL_EFFECT_RESET_SKILL_BEFORE_SKILL) is { } weak && weak.GetCanTrigger(command.p_target))
            Swap(command, weak);
        else if (FindEffect<BattleEffectResetSkillBeforeSkillByEnemyBuffLevel>(SPELL_EFFECT_RESET_SKILL_BEFORE_SKILL_BY_ENEMY_BUFF_LEVEL) is { } marked && marked.GetCanTrigger())
            Swap(command, marked);
        if (FindEffect<BattleEffectSkillChange>(SPELL_EFFECT_SKILL_CHANGE) is { } plain && plain.GetIsCanTrigger(command.p_skillData))
            command.p_skillData = plain.GetChangeSkill().p_skillProto;
        return command;
    }

    T? FindEffect<T>(int effect) where T : BattleBaseEffect => p_battleEffectMgr.getEffect(effect) as T;

    static void Swap(BattleBaseControllerCommand command, SkillBeforeSkillEffect effect)
    {
        // The effect must record the old skill before the next line overwrites it.
        effect.SetHadResetSkill(command.p_skillData);
        command.p_skillData = ActiveSkillData.Of(effect.GetResetSkillId());
    }

    /// <summary>Returns the command that a provoked or confused fighter carries out instead. Null if the fighter is neither.</summary>
    BattleBaseControllerCommand? ForcedCommand(BattleBaseControllerCommand command)
    {
        // Passing the skill drops a provoker whom that skill cannot target, and confusion is then
        // tried instead. SPELL_EFFECT_BEMOCK forces the normal skill, while the other two kinds of
        // provocation keep the chosen one.
        if (GetChooseTargetPriorityBeMock(out var effecttype, command.p_skillData) is { } provoker)
        {
            return effecttype == SPELL_EFFECT_BEMOCK
                ? new BattleBaseControllerCommand(getNormalSkillData(), provoker, DAMAGE_FROM_TYPE.BEMOCK, null, 0)
                : new BattleBaseControllerCommand(command.p_skillData, provoker, DAMAGE_FROM_TYPE.BEMOCK_SINGLE, null, 0);
        }
        return FindEffect<BattleEffectConfusion>(SPELL_EFFECT_CONFUSION)?.getAttackTarget() is { } anybody
            ? new BattleBaseControllerCommand(getNormalSkillData(), anybody, DAMAGE_FROM_TYPE.BEMOCK, null, 0)
            : null;
    }

    /// <summary>
    /// Returns the enemy whom the fighter must attack, or null. If several enemies have provoked the fighter, returns the one with the lowest
    /// position number.
    /// </summary>
    /// <param name="skill">The chosen skill, or null if none has been chosen yet.</param>
    public BattleBaseController? GetChooseTargetPriorityBeMock(out int effecttype, ActiveSkillData? skill = null)
    {
        (BattleBaseController Who, int Effect)? found = null;
        Consider(FindEffect<TauntEffect>(SPELL_EFFECT_BEMOCK_SINGLE)?.getAttackTarget(), SPELL_EFFECT_BEMOCK_SINGLE);
        Consider(FindEffect<TauntEffect>(SPELL_EFFECT_BEMOCK)?.getAttackTarget(), SPELL_EFFECT_BEMOCK);
        foreach (var enemy in p_core.getTeamInfo(p_enemyTeamIndex)?.getMembers() ?? [])
        {
            if (!enemy.isDeadHp && enemy.p_battleEffectMgr.hasEffect(SPELL_EFFECT_BEMOCK_ALL)) Consider(enemy, SPELL_EFFECT_BEMOCK_ALL);
        }
        if (found is { } forced && skill is not null && !getIsCanbeTargetByCondition(forced.Who, skill)) found = null;
        effecttype = found?.Effect ?? 0;
        return found?.Who;

        void Consider(BattleBaseController? provoker, int effect)
        {
            // The strict comparison keeps the earlier candidate if positions are equal. An enemy
            // at position 2 who is behind both BEMOCK_SINGLE and BEMOCK is reported with
            // BEMOCK_SINGLE, but a BEMOCK from position 1 replaces it.
            if (provoker is not null && (found is null || provoker.p_locationIndex < found.Value.Who.p_locationIndex)) found = (provoker, effect);
        }
    }

    /// <summary>Whether the fighter carries out the command. If a buff such as a coma prevents this, the buff loses levels or ends.</summary>
    public bool CheckAndDoWhenRunCommand(BattleActionCommand command)
    {
        if (getAttackStatuWhenRunCommand(command.p_command) != 0) return false;
        // One command wears down one buff. Coma comes first and is reduced according to the
        // command's p_costunitnums, and paralysis or hocus is touched only if those before it are
        // absent.
        if (FindEffect<BattleEffectComa>(SPELL_EFFECT_COMA) is { } coma) coma.ResumeValue(command.p_command.p_costunitnums);
        else if (FindEffect<BattleEffectParalysis>(SPELL_EFFECT_DEACTIVE_PARALYSIS) is { } bond) bond.ResumeValue();
        else if (FindEffect<BattleEffectHocus>(SPELL_EFFECT_HOCUS) is { } hocus) hocus.ResumeToEffect();
        else return true;
        return false;
    }

    public int getAttackStatuWhenRunCommand(BattleBaseControllerCommand command)
    {
        if (getAttackStatu(command) is not 0 and var reason) return reason;
        // Without the effect the call yields null, which does not equal false, so the result is 0
        // and the command may run.
        return FindEffect<BattleEffectJumpRound>(SPELL_EFFECT_JUMP_ROUND)?.getCanAttack() == false ? ErrorMsgDefine.ERROR_SKILL_CAST_JUMP_ROUND : 0;
    }

    public int getAttackStatuWhenInRound(BattleBaseControllerCommand? command)
    {
        if (getAttackStatu(command) is not 0 and var reason) return reason;
        return FindEffect<BattleEffectJumpRoundByCostBuffLevel>(SPELL_EFFECT_JUMPROUND_BYCOSTBUFFLEVEL)?.getCanAttackByCostBuffLevel() == false ? ErrorMsgDefine.ERROR_SKILL_CAST_JUMP_ROUND : 0;
    }
}
