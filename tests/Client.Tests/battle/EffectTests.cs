/*
 * Tests how effects are called, spread and looked up, apart from what particular effects do. The
 * first test puts Probe effects straight into a hero's effect manager, and each probe writes its
 * name into the shared list calls when a round begins. The other tests load small tables of their
 * own before Begin, since the battle needs those rows when it sets up its fighters.
 */
namespace Client.Tests.Battle;

public class EffectTests : BattleFixture
{
    readonly List<string> calls = [];

    [Fact]
    public void Effect_hooks_run_in_the_order_of_their_rows()
    {
        // Row 2 has the lower order, so probe b must run before a and c, although it is added
        // between them. These two share row 1 and keep the order in which they were added.
        LoadRows(new effect_proto(), new effect_protoItem { id = "1", order = 5 }, new effect_protoItem { id = "2", order = 3 });
        var hero = Begin(Data([Hero(1)], [Monster(1)])).getCreatureById(1)!;
        var first = new Probe(this, "a", 1, hero);
        hero.p_battleEffectMgr.add_effect_passtive_attrs([first, new Probe(this, "b", 2, hero), new Probe(this, "c", 1, hero)]);

        // Probe overrides the hook for the start of a round but not the one for its end, so the
        // second call adds no names.
        hero.p_battleEffectMgr.apply_on_round_in();
        hero.p_battleEffectMgr.apply_on_round_out();
        Assert.Equal(["b", "a", "c"], calls);

        // Lets one effect remove another effect that has not been called yet. The removed effect must then not be called.
        calls.Clear();
        // Probe b runs first and removes a while the manager is still going through the effects.
        Probe.Victim = first;
        hero.p_battleEffectMgr.apply_on_round_in();
        Assert.Equal(["b", "c"], calls);
        // Sums the values of the effects of type 900. The two remaining probes return 10 each.
        Assert.Equal(2 * 10, hero.p_battleEffectMgr.getEffectsAccValue(900));
    }

    /// <summary>
    /// The second fighter of each side has the aura, and the first one joined before it. A power of
    /// 1,200 means that the 200 arrived exactly once, from the correct side.
    /// </summary>
    [Theory]
    [InlineData(SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_AURA, 1)]
    [InlineData(SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_ENEMY_AURA, 101)]
    public void Passive_skill_also_affects_fighters_who_were_there_before(int kind, int first)
    {
        LoadRows(new skill_proto(), new skill_protoItem { id = "1", type = 1 }, new skill_protoItem { id = "2", type = 2 });
        LoadRows(new passive_skill_proto(), new passive_skill_protoItem { id = "2", type = 1, effecttype = kind, effectid = 9 });
        LoadRows(new effect_proto(), new effect_protoItem { id = "9", type_1 = SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR, args_1 = [AttrEffectDefine.ATTR_EFFECT_POWER, 200] });
        var core = Begin(Data([Hero(1), Fighter(2, false, [1, 2])], [Monster(1), Fighter(2, true, [1, 2])]));
        Assert.Equal([1200, 1200], new[] { first, first + 1 }.Select(id => core.getCreatureById(id)!.getPower()));
    }

    /// <summary>
    /// Without a condition (-1) the result is 1, and for a number without a row (99) it is 0.
    /// Condition 2 asks for a buff that the hero lacks.
    /// </summary>
    [Theory]
    [InlineData(-1, 1)]
    [InlineData(99, 0)]
    [InlineData(1, 1)] // The condition requires full health (1,000 thousandths), and the hero is unhurt.
    [InlineData(2, 0)]
    [InlineData(3, 330)]
    public void Effect_conditions_are_found_by_their_number(int condition, int expected)
    {
        LoadRows(new effect_condition_proto(),
            new effect_condition_protoItem { id = "1", type = SpellEffectConditonType.SELF_TARGET_HP, args = [1, 4, 1000] },
            new effect_condition_protoItem { id = "2", type = SpellEffectConditonType.HAD_BUFF, args = [5, 1, 1] },
            // With two heroes alive, the expected sum is 330: 300 for the first and 30 for the second.
            new effect_condition_protoItem { id = "3", type = SpellEffectConditonType.MEMBERCOUND_MUL, args = [1, 1, 300, 30] });
        var hero = Begin(Data([Hero(1), Hero(2)], [Monster(1)])).getCreatureById(1)!;
        Assert.Equal(expected, new Probe(this, "", 1, hero).GetBattleEffectCondition(condition, null, null));
    }

    sealed class Carrier() : EffectCarrier(CarrierType.TYPE_DEACTIVE_SKILL)
    {
        public override string getKey() => "probe";
    }

    sealed class Probe(EffectTests test, string name, int row, BattleBaseController owner) : BattleBaseEffect(row, 900, [], owner, owner, new Carrier())
    {
        /// <summary>
        /// Static, so the probes share it. The first probe that runs clears it, which limits the
        /// removal to one and leaves nothing behind for other tests.
        /// </summary>
        public static Probe? Victim { get; set; }

        public override void on_round_in()
        {
            test.calls.Add(name);
            if (Victim is { } victim) p_creature.p_battleEffectMgr.remove_effects_passive_attrs([victim]);
            Victim = null;
        }

        public override int get_value(object?[] args) => 10;
    }
}
