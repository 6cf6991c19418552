using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>
/// A battle of four against four with predictable numbers. Fighters only dodge or land critical hits if a skill causes this. A normal hit does as
/// much damage as the attack value.
/// </summary>
static class SmallFight
{
    public const int Attack = 1000, HeroHealth = 20_000, EnemyHealth = 100_000;
    const int MonsterAttack = 10201;

    /// <summary>
    /// The position of the fighter with the least health, and of the one with the highest attack value. In each team, one fighter is both.
    /// </summary>
    public const int Weakest = 3, Strongest = 3;

    public static readonly int[] Plain = [5010101, 5010102, 5010103];

    static readonly long[] heroes = [15_000, 9_000, 6_000, 18_000], enemies = [60_000, 100_000, 30_000, 80_000];
    static readonly int[] attacks = [Attack, 900, 1500, 1200];

    public static hero_bdata One(int position, bool isMonster, int[] skills, long health, long max, params (int, long)[] more) => BattleFixture.Fighter(position, isMonster, skills,
        [(ATTR_HP, health), (ATTR_HPMAX, max), (ATTR_DEFENSE, 0), (ATTR_HIT, 1_000_000), (ATTR_DODGE, 0), (ATTR_CRITICAL, 0), (ATTR_DECRITICAL, 1_000_000),
            (ATTR_ATTACK, attacks[position - 1]), .. more]);

    /// <summary>Starts a battle in which the first fighter of one side has the given skills. All others only have plain attacks.</summary>
    public static BattleCore Begin(int[] skills, bool byMonster, int seed = 1, params (int, long)[] others)
    {
        hero_bdata Make(int position, bool isMonster)
        {
            var isCaster = position == 1 && isMonster == byMonster;
            var (health, max) = isMonster ? (enemies[position - 1], EnemyHealth) : (heroes[position - 1], HeroHealth);
            return One(position, isMonster, isCaster ? skills : isMonster ? [MonsterAttack] : Plain, health, max, isMonster == byMonster ? [] : others);
        }

        var core = BattleFixture.Begin(BattleFixture.Data([.. Enumerable.Range(1, 4).Select(position => Make(position, false))], [.. Enumerable.Range(1, 4).Select(position => Make(position, true))]));
        BattleRandom.seed(seed, 7 * seed + 2, 13 * seed + 3);
        RunUntilIdle(core);
        return core;
    }

    public static void RunUntilIdle(BattleCore core)
    {
        for (int calm = 0, step = 0; calm < 20 && step < 4000; step++)
        {
            BattleFixture.Step(core);
            calm = core.isNoActionNow(false) ? calm + 1 : 0;
        }
    }

    public static void Cast(BattleCore core, long casterId, ActiveSkillData skill, int units, BattleBaseController? at = null)
    {
        var command = new BattleBaseControllerCommand(skill, at, BattleDefine.DAMAGE_FROM_TYPE.DIRECT_SELF, null, 0);
        command.SetCostUnitNums(units);
        core.pushJoinCommand(new BattleActionCommand(core.getCreatureById(casterId)!, command));
        RunUntilIdle(core);
    }

    public static void Give(BattleCore core, long to, params int[] states)
    {
        var fighter = core.getCreatureById(to)!;
        foreach (var state in states) fighter.addSpellReflectEffect(SpellReflectType.ADD_BUFF, state, fighter, 1);
        RunUntilIdle(core);
    }

    /// <summary>Ends the heroes' turn and advances the battle past the monsters' turn to the next round.</summary>
    public static void EndRound(BattleCore core)
    {
        var round = core.p_roundNum;
        core.getSelfTeamInfo().EndRound();
        for (var step = 0; step < 5000 && !(core.p_roundNum > round && core.IsInSelfAction && core.isNoActionNow(false)); step++) BattleFixture.Step(core);
        RunUntilIdle(core);
    }
}
