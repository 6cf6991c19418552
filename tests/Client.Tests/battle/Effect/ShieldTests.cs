/*
 * Checks shields and the effects that ignore, use up or profit from them, by passing each row to
 * Try. In the first row, hits of 300 and 1,000 meet a shield of 1,000: 300 gets through, and the
 * shield's buff 90 is gone.
 */
using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

public class ShieldTests : BattleEffectCases
{
    [Theory]
    [InlineData(SPELL_EFFECT_SHIELD, "1,2,0,1000", "101#", "1@attack=300 1>101 1@attack=1000 1>101", "101-300 101#90x0")]
    [InlineData(SPELL_EFFECT_SHIELD, "1,1,300,500", "101#", "", "101#90=4000")]
    [InlineData(SPELL_EFFECT_SHIELD, "1,1,300,50", "101#", "", "101#90=1000")]
    [InlineData(SPELL_EFFECT_SHIELD_IGNORE, "", "1", "101#55 1>101 2>101", "101-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_WITH_SHIELD, "3,500", "1", "1>101 1#55 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_FIXDAMAGE_BY_SELFSHIELD, "300", "1", "1#55 1>101", "101-1300")]
    [InlineData(SPELL_EFFECT_ADDBUFF_BY_CLEAN_SELFSHIELD, "52", "1", "101#55 102#55 1@attack=300 1*", "1#52=1400 101#55x0")]
    public void Shield_absorbs_damage(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
