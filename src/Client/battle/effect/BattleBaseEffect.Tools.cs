namespace Client;

// What many kinds of effects do alike.
public abstract partial class BattleBaseEffect
{
    protected const int Whole = 1000, EndOfList = -1;

    static readonly System.Collections.Concurrent.ConcurrentDictionary<int, bool> reported = [];

    /// <summary>A value of the row; 0 and one line in the log when it has too few.</summary>
    protected int Arg(int place)
    {
        if (place < p_values.Count) return p_values[place];
        if (reported.TryAdd(p_effectId, true)) LoggerHelper.Error($"effect {p_effectId} in effect_proto lacks value {place} of its type {EffectType}");
        return 0;
    }

    /// <summary>The fighter for whom it acts.</summary>
    protected BattleBaseController Self => p_CarrierBattleController ?? p_creature;

    /// <summary>The state that carries it; none for a skill.</summary>
    protected BattleBuff? Buff => p_carrier as BattleBuff;

    /// <summary>The levels of its state; 1 without one.</summary>
    protected int Level => Buff?.GetIgnoreEffectLevel() ?? 1;

    /// <summary>What remains of its state's value.</summary>
    protected long LeftValue => Buff?.getDecDurationValue() ?? 0;

    protected List<BattleBaseController> Friends => Core.getTeamAllController(Self.p_teamIndex);
    protected List<BattleBaseController> Enemies => Core.getTeamAllController(Self.p_enemyTeamIndex);

    protected static bool IsFighter(BaseCaster? caster) => caster is BattleBaseController;
    protected static long MaxHp(BattleBaseController fighter) => fighter.p_data.getValueInt64(AttrKeyDefine.ATTR_HPMAX);

    /// <param name="effectKey">As <see cref="AttrEffectDefine"/> names it.</param>
    protected static long Attribute(BattleBaseController fighter, int effectKey) => fighter.p_data.getValueInt64(BattleAttrsManager.getAttrKeyByAttrEffectKey(effectKey));

    // Rows

    /// <summary>From there on keys and values come in turns: the value of the first pair with this key, or 0.</summary>
    protected int PairFrom(int start, int key) => TryPair(start, key, out var value) ? value : 0;

    protected bool TryPair(int start, int key, out int value)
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

    /// <summary>The values from there up to the next -1, or to the end.</summary>
    protected List<int> ListFrom(int start) => p_values.GetRange(Math.Min(start, p_values.Count), EndFrom(start) - Math.Min(start, p_values.Count));

    /// <summary>What comes after that -1.</summary>
    protected int AfterListFrom(int start) => EndFrom(start) + 1;

    int EndFrom(int start)
    {
        var end = Math.Min(start, p_values.Count);
        while (end < p_values.Count && p_values[end] != EndOfList) end++;
        return end;
    }

    // Dice of the battle: each draw counts, so nothing is drawn without need

    protected static int Roll() => BattleRandom.uniform(Whole);

    /// <summary>One of them; nobody, and no draw, when there is none.</summary>
    protected static BattleBaseController? PickOne(List<BattleBaseController> all) => all.Count == 0 ? null : all[BattleRandom.uniform(all.Count) - 1];

    /// <summary>One of these ids, or 0.</summary>
    protected static int PickOne(List<int> ids) => ids.Count == 0 ? 0 : ids[BattleRandom.uniform(ids.Count) - 1];

    // What it does to others: they do it themselves in their next step

    /// <param name="change">Below 0 he loses it.</param>
    protected static void ChangeHealth(BaseCaster of, long change, BaseCaster? by) => of.addSpellReflectEffect(SpellReflectType.HP_CHANGE, change, by);

    /// <summary>What of a cure finds no room is kept as the value of a state.</summary>
    protected static void HealAndKeep(BattleBaseController who, long heal, int buff, BaseCaster? by, int? rounds = null)
    {
        ChangeHealth(who, heal, by);
        var over = who.p_data.getCurHp() + heal - MaxHp(who);
        if (over > 0) Grant(buff, who, by, rounds: rounds, value: over);
    }

    /// <summary>Acts before anybody else's turn.</summary>
    protected static void Join(BattleBaseController actor, ActiveSkillData skill, BattleBaseController? target, BattleDefine.DAMAGE_FROM_TYPE from, bool evenIfHeld = false)
    {
        var command = new BattleBaseControllerCommand(skill, target, from, null, 0);
        command.SetIgnoreBeController(evenIfHeld);
        actor.p_core.pushJoinCommand(new BattleActionCommand(actor, command));
    }

    /// <param name="level">Below 0 so many levels go.</param>
    /// <param name="more">Further rounds.</param>
    protected static void Grant(int buff, BaseCaster to, BaseCaster? from, int? level = null, int? rounds = null, long? value = null, int? more = null) =>
        to.addSpellReflectEffect(SpellReflectType.ADD_BUFF, buff, from, level, rounds, value, more);

    /// <param name="levels">None for the whole state.</param>
    protected static void Take(int buff, BaseCaster from, BaseCaster? by, int? levels = null) => from.addSpellReflectEffect(SpellReflectType.REMOVE_BUFF, buff, by, levels);

    /// <summary>The state that carries it gains or loses levels.</summary>
    protected void ChangeOwnLevel(int change)
    {
        if (Buff is { } buff) Grant(buff.p_buffid, buff.p_carrier, Self, change);
    }

    /// <summary>What this effect's carrier adds to an attribute from now on. It replaces what the carrier added before.</summary>
    protected void SetAttribute(BattleBaseController on, int effectKey, long value) => on.addSpellReflectEffect(SpellReflectType.ATTR_CHANGE, value, effectKey, this, Self);

    /// <summary>His figure looks frozen until <see cref="ShedIce"/>.</summary>
    protected void WearIce() => p_creature.p_creature?.SetMaterialEffect(RendererMaterialSetter.MATER_ICE_INDEX, float.PositiveInfinity, null, p_carrier.getKey(), null, null);

    protected void ShedIce() => p_creature.p_creature?.UnSetMaterialEffect(p_carrier.getKey());

    /// <summary>Shields that protect only the fighter himself, as states with a value.</summary>
    protected static IEnumerable<BattleBuff> OwnShields(BattleBaseController of) =>
        of.p_battleEffectMgr.getAllEffect().OfType<BattleEffectShield>().Where(shield => shield.GetIsSelfShield()).Select(shield => shield.Buff).OfType<BattleBuff>();
}
