/*
 * Lets a battle effect be written in Lua by forwarding battle events to a script. The constructor
 * binds the script, looks up a function for the name of each overridden method and keeps those it
 * finds in a dictionary. Each override then hands its arguments to CallHook or GetHookResult,
 * which picks the function stored under the override's own name. CallHook is for events and
 * returns nothing, while GetHookResult brings back a value from the script or a default.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>An effect that is implemented by a script. The script accesses it as "self" and defines the hooks that it needs by name.</summary>
[Scripted]
public sealed class LuaBattleBaseEffect : BattleBaseEffect
{
    /// <summary>The names of all hooks that this class passes on to the script.</summary>
    static readonly string[] hooks = [.. typeof(LuaBattleBaseEffect).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        .Where(static method => method.IsVirtual).Select(static method => method.Name)];

    /// <summary>
    /// Null if binding yields no script. The dictionary below then stays empty, so no hook gets as
    /// far as using this field.
    /// </summary>
    readonly ScriptBinding? script;
    // The functions that the script had defined when it was loaded. Later definitions are ignored.
    readonly Dictionary<string, LuaFunction> functions = [];

    /// <summary>
    /// Field initializers run before the base constructor, so a hook raised from there finds an
    /// empty dictionary and does not reach the script.
    /// </summary>
    public LuaBattleBaseEffect(string luascript, int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
        : base(effectId, type, args, caster, target, carrier)
    {
        script = ScriptBinding.Bind(this, luascript);
        foreach (var hook in hooks)
        {
            // Only a non-null script can add an entry, which is why the helpers may use script!
            // after a successful lookup.
            if (script?.Function(hook) is { } function) functions[hook] = function;
        }
        // Init runs after the lookup, so hooks raised during Init already reach the script, but a
        // hook function that Init itself defines is not picked up.
        script?.Run("Init");
    }

    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>
    /// The compiler fills in hook with the name of the calling member, so on_round_in looks up
    /// "on_round_in". Call this directly from the override, since a helper method in between would
    /// pass its own name instead.
    /// </summary>
    void CallHook(object?[] arguments, [CallerMemberName] string hook = "")
    {
        if (functions.TryGetValue(hook, out var function)) script!.Call(function, arguments);
    }

    /// <summary>
    /// If the script lacks the function, the result is default: null for a list, 0 for an int. The
    /// base class's method is not consulted.
    /// </summary>
    T? GetHookResult<T>(object?[] arguments, [CallerMemberName] string hook = "") =>
        functions.TryGetValue(hook, out var function) ? script!.Ask<T>(function, arguments) : default;

    /// <summary>
    /// Arguments reach the script by position, in the order listed here. A new hook needs a public
    /// override, because the name list leaves out non-public methods.
    /// </summary>
    public override void on_big_round_in(bool ismaintarget) => CallHook([ismaintarget]);
    public override void on_big_round_out() => CallHook([]);
    public override void on_round_in() => CallHook([]);
    public override void on_round_out() => CallHook([]);
    public override void on_some_one_round_out(BattleBaseController controller) => CallHook([controller]);
    public override void on_round_update() => CallHook([]);
    public override void before_cacl_spellresult() => CallHook([]);
    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => CallHook([allSpellResults, skill]);
    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => CallHook([allSpellResults, skill]);
    public override void after_team_skill_use(bool ismaintarget) => CallHook([ismaintarget]);
    public override void apply_effected(bool isMainTarget) => CallHook([isMainTarget]);
    public override void apply_when_anyone_buff_effect(BattleBuff effectbuff) => CallHook([effectbuff]);
    public override void apply_effect_when_duration_add(bool isMainTarget) => CallHook([isMainTarget]);
    public override void apply_when_buff_duration_change() => CallHook([]);
    public override void apply_bespelled_effect(SpellFrameResult result) => CallHook([result]);
    public override void apply_damage_effect(SpellFrameResult result) => CallHook([result]);
    public override void suffer_damage_effect(SpellFrameResult result) => CallHook([result]);
    public override void after_use_spellresult_target_deacive(SpellFrameResult result) => CallHook([result]);
    public override void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result) => CallHook([result]);
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype) => CallHook([deadcontroller, caster, changetype]);
    public override void on_self_dead() => CallHook([]);
    public override void on_team_member_joined() => CallHook([]);
    public override void apply_on_be_cure(BattleBaseController becurecontroller, BaseCaster? caster, long becureHp) => CallHook([becurecontroller, caster, becureHp]);
    public override void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp) => CallHook([becurecontroller, caster, changeHp]);
    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => CallHook([allSpellResults, skill]);
    public override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill) => CallHook([result, skill]);
    public override void on_start_battle() => CallHook([]);
    public override void on_restart_battle() => CallHook([]);
    public override void on_one_wave_end() => CallHook([]);
    public override void on_goto_next_wave() => CallHook([]);
    public override void apply_on_battle_end() => CallHook([]);
    public override void onUpdate() => CallHook([]);
    public override void apply_on_buff_level_change(BattleBuff buff, int changelevel) => CallHook([buff, changelevel]);
    public override void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser) => CallHook([is_timeout, disperser]);

    public override void off_passtive_attrs()
    {
        // Runs whether or not the script defines this hook, and before it, so the script acts on
        // the state that the base class leaves behind.
        base.off_passtive_attrs();
        CallHook([]);
    }

    public override List<Attr>? on_passtive_attrs() => GetHookResult<List<Attr>>([]);
    /// <summary>
    /// The extra brackets pass the array as a single argument. For args of [5, 7], the script gets
    /// one array of two elements, not two numbers.
    /// </summary>
    public override int get_value(object?[] args) => GetHookResult<int>([args]);
    public override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => GetHookResult<int>([damageadjusttype, result, battlerandomcale]);
    public override int get_team_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) => GetHookResult<int>([damageadjusttype, result, battlerandomcale]);
}

public static partial class LuaUtils
{
    /// <summary>
    /// When this returns, the script's Init has already run.
    /// </summary>
    public static LuaBattleBaseEffect CreateBattleEffect(string luascript, int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier) =>
        new(luascript, effectId, type, args, caster, target, carrier);
}
