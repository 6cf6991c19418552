/*
 * Runs scripted battles in which one effect moves health, and compares what each named fighter is
 * missing at the end. The theories pass their rows to the inherited `Try` and are split by the
 * trigger: the holder's own skill, another fighter's action, the turn of a round or wave, or a
 * blow that would kill. Fighters have 10,000 health, and rates are in thousandths. Many plays
 * start with a loss such as "1-5000", because healing would not show on a full fighter. Buff 52
 * stores health as its capacity, which the rows check with "1#52=".
 */
using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

/// <summary>Effects that restore, cost, convert or protect health.</summary>
public class HealthTests : BattleEffectCases
{
    /// <summary>
    /// Healing beyond full health goes into buff 52. With "100,500,52" the hit does 1,900, half of
    /// the extra 900 comes back as 450, 200 of it fills the fighter and 250 is stored. The kill row
    /// heals from the excess: 101 has 500 left, the hit does 1,000, and half of the spare 500
    /// restores 250. In the last row 102 ends with exactly 3,000 health, the limit of 300
    /// thousandths, and lives, while 101 falls below it and dies.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ACTIVE_HP, "2,4,-100", "skill", "1>101", "101-2000")]
    [InlineData(SPELL_EFFECT_DRAW_HP, "100", "1", "1-5000 1>101", "101-2000 1-3000 1@most=11000")]
    [InlineData(SPELL_EFFECT_SUCK_HP, "200,2", "1", "1-5000 102-6000 1>101 1>102", "1-4600")]
    [InlineData(SPELL_EFFECT_SUCK_HP, "200,1", "1", "1-5000 102-6000 1>101 1>102", "1-4800")]
    [InlineData(SPELL_EFFECT_SUCK_HP_BY_TEMP_HP, "", "1", "1-5000 101@most=20000 101+101 101+101 1>101", "101+0 1-4000")]
    [InlineData(SPELL_EFFECT_RECOVERHP_AFTER_SKILL, "100,52", "1", "1-500 1>101", "1+0 1#52=500")]
    [InlineData(SPELL_EFFECT_RECOVERHP_WHEN_KILL_OVER, "500", "1", "1-5000 101-9500 1>101", "1-4750")]
    [InlineData(SPELL_EFFECT_RECOVER_HP_DIF_SKILL_SAMEWAVE, "1,100", "1", "1-5000 1>101/1 1>101/1 1>101/2", "1-4000")]
    [InlineData(SPELL_EFFECT_RECOVER_HP_DIF_SKILL_SAMEWAVE, "1,100", "1", "1-5000 1>101/3 1>101/4", "1-5000")]
    [InlineData(SPELL_EFFECT_RECOVER_FIXANDTEMP_HP_BY_RESUMEBUFF, "50,200,52;241:100,50", "1", "1>101 1>101", "1-700 1#52=200")]
    [InlineData(SPELL_EFFECT_DAMAGEADD_AND_RECOVERHP, "100,500,52", "1", "1-200 1>101", "101-1900 1+0 1#52=250")]
    [InlineData(SPELL_EFFECT_UNITS_RECOVER_HP_BY_COST, "1,50", "1", "1-5000 1>101/2", "1-4000")]
    [InlineData(SPELL_EFFECT_SELFHP_LOSE_AFTER_ATTACK, "100,1", "1", "1>101", "1-1000")]
    [InlineData(SPELL_EFFECT_UNITS_LOST_HP_BY_COSTUNITS, "50,1", "1", "1>101/3", "1-1500")]
    [InlineData(SPELL_EFFECT_KILL_WHEN_HP_LESS, "300,500", "1", "101-7500 102-6000 1>101 1>102", "101-10000 102-7000")]
    public void Health_changes_with_own_skills(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// `SPELL_EFFECT_RECOVER_HP_AFTER_FIRST_BEATTACK` answers only one of the two hits: 2,000 lost
    /// less 500 restored gives 1,500, and one of three levels is spent. When a buff with "-300" is
    /// removed at level three, the loss is 3 x 300 = 900.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_RECOVER_HP_AFTER_BEATTACK, "1,50", "101", "1>101", "101-500")]
    [InlineData(SPELL_EFFECT_RECOVER_HP_AFTER_FIRST_BEATTACK, "1,50,50", "101#3", "1>101 1>101", "101-1500 101#90x2 101#50x1")]
    [InlineData(SPELL_EFFECT_ADD_HP_WHEN_BE_CURE, "500", "1", "1-5000 2+1", "1-3500")]
    [InlineData(SPELL_EFFECT_BE_CURE_REDUCE, "100", "1#", "1-5000 2+1", "1-4000 1#90=900")]
    [InlineData(SPELL_EFFECT_HPCHANGE_WHEN_ENEMY_BECURE, "500", "1", "101-5000 102+101", "1-500")]
    [InlineData(SPELL_EFFECT_DEACTIVE_IMMEDIATE_KILL, "", "skill", "1>101", "101-10000")]
    [InlineData(SPELL_EFFECT_HP_CHANGE_TO_ALL_ENEMY_AND_RANDOM_ADD, "100", "1#>101", "101#90x0 1#90>101", "101-200")]
    [InlineData(SPELL_EFFECT_HP_LOSE_WHEN_BUFFREMOVE, "3,1,1,-300", "1#3", "1#90x0", "1-900")]
    [InlineData(SPELL_EFFECT_BUFF_APPLY_DODAMAGE, "100,50", "1#", "", "1#90=900 1#50x1")]
    public void Health_changes_with_the_actions_of_others(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The last move picks the trigger: "round", "wave" or "end". `SPELL_RECOVER_MINHP_AFTER_ROUND`
    /// heals only the weakest, so 2 regains 1,000 and 3 stays at a loss of 3,000. Turning buff 52
    /// into health at 500 thousandths restores half of its capacity of 1,000 and removes the buff.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_HP_TEMP_TO_FIX, "0,500,52", "1", "1-5000 1#52 round", "1-4500 1#52x0")]
    [InlineData(SPELL_EFFECT_HP_FIX_TO_TEMP, "0,100,52", "1", "", "1#52=1000")]
    [InlineData(SPELL_EFFECT_HP_TEMP_TO_FIX_AFTERBATTLE, "", "1", "1@most=20000 2+1 1@temporary=3000 end", "1+0 1@temporary=0")]
    [InlineData(SPELL_EFFECT_LOSEHP_TO_DAMAGEENEMY, "100,500", "1", "round", "1-900 101-450")]
    [InlineData(SPELL_EFFECT_RECOVER_FIXHP_AFTER_WAVE, "100", "1", "1-5000 wave", "1-4000")]
    [InlineData(SPELL_EFFECT_DEACTIVE_RECOVER_HP_AFTERBATTLE, "200", "1", "1-5000 end", "1-3000")]
    [InlineData(SPELL_EFFECT_RECOVER_HP_BY_SOMEONE_ROUND, "1,100", "1", "1-5000 round", "1-4000")]
    [InlineData(SPELL_RECOVER_MINHP_AFTER_ROUND, "1,100", "1", "2-5000 3-3000 round", "2-4000 3-3000")]
    [InlineData(SPELL_EFFECT_HPCURE_BY_LOSTHP_WHEN_ROUNDIN, "1,1,500,0", "1", "1-5000 round", "1-2500")]
    [InlineData(SPELL_EFFECT_TEAM_RECOVER_HP_BY_ROUND, "2,100,50", "101", "101-5000 round round", "101-4000 101#50x2")]
    [InlineData(SPELL_EFFECT_UNIT_CLEAR_ADN_RECOVER_HP, "10,52", "skill", "1-5000 2-5000 3-5000 amulet", "1-4900 2-4700 3-4700")]
    [InlineData(SPELL_EFFECT_UNITS_RECOVERHP_BY_COSTUNITS_LASTROUND_UNDO, "1,10,2;9:2", "1", "1-5000 round", "1-4800")]
    public void Health_changes_with_rounds_and_waves(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// A loss of 9,999 means that the fighter survives with 1 health. Paired rows show the limits:
    /// the second deadly blow gets through `SPELL_EFFECT_KEEP_ALIVE_BY_RATE`, and
    /// `SPELL_EFFECT_CANNOT_KILL_TARGET` stops protecting 101 once 102 and 103 remain out of it and
    /// fighters 2 and 3 are dead.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_KEEP_ALIVE, "1", "1#3", "101x1", "1-9999 1#90x2")]
    [InlineData(SPELL_EFFECT_KEEP_ALIVE_BY_RATE, "1000,1000", "1", "101x1", "1-9999")]
    [InlineData(SPELL_EFFECT_KEEP_ALIVE_BY_RATE, "1000,1000", "1", "101x1 101x1", "1-10000")]
    [InlineData(SPELL_EFFECT_CANNOT_KILL_TARGET, "", "1", "101-9500 1>101", "101-9999")]
    [InlineData(SPELL_EFFECT_CANNOT_KILL_TARGET, "", "1", "101x2 101x3 101-9500 1>101", "101-10000")]
    [InlineData(SPELL_EFFECT_MARKING, "0,3,-500", "1", "1>101", "1-500")]
    public void Effects_keep_fighters_alive(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
