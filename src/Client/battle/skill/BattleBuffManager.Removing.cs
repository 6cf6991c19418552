namespace Client;

// Removes buffs early. Attributes are recalculated once for all buffs that are removed together.
public sealed partial class BattleBuffManager
{
    public void removeBuff(BattleBuff delbuff, bool isCompute, BattleBaseController? disperser, bool immediatelyendshow)
    {
        if (m_isUpdating)
        {
            delbuff.IsRubbish = true;
            return;
        }
        remove_buff_without_compute(delbuff, disperser);
        if (isCompute) apply_changed();
        (creature as BattleBaseController)?.OnResumeAssignBuff(delbuff.p_buffid, delbuff.p_reallevel);
    }

    public void removeBuffs(List<BattleBuff>? delbuffs, BattleBaseController? disperser, bool immediatelyendshow)
    {
        if (delbuffs is not { Count: > 0 }) return;
        foreach (var buff in delbuffs)
        {
            if (buff.IsCanDeleteBatch) removeBuff(buff, false, disperser, immediatelyendshow);
        }
        if (!m_isUpdating) apply_changed();
    }

    /// <summary>Removes all buffs. Also ends an update that is in progress.</summary>
    public void clearAll(bool immediatelyendshow)
    {
        m_isUpdating = false;
        removeBuffs(getAllBuffs(), null, immediatelyendshow);
    }

    public void removeAllDebuffs(BattleBaseController? disperser) => removeBuffs(Clearable(BuffDefine.BUFF_TYPE_DEBUFF), disperser, false);
    public void removeAllDebuffNums(int removenums, BattleBaseController? disperser) => removeBuffs(FirstClearable(BuffDefine.BUFF_TYPE_DEBUFF, removenums), disperser, false);

    public int removeAllAddbuffs(BattleBaseController? disperser) => RemoveAndCount(Clearable(BuffDefine.BUFF_TYPE_BUFF), disperser);
    public int removeAddbuffNums(int removenums, BattleBaseController? disperser) => RemoveAndCount(FirstClearable(BuffDefine.BUFF_TYPE_BUFF, removenums), disperser);

    [ForScripts] public void removeAllBuffExcept(int exceptEffectType) => removeBuffs(m_buffs.FindAll(buff => !buff.GethasEffect(exceptEffectType)), null, false);
    public void removeBuffByEffectType(int EffectType) => removeBuffs(m_buffs.FindAll(buff => buff.GethasEffect(EffectType)), null, false);
    public void removeBuffsByBuffIds(List<int> removebuffids) => removeBuffs(m_buffs.FindAll(buff => removebuffids.Contains(buff.p_buffid)), null, false);

    /// <summary>Removes the effects of one type, but keeps the buffs.</summary>
    public void removeOnlyEffect(int exceptEffectType)
    {
        foreach (var buff in m_buffs) buff.removeOnlyEffect(exceptEffectType);
        apply_changed();
    }

    public void removeBuffLevel(int buffId, int level)
    {
        foreach (var buff in getBuffsByBuffId(buffId))
        {
            buff.delLevel(level);
            if (buff.p_reallevel < 1) removeBuff(buff, true, null, false);
            else buff.onLevelUpdate(-level);
        }
    }

    List<BattleBuff> Clearable(int type) => m_buffs.FindAll(buff => buff.p_type == type && buff.GetIsCanbeForceClear());

    /// <summary>Always checks at least the first buff, even if the count is 0.</summary>
    List<BattleBuff> FirstClearable(int type, int count)
    {
        List<BattleBuff> chosen = [];
        foreach (var buff in m_buffs)
        {
            if (buff.p_type == type && buff.GetIsCanbeForceClear()) chosen.Add(buff);
            if (chosen.Count >= count) break;
        }
        return chosen;
    }

    int RemoveAndCount(List<BattleBuff> buffs, BattleBaseController? disperser)
    {
        removeBuffs(buffs, disperser, false);
        return buffs.Count;
    }

    void remove_buff_without_compute(BattleBuff buff, BattleBaseController? disperser = null)
    {
        if (!m_buffs.Remove(buff)) return;
        buff.remove_without_compute(false, disperser, false);
        buff.disposeEffect(false);
    }
}
