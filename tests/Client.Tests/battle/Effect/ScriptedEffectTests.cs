namespace Client.Tests.Battle;

/// <summary>Tests of effects that have no class of their own. Scripts define what they do.</summary>
public class ScriptedEffectTests : BattleEffectCases
{
    const int ScriptedEffect = 2;

    [Theory]
    [InlineData("function get_damage_adjust_value(kind) return kind == 3 and self.p_values[0] or 0 end", "1>101", "101-1500")]
    [InlineData("local casts = 0; function after_skill_use_deactive(results, skill) casts = casts + #results; self.p_creature:ChangeHp(-100 * casts, true) end", "1* 1>101", "1-700")]
    [InlineData("function on_passtive_attrs() return { Attr(1, self.p_values[0]) } end", "", "1@attack=1500")]
    [InlineData("function Init() function get_damage_adjust_value() return 500 end end", "1>101", "101-1000")] // The function is only defined when Init runs. It has no effect, since the script's functions are read before that.
    [InlineData("", "1>101", "101-1000")]
    public void Script_defines_the_hooks_that_it_needs(string script, string play, string expected)
    {
        Assets.AddScript("probe", script);
        Entry.StartScripts("function createEffect(id, kind, args, caster, target, carrier) return LuaUtils.CreateBattleEffect('probe', id, kind, args, caster, target, carrier) end");
        Try(ScriptedEffect, "500", "1", play, expected);
    }
}
