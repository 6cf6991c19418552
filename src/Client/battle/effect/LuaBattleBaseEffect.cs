using System.Runtime.CompilerServices;

namespace Client;

/// <summary>An effect that is implemented by a script. The script accesses it as "self" and defines the hooks that it needs by name.</summary>
public sealed class LuaBattleBaseEffect : BattleBaseEffect
{
    static readonly string[] hooks = [.. Enum.GetNames<EffectHook>(), nameof(on_passtive_attrs), nameof(off_passtive_attrs), nameof(get_value)];

    readonly ScriptBinding? script;
    // The functions that the script had defined when it was loaded. Later definitions are ignored.
    readonly Dictionary<string, LuaFunction> functions = [];

    public LuaBattleBaseEffect(string luascript, int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
        : base(effectId, type, args, caster, target, carrier)
    {
        script = ScriptBinding.Bind(this, luascript);
        foreach (var hook in hooks)
        {
            if (script?.Function(hook) is { } function) functions[hook] = function;
        }
        script?.Run("Init");
    }

    public LuaTable? m_scriptEnv => script?.Environment;

    void Tell(object?[] arguments, [CallerMemberName] string hook = "")
    {
        if (functions.TryGetValue(hook, out var function)) script!.Call(function, arguments);
    }

    T? Ask<T>(object?[] arguments, [CallerMemberName] string hook = "") => functions.TryGetValue(hook, out var function) ? script!.Ask<T>(function, arguments) : default;

    public override void on_big_round_in(bool ismaintarget) => Tell([ismaintarget]);
    public override void on_big_round_out() => Tell([]);
    public override void on_round_in() => Tell([]);
    public override void on_round_out() => Tell([]);
    public override void on_some_one_round_out(BattleBaseController controller) => Tell([controller]);
    public override void on_round_update() => Tell([]);
    public override void before_cacl_spellresult() => Tell([]);
    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => Tell([allSpellResults, skill]);
    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => Tell([allSpellResults, skill]);
    public override void after_team_skill_use(bool ismaintarget) => Tell([ismaintarget]);
    public override void apply_effected(bool isMainTarget) => Tell([isMainTarget]);
    public override void apply_when_anyone_buff_effect(BattleBuff effectbuff) => Tell([effectbuff]);
    public override void apply_effect_when_duration_add(bool isMainTarget) => Tell([isMainTarget]);
    public override void apply_when_buff_duration_change() => Tell([]);
    public override void apply_bespelled_effect(SpellFrameResult result) => Tell([result]);
    public override void apply_damage_effect(SpellFrameResult result) => Tell([result]);
    public override void suffer_damage_effect(SpellFrameResult result) => Tell([result]);
    public override void after_use_spellresult_target_deacive(SpellFrameResult result) => Tell([result]);
    public override void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result) => Tell([result]);
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype) => Tell([deadcontroller, caster, changetype]);
    public override void on_self_dead() => Tell([]);
    public override void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp) => Tell([becurecontroller, caster, becureHp]);
    public override void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp) => Tell([becurecontroller, caster, changeHp]);
    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => Tell([allSpellResults, skill]);
    public override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill) => Tell([result, skill]);
    public override void on_start_battle() => Tell([]);
    public override void on_restart_battle() => Tell([]);
    public override void on_one_wave_end() => Tell([]);
    public override void on_goto_next_wave() => Tell([]);
    public override void apply_on_battle_end() => Tell([]);
    public override void onUpdate() => Tell([]);
    public override void apply_on_buff_level_change(BattleBuff buff, int changelevel) => Tell([buff, changelevel]);
    public override void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser) => Tell([is_timeout, disperser]);

    public override void off_passtive_attrs()
    {
        base.off_passtive_attrs();
        Tell([]);
    }

    public override List<Attr>? on_passtive_attrs() => Ask<List<Attr>>([]);
    public override int get_value(object?[] args) => Ask<int>([args]);
    public override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => Ask<int>([damageadjusttype, result, battlerandomcale]);
    public override int get_team_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => Ask<int>([damageadjusttype, result, battlerandomcale]);
}

public static partial class LuaUtils
{
    public static LuaBattleBaseEffect CreateBattleEffect(string luascript, int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier) =>
        new(luascript, effectId, type, args, caster, target, carrier);
}
