namespace Client;

public abstract partial class BattleBaseEffect
{
    protected const int PerMille = 1000, EndOfList = -1;

    static readonly System.Collections.Concurrent.ConcurrentDictionary<int, bool> reportedEffectIds = [];

    /// <summary>Returns a value from the effect's row in effect_proto. If the row has too few values, returns 0 and logs an error once.</summary>
    protected int Arg(int index)
    {
        if (index < p_values.Count) return p_values[index];
        if (reportedEffectIds.TryAdd(p_effectId, true))
            LoggerHelper.Error($"effect {p_effectId} in effect_proto lacks value {index}, needed by type {EffectType}");
        return 0;
    }

    /// <summary>If the effect belongs to an active skill, the fighter who casts the skill. Otherwise, the fighter that the effect acts on.</summary>
    protected BattleBaseController Self => p_CarrierBattleController ?? p_creature;

    /// <summary>The buff that carries the effect. Null for effects of skills.</summary>
    protected BattleBuff? Buff => p_carrier as BattleBuff;

    /// <summary>The level of the buff that has this effect, or 1 if the effect does not belong to a buff.</summary>
    protected int Level => Buff?.GetIgnoreEffectLevel() ?? 1;

    protected long RemainingValue => Buff?.getDecDurationValue() ?? 0;

    protected List<BattleBaseController> Friends => Core.getTeamAllController(Self.p_teamIndex);
    protected List<BattleBaseController> Enemies => Core.getTeamAllController(Self.p_enemyTeamIndex);

    protected static bool IsFighter(BaseCaster? caster) => caster is BattleBaseController;
    protected static long MaxHp(BattleBaseController fighter) => fighter.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX);

    /// <param name="kind">1 for the owner's maximum health, otherwise the current health.</param>
    protected long Health(int kind) => kind == 1 ? MaxHp(Self) : Self.p_data.getCurHp();

    /// <param name="kind">1 for the health that the fighter has, otherwise the health that the fighter has lost.</param>
    protected static int PercentOfHealth(BattleBaseController fighter, int kind)
    {
        var (health, max) = (fighter.p_data.getCurHp(), MaxHp(fighter));
        return max == 0 ? 0 : (int)((kind == 1 ? health : max - health) * 100 / max);
    }

    /// <summary>
    /// Whether two casts used the same skill. A hero's skill depends only on the number of beads, and more than three beads count as three.
    /// </summary>
    protected bool IsSameSkill(BattleHeroActiveSkillData last, BattleHeroActiveSkillData next) => Self.P_IsPlayer
        ? Math.Min(last.p_costunitnums, SkillDefine.SKILL_MAX_UNITS) == Math.Min(next.p_costunitnums, SkillDefine.SKILL_MAX_UNITS)
        : last.p_skillProto.m_skillId == next.p_skillProto.m_skillId;

    /// <param name="effectKey">A constant of <see cref="AttrEffectDefine"/>.</param>
    protected static long Attribute(BattleBaseController fighter, int effectKey) =>
        fighter.p_data.getValueInt64(BattleAttrsManager.getAttrKeyByAttrEffectKey(effectKey));

    /// <summary>Returns 0 if the effect's row does not contain the key. In the row, keys and values alternate from the start index on.</summary>
    protected int ValueForKey(int start, int key) => TryGetValue(start, key, out var value) ? value : 0;

    protected bool TryGetValue(int start, int key, out int value)
    {
        for (var i = start; i + 1 < p_values.Count; i += 2)
        {
            if (p_values[i] != key) continue;
            value = p_values[i + 1];
            return true;
        }
        value = 0;
        return false;
    }

    /// <summary>Returns the part of the effect's row from the start index up to the next -1 or the end.</summary>
    protected List<int> ListFrom(int start) => p_values.GetRange(Math.Min(start, p_values.Count), EndFrom(start) - Math.Min(start, p_values.Count));

    /// <summary>Returns the index after the -1 that ends a list in the effect's row.</summary>
    protected int AfterListFrom(int start) => EndFrom(start) + 1;

    int EndFrom(int start)
    {
        var end = Math.Min(start, p_values.Count);
        while (end < p_values.Count && p_values[end] != EndOfList) end++;
        return end;
    }

    // Random numbers. Each one changes all later random numbers of the battle, so none may be generated without need

    protected static int Roll() => BattleRandom.uniform(PerMille);

    /// <summary>Returns a random fighter. If the list is empty, returns null and generates no random number.</summary>
    protected static BattleBaseController? PickOne(List<BattleBaseController> all) => all.Count == 0 ? null : all[BattleRandom.uniform(all.Count) - 1];

    protected static int PickOne(List<int> ids) => ids.Count == 0 ? 0 : ids[BattleRandom.uniform(ids.Count) - 1];

    // Changes to fighters. They are only queued, and each fighter applies them in the next step

    /// <param name="change">The change in health. Negative for a loss.</param>
    protected static void ChangeHealth(BaseCaster of, long change, BaseCaster? by) => of.addSpellReflectEffect(SpellReflectType.HP_CHANGE, change, by);

    /// <summary>Heals a fighter. The part of the heal that exceeds the maximum health becomes the value of a buff.</summary>
    protected static void HealAndStoreExcess(BattleBaseController fighter, long heal, int buff, BaseCaster? by, int? rounds = null)
    {
        ChangeHealth(fighter, heal, by);
        var over = fighter.p_data.getCurHp() + heal - MaxHp(fighter);
        if (over > 0) GiveBuff(buff, fighter, by, rounds: rounds, value: over);
    }

    /// <summary>Queues an action that takes place before any other fighter's turn.</summary>
    protected static void QueueFirst(BattleBaseController actor, ActiveSkillData skill, BattleBaseController? target, BattleDefine.DAMAGE_FROM_TYPE from, bool evenIfHeld = false)
    {
        var command = new BattleBaseControllerCommand(skill, target, from, null, 0);
        command.SetIgnoreBeController(evenIfHeld);
        actor.p_core.pushJoinCommand(new BattleActionCommand(actor, command));
    }

    /// <param name="level">The number of levels to add. Negative to remove levels.</param>
    /// <param name="more">The number of rounds to add to the buff's duration.</param>
    protected static void GiveBuff(int buff, BaseCaster to, BaseCaster? from, int? level = null, int? rounds = null, long? value = null, int? more = null) =>
        to.addSpellReflectEffect(SpellReflectType.ADD_BUFF, buff, from, level, rounds, value, more);

    /// <param name="levels">The number of levels to remove. Null to remove the whole buff.</param>
    protected static void RemoveBuff(int buff, BaseCaster from, BaseCaster? by, int? levels = null) =>
        from.addSpellReflectEffect(SpellReflectType.REMOVE_BUFF, buff, by, levels);

    protected void ChangeOwnLevel(int change)
    {
        if (Buff is { } buff) GiveBuff(buff.p_buffid, buff.p_carrier, Self, change);
    }

    /// <summary>
    /// Sets the amount by which this effect's buff or skill changes an attribute. The new amount replaces an earlier one from the same buff or skill.
    /// </summary>
    protected void SetAttribute(BattleBaseController on, int effectKey, long value) =>
        on.addSpellReflectEffect(SpellReflectType.ATTR_CHANGE, value, effectKey, this, Self);

    protected void ShowFrozen() =>
        p_creature.p_creature?.SetMaterialEffect(RendererMaterialSetter.MATER_ICE_INDEX, float.PositiveInfinity, null, p_carrier.getKey(), null, null);

    protected void EndFrozen() => p_creature.p_creature?.UnSetMaterialEffect(p_carrier.getKey());

    /// <summary>Returns the buffs whose shields protect only their owner.</summary>
    protected static IEnumerable<BattleBuff> OwnShields(BattleBaseController of) =>
        of.p_battleEffectMgr.getAllEffect().OfType<BattleEffectShield>().Where(shield => shield.GetIsSelfShield()).Select(shield => shield.Buff).OfType<BattleBuff>();
}
