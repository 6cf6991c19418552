/*
 * Plays short battles with one effect at work and compares the state they leave with the expected
 * text. Each theory hands its row unchanged to the inherited `Try`, so the meaning of a row lies
 * in its strings: effect values, holder, moves in order, then results. Fighters 1 to 3 face 101 to
 * 103, and 0 stands for the team's own values, such as its board or energy. Buff 90 is the one
 * that carries the effect under test. `EffectCoverTests` reads the first value of the rows, so the
 * effect type must stay there.
 */
using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

/// <summary>Effects that change a fighter's actions, abilities or looks.</summary>
public class ControlTests : BattleEffectCases
{
    /// <summary>
    /// The taunt rows aim 101 at one fighter and expect the loss on another: with
    /// `SPELL_EFFECT_BEMOCK_SINGLE`, 101 attacks 2 but 1 loses 1,000. The confusion row first takes
    /// out 102, 103 and 3, which leaves 2 as the one fighter the misdirected blow can land on. In
    /// the last row, "50,2,500" uses up two of the three levels of buff 50, so one remains and the
    /// round harms nobody.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_PARALYSIS, "1", "101#3", "round", "101#90x2 101:wait=1")]
    [InlineData(SPELL_EFFECT_DEACTIVE_PARALYSIS, "2", "101#3", "round", "101#90x3 101:wait=1")]
    [InlineData(SPELL_EFFECT_COMA, "", "101#3", "round", "101#90x2")]
    [InlineData(SPELL_EFFECT_HOCUS, "", "101#", "round", "101-1000 101#90x0")]
    [InlineData(SPELL_EFFECT_CONFUSION, "", "1!", "1x102 1x103 101x3 1>101", "101+0 2-1000")]
    [InlineData(SPELL_EFFECT_BEMOCK, "", "1#>101", "101>2", "1+0 2+0")] // The taunted fighter uses its plain skill, which does nothing here.
    [InlineData(SPELL_EFFECT_BEMOCK_SINGLE, "", "1#>101", "101>2", "1-1000 2+0")]
    [InlineData(SPELL_EFFECT_BEMOCK_ALL, "", "2", "101>1", "1+0 2-1000")]
    [InlineData(SPELL_EFFECT_JUMP_ROUND, "1001;293:9,0,50", "101", "round", "101#50x0")]
    [InlineData(SPELL_EFFECT_JUMP_ROUND, "0;293:9,0,50", "101", "round", "101#50x1")]
    [InlineData(SPELL_EFFECT_JUMPROUND_BYCOSTBUFFLEVEL, "50,2,500", "101!", "101#50x3 round", "101#50x1 1+0 2+0 3+0")]
    public void Bonds(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Totals show how many blows came out of the commands. In the `RESET_SKILL` rows two commands
    /// cost 101 3,000 health, one plain hit more than was ordered; 102 and 103 are removed first so
    /// that the extra blow has no other target. "101:2,4,-100" adds a loss of 100 thousandths of
    /// 10,000 health to the plain 1,000, which makes 2,000.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_UNITADD_WHEN_CAST_BY_BUFFLEVEL, "1", "1#3", "1>101/3", "101+0 1#90x2")]
    [InlineData(SPELL_EFFECT_UNITADD_WHEN_CAST_BY_BUFFLEVEL, "1", "1#3", "1>101", "101-1000 1#90x2")]
    [InlineData(SPELL_EFFECT_ADD_UNIT_EFFECT_REMOVEBUFF, "50,5", "1", "1#50x2 1>101/2 1>101/3", "101-1000 1#50x0")]
    [InlineData(SPELL_EFFECT_CHANGE_SKILL, "2,1,1000", "1", "1>101/2 1>101/3", "101-1000")]
    [InlineData(SPELL_EFFECT_ADD_SPECIAL_SKILL_EFFECT, "1,1000,90;101:2,4,-100", "1", "1>101", "101-2000")]
    [InlineData(SPELL_EFFECT_RESET_SKILL_BEFORE_WAVE_FIRST_SKILL, "1000,2", "1", "1x102 1x103 1>101 1>101", "101-3000")]
    [InlineData(SPELL_EFFECT_RESET_SKILL_BEFORE_SKILL, "500,2,-1", "1", "1x102 1x103 1>101 1-6000 1>101", "101-3000")]
    [InlineData(SPELL_EFFECT_RESET_SKILL_BEFORE_SKILL_BY_ENEMY_BUFF_LEVEL, "51,2,2", "1", "1x102 1x103 1>101 101#51x2 1>101", "101-3000")]
    [InlineData(SPELL_EFFECT_SKILL_CHANGE, "1000", "1", "1>101/2 1>101", "101-1000")]
    public void Commands(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// A board is compared as a string of seven digits, so these rows need new units to arrive in
    /// the same order on each run. In the kill row, 102 starts with 500 health left, which lets a
    /// plain hit of 1,000 finish it, while 101 survives its hit.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_CHANGE_CREATEUNITS, "1000", "1", "", "0:board=3233332")]
    [InlineData(SPELL_EFFECT_UNITS_RENEWUNITS, "1000", "1", "1u", "0:board=2232332")]
    [InlineData(SPELL_EFFECT_DESTROY_TARGET_UNITS, "", "102", "101>1", "0:board=1232332")]
    [InlineData(SPELL_EFFECT_DESTROY_TARGET_UNITS, "", "101", "101>1", "0:board=2323321")]
    [InlineData(SPELL_EFFECT_UNITS_CLEAR_FIX_UNITS, "2", "101", "101>1", "0:board=3233211")]
    [InlineData(SPELL_EFFECT_UNITS_REORDER, "", "101", "101>1", "0:board=2332312")]
    [InlineData(SPELL_EFFECT_RECOVER_ACTIONTIMES_BY_CASTSKILL, "1,1000", "1", "1>101 1>101/2", "0:actions=4")]
    [InlineData(SPELL_EFFECT_KILL_RECOVER_ACTIONTIMES, "1000", "1", "102-9500 1>101 1>102", "0:actions=4")]
    [InlineData(SPELL_EFFECT_CHANGE_ENERGY_FIRST_ROUND, "3", "1", "", "0:energy=3")]
    [InlineData(SPELL_EFFECT_CHANGE_STUFF_POIINT, "7,-3,2,10", "1", "", "0:stuff=2")]
    [InlineData(SPELL_EFFECT_CHANGE_STUFF_POIINT, "7,-4,2,10", "1", "", "0:stuff=5")]
    public void The_team(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Fighter 101 normally waits 1, so a change of 2 gives `wait=3`. With "1,100" and three
    /// levels, the first hit does 1,300 and uses the buff up, and the second does a plain 1,000:
    /// 2,300 in total.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADDITION_SPECIAL_SKILL, "9,70", "1", "", "1:rate=1500 2:rate=1000")]
    [InlineData(SPELL_EFFECT_ADDITION_SPECIAL_DESKILL, "90,71;1:1,100", "1", "", "1@attack=1200")]
    [InlineData(SPELL_EFFECT_CHANGE_SKILL_AND_NEXT_FIX_MONSTER, "50,2,2,3", "101!", "101#50x2 round", "101:next=3")]
    [InlineData(SPELL_EFFECT_CHANGE_SKILL_FIX_MONSTER, "2", "101", "101>1", "101:next=2")]
    [InlineData(SPELL_EFFECT_SKILL_CD_CHANGE, "2", "101#", "", "101:wait=3")]
    [InlineData(SPELL_EFFECT_SKILL_CD_ADD_MONSTER, "2,2", "101", "1*", "101:wait=1 102:wait=2")]
    [InlineData(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_RESUMEBUFF, "1,100", "1#3", "1>101 1>101", "101-2300 1#90x0")]
    [InlineData(SPELL_EFFECT_AUTO_SKILL_IN_SPECIALROUND, "2,1,9", "1", "1x102 1x103 round round", "101-1000")]
    [InlineData(SPELL_EFFECT_CAST_SKILL, "1,2,1,-1,1000", "1", "1x102 1x103 round round", "101-2000")]
    public void Skills(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The hidden buff starts with a capacity of 1,000 and two attacks bring it to 998. The next
    /// two rows strip buff 90 and expect "1!0", which shows that the look ends with its buff.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_HIDDEN, "100", "1#", "1>101 1>101", "101-2100 1#90=998")]
    [InlineData(SPELL_EFFECT_MODEL_HIDE, "", "1#", "1#90x0", "1!0")]
    [InlineData(SPELL_EFFECT_DEACTIVE_MODEL_SCALE, "1500", "1#", "1#90x0", "1!0")]
    [InlineData(SPELL_EFFECT_CHANGE_SELF_MODEL, "", "1", "round", "1:shape=1")]
    [InlineData(SPELL_EFFECT_CHANGE_SELF_MODEL, "", "1", "round round", "1:shape=2")]
    public void Looks(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
