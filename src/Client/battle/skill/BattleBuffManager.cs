/*
 * Decides how a new buff joins a caster's list, advances the buffs over time and takes them out
 * again. addBuff looks up a matching buff, and Combine settles whether the new one is dropped,
 * merged or swapped in. Additions and removals go through helpers that leave the attributes alone,
 * and apply_changed then recalculates them. While onUpdateInverval or onUpdateRound walks the
 * list, m_isUpdating makes removeBuff mark a buff instead of removing it, and clearAll lowers the
 * flag to stop the walk.
 */
namespace Client;

/// <summary>
/// The buffs of a fighter or of a team's commander, in the order in which they were added. A buff's row in buff_proto defines how it combines with
/// existing buffs.
/// </summary>
public sealed partial class BattleBuffManager(BaseCaster creature)
{
    readonly List<BattleBuff> m_buffs = [];
    /// <summary>
    /// Buffer of updateDeleteBuffs, filled and emptied within one call.
    /// </summary>
    readonly List<BattleBuff> m_delBuffs = [];

    /// <summary>
    /// Whether the buffs are being updated. If a buff must be removed during an update, it is only marked, and then removed at the end of the update.
    /// </summary>
    bool m_isUpdating;

    public void addBuff(BattleBuff addBuff, BaseCaster? caster, bool IsBuffRoundResult)
    {
        if (creature is BattleBaseController owner && owner.p_battleEffectMgr.hasEffect(SpellEffectDefine.SPELL_EFFECT_CHANGE_BUFFROUND_WHEN_BEADD))
            addBuff.addBuffDuration(owner.p_battleEffectMgr.getEffectsAccValue(SpellEffectDefine.SPELL_EFFECT_CHANGE_BUFFROUND_WHEN_BEADD, addBuff.p_buffid), 0);
        // ADD and TIMEMAX match by key, so the same buff from two casters stays as two entries.
        // The other types match by ID, whoever the caster was. An unlisted type finds nothing and
        // is added beside the rest.
        var found = addBuff.p_combintype switch
        {
            BuffDefine.BUFF_COMBINTYPE_ADD or BuffDefine.BUFF_COMBINTYPE_TIMEMAX => getBuffByKey(addBuff.p_key),
            BuffDefine.BUFF_COMBINTYPE_NODUP or BuffDefine.BUFF_COMBINTYPE_REPLACE or BuffDefine.BUFF_COMBINTYPE_DURATIONADD or BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD => getBuffById(addBuff.p_buffid),
            _ => null,
        };
        if (found is null) proc_add_buff_with_remove(addBuff, null);
        else Combine(addBuff, found);
    }

    void Combine(BattleBuff addBuff, BattleBuff found)
    {
        switch (addBuff.p_combintype)
        {
            case BuffDefine.BUFF_COMBINTYPE_NODUP:
            // The condition belongs to TIMEMAX alone; NODUP drops the new buff regardless. With 5
            // rounds left against 3 new ones, the old buff stays. With 3 against 3, the new one
            // replaces it.
            case BuffDefine.BUFF_COMBINTYPE_TIMEMAX when found.getLeftRound() > addBuff.p_maxdurationRound:
                return;
            case BuffDefine.BUFF_COMBINTYPE_DURATIONADD:
                // The new buff applies its effects here but never enters the list; only the
                // existing buff lives on, with a longer duration.
                addBuff.initApplyWhenDurationAdd();
                found.addBuffDuration(addBuff.p_maxdurationRound, addBuff.getDecDurationValue());
                return;
            case BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD:
                found.onLevelUpdate(found.addLevel(addBuff.p_reallevel, addBuff.p_maxdurationRound));
                return;
            default:
                // Reached by ADD, REPLACE and a TIMEMAX buff that lasts at least as long as what
                // is left of the old one.
                proc_add_buff_with_remove(addBuff, found);
                return;
        }
    }

    /// <summary>Adds a buff without combining it with existing ones.</summary>
    [ForScripts] public void addBuffFromServer(BattleBuff addBuff, BaseCaster? caster) => proc_add_buff_with_remove(addBuff, null);

    void proc_add_buff_with_remove(BattleBuff buff, BattleBuff? remove)
    {
        // The old buff goes first, and the attributes are recalculated once, after both changes.
        // The new buff is listed before add_without_compute, so lookups made from there already
        // find it.
        if (remove is not null) remove_buff_without_compute(remove);
        m_buffs.Add(buff);
        buff.add_without_compute();
        apply_changed();
    }

    /// <summary>Triggers all buffs whose interval has passed. Returns whether any buff was triggered.</summary>
    public bool onUpdateInverval()
    {
        var hasActed = false;
        m_isUpdating = true;
        // An index is used because an effect may add a buff during the walk, which would make
        // foreach throw. A buff appended this way is still reached in the same pass.
        for (var i = 0; i < m_buffs.Count; i++)
        {
            // The operator |= does not short-circuit, so later buffs are still updated after one
            // has acted.
            hasActed |= m_buffs[i].onUpdateInterval();
            // Stops if an effect has removed all buffs during the update.
            if (!m_isUpdating) return hasActed;
        }
        // Lowered before the cleanup, so that a removal requested while ended buffs are taken out
        // happens at once instead of being marked.
        m_isUpdating = false;
        updateDeleteBuffs();
        return hasActed;
    }

    public void onUpdateRound()
    {
        m_isUpdating = true;
        for (var i = 0; i < m_buffs.Count; i++)
        {
            m_buffs[i].updateRound();
            if (!m_isUpdating) return;
        }
        m_isUpdating = false;
        updateDeleteBuffs();
        // Comes after the deletion, so buffs that have just ended are not refreshed.
        updateLevelChangeBuffs();
    }

    public void updateDeleteBuffs()
    {
        // Collects first and removes afterwards, since removing from m_buffs inside this foreach
        // would make it throw.
        foreach (var buff in m_buffs)
        {
            if (buff.isTimeout()) m_delBuffs.Add(buff);
        }
        if (m_delBuffs.Count == 0) return;
        foreach (var buff in m_delBuffs) remove_buff_without_compute(buff);
        apply_changed();
        m_delBuffs.Clear();
    }

    void updateLevelChangeBuffs()
    {
        var hasChanged = false;
        foreach (var buff in m_buffs)
        {
            if (!buff.isHadBuffLevelRoundEnd()) continue;
            buff.OnBuffRoundChange();
            buff.RefreshEffects();
            hasChanged = true;
        }
        if (hasChanged) apply_changed();
    }

    /// <summary>
    /// A fighter recalculates its own attributes. For any other caster, the whole team is
    /// recalculated, because the effects of a team buff are registered with the members.
    /// </summary>
    void apply_changed()
    {
        if (creature is BattleBaseController owner)
        {
            owner.p_battleAttrsMgr.apply_changed(false);
            return;
        }
        foreach (var member in creature.p_core.getTeamAllController(creature.p_teamIndex)) member.p_battleAttrsMgr.apply_changed(false);
    }

    public BattleBuff? getBuffByKey(string key) => m_buffs.Find(buff => buff.p_key == key);
    /// <summary>
    /// If several buffs share the ID, the one added first is returned, so getBuffLevelByBuffId
    /// reports that buff's level, or 0 if there is none.
    /// </summary>
    public BattleBuff? getBuffById(int buffId) => m_buffs.Find(buff => buff.p_buffid == buffId);
    public BattleBuff? getOneBuffByBuffId(int buffId) => getBuffById(buffId);
    public bool getHadBuff(int buffId) => getBuffById(buffId) is not null;
    public List<BattleBuff> getBuffsByBuffId(int buffId) => m_buffs.FindAll(buff => buff.p_buffid == buffId);
    public int getBuffLevelByBuffId(int buffId) => getBuffById(buffId)?.getLevel() ?? 0;
    public List<int> getAllBuffIds() => [.. m_buffs.Select(buff => buff.p_buffid)];
    /// <summary>
    /// Returns a copy, which lets clearAll remove buffs from m_buffs while it iterates over the
    /// result.
    /// </summary>
    public List<BattleBuff> getAllBuffs() => [.. m_buffs];
    public int getUsefulBuffNums() => m_buffs.Count(buff => buff.p_type == BuffDefine.BUFF_TYPE_BUFF);
    public int getUnUsefulBuffNums() => m_buffs.Count(buff => buff.p_type == BuffDefine.BUFF_TYPE_DEBUFF);
    public List<BattleBuff> GetAllCanBeStealBuffs() => m_buffs.FindAll(buff => buff.GetIsCanbeSteal());

    // Methods that remove buffs before the end of their duration. If several buffs are removed together, the attributes are recalculated only once.

    public void removeBuff(BattleBuff delbuff, bool isCompute, BattleBaseController? disperser, bool immediatelyendshow)
    {
        // A marked buff stays in the list for now, so the indices of the running walk do not
        // shift. The recalculation and OnResumeAssignBuff are skipped here.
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
            // Buffs that refuse batch deletion stay, even when clearAll is the caller. Passing
            // false postpones the recalculation to the end of the batch.
            if (buff.IsCanDeleteBatch) removeBuff(buff, false, disperser, immediatelyendshow);
        }
        if (!m_isUpdating) apply_changed();
    }

    /// <summary>Removes all buffs. Also ends an update that is in progress.</summary>
    public void clearAll(bool immediatelyendshow)
    {
        // Must come before removeBuffs, which would otherwise only mark the buffs.
        m_isUpdating = false;
        removeBuffs(getAllBuffs(), null, immediatelyendshow);
    }

    public void removeAllDebuffs(BattleBaseController? disperser) => removeBuffs(ClearableBuffs(BuffDefine.BUFF_TYPE_DEBUFF), disperser, false);
    public void removeAllDebuffNums(int removenums, BattleBaseController? disperser) => removeBuffs(FirstClearableBuffs(BuffDefine.BUFF_TYPE_DEBUFF, removenums), disperser, false);

    public int removeAllAddbuffs(BattleBaseController? disperser) => RemoveAndCount(ClearableBuffs(BuffDefine.BUFF_TYPE_BUFF), disperser);
    public int removeAddbuffNums(int removenums, BattleBaseController? disperser) => RemoveAndCount(FirstClearableBuffs(BuffDefine.BUFF_TYPE_BUFF, removenums), disperser);

    [ForScripts] public void removeAllBuffExcept(int exceptEffectType) => removeBuffs(m_buffs.FindAll(buff => !buff.GethasEffect(exceptEffectType)), null, false);
    public void removeBuffByEffectType(int EffectType) => removeBuffs(m_buffs.FindAll(buff => buff.GethasEffect(EffectType)), null, false);
    public void removeBuffsByBuffIds(List<int> removebuffids) => removeBuffs(m_buffs.FindAll(buff => removebuffids.Contains(buff.p_buffid)), null, false);

    /// <summary>Removes the effects of one type from all buffs, but keeps the buffs.</summary>
    public void removeOnlyEffect(int exceptEffectType)
    {
        foreach (var buff in m_buffs) buff.removeOnlyEffect(exceptEffectType);
        apply_changed();
    }

    public void removeBuffLevel(int buffId, int level)
    {
        // Iterates over a separate list, because removeBuff can change m_buffs. A buff that falls
        // below level 1 is removed; otherwise onLevelUpdate receives the loss as a negative
        // number, such as -2 for two levels.
        foreach (var buff in getBuffsByBuffId(buffId))
        {
            buff.delLevel(level);
            if (buff.p_reallevel < 1) removeBuff(buff, true, null, false);
            else buff.onLevelUpdate(-level);
        }
    }

    List<BattleBuff> ClearableBuffs(int type) => m_buffs.FindAll(buff => buff.p_type == type && buff.GetIsCanbeForceClear());

    /// <summary>Returns the first removable buffs of a type, up to the given count. The count must be at least 1.</summary>
    List<BattleBuff> FirstClearableBuffs(int type, int count)
    {
        List<BattleBuff> chosen = [];
        foreach (var buff in m_buffs)
        {
            if (buff.p_type == type && buff.GetIsCanbeForceClear()) chosen.Add(buff);
            // The check follows the addition, hence the minimum of 1: with 0, a removable first
            // buff would still be chosen.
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
        // A buff that has already left the list is skipped, so it is not taken down twice.
        if (!m_buffs.Remove(buff)) return;
        buff.remove_without_compute(false, disperser, false);
        buff.disposeEffect(false);
    }
}
