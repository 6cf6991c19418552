using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the rows of all hero skills from hero_skills.json. The IDs of the skills for one, two and three beads are the hero's ID × 100 + 1, 2 and
/// 3. The talent's ID ends in 10. The IDs of the three specialities end in 20, 30 and 40, plus the speciality's level.
/// </summary>
[NotForScripts]
public sealed class HeroSkillRows : IRowGenerator
{
    const int Levels = 5, TalentOffset = 10, FirstSpeciality = 20;

    /// <summary>Automatic targeting prefers enemies who are not hidden.</summary>
    const int VisibleEnemiesRuleId = 7;

    const int MaxBeadCost = 3;
    /// <summary>Additional beads make a skill stronger. Two of them can come from a group of joined beads, and one from an effect.</summary>
    const int MaxExtraBeads = 3;

    /// <summary>The increase for each additional bead, in thousandths of the owner's health.</summary>
    const int ShieldPerBead = 50;

    /// <summary>The damage of skills for one, two and three beads, in thousandths of the attack value.</summary>
    static readonly int[] rates = [1000, 1600, 2400];

    /// <summary>The strength of the camera shake for one, two and three beads, in thousandths of a tile.</summary>
    static readonly int[] shakes = [70, 120, 200];

    /// <summary>
    /// The camera movements for skills that cost three beads. The camera shows the caster, one fighter or a whole team. The movements whose names
    /// begin with "Then" are played after the movement Caster.
    /// </summary>
    const int Caster = 1, OneEnemy = 3, AllEnemies = 5, ThenOneEnemy = 6, ThenAllEnemies = 7, Friend = 8, Friends = 9;

    /// <summary>A value of the columns shake_type and pause_type. The camera shakes, or slow motion starts, unless the attack misses.</summary>
    const int AllExceptMisses = 3;
    /// <summary>A value of the column vitro_type.</summary>
    const int OneProjectilePerTarget = 2;

    /// <summary>The distance from the target at which a fighter stops, in thousandths of a tile. Bosses stop further away.</summary>
    internal const int StopDistance = 1600, BossStopDistance = 2600;
    /// <summary>
    /// The distance from the centre of the enemy team at which a fighter stops before an attack on several targets, in thousandths of a tile.
    /// </summary>
    internal const int TeamStopDistance = 3500;

    const int ShakeTime = 165, ShakeInterval = 66, FlightFrames = 6, LobFrames = 9;

    /// <summary>The duration of skills for one, two and three beads.</summary>
    static readonly int[] durationFrames = [26, 30, 38];

    static readonly Dictionary<string, Aim> aims = new()
    {
        ["one"] = new([2], 5, 1, DamagePerMille: 1000, IsChosenByPlayer: true),
        ["two"] = new([2], 5, 2, DamagePerMille: 700, IsChosenByPlayer: true),
        ["front"] = new([2], 11, 2, DamagePerMille: 700),
        ["back"] = new([2], 12, 1, DamagePerMille: 1000),
        ["strongest"] = new([2], 8, 1, DamagePerMille: 1000),
        ["random"] = new([2], 1, 1, DamagePerMille: 1000, IsRandomPerHit: true),
        ["all"] = new([2], 5, 0, DamagePerMille: 450),
        ["self"] = new([4], 5, 1, DamagePerMille: 1000),
        ["ally"] = new([5], 5, 1, DamagePerMille: 1000),
        ["hurt"] = new([1], 13, 1, DamagePerMille: 1000),
        ["hurt2"] = new([1], 13, 2, DamagePerMille: 700),
        ["team"] = new([1], 5, 0, DamagePerMille: 450),
    };

    /// <summary>The attributes that each speciality raises, and the increase per level.</summary>
    static readonly Dictionary<string, (int[] Attributes, int Step, string Icon)> specialities = new()
    {
        ["strong"] = ([101], 20, "icon_ArmFlex_tomato"),
        ["thick"] = ([102], 30, "icon_ShieldHalfFull_sky"),
        ["hardy"] = ([103], 25, "icon_HeartPlus_leaf"),
        ["sharp"] = ([4], 20, "icon_Bullseye_sky"),
        ["light"] = ([5], 15, "icon_Feather_leaf"),
        ["keen"] = ([6], 15, "icon_FlashAlert_ember"),
        ["calm"] = ([7], 20, "icon_Leaf_petrol"),
        ["heavy"] = ([17], 40, "icon_Gavel_plum"),
        ["warm"] = ([11], 30, "icon_Candle_ember"),
        ["fast"] = ([4, 5], 10, "icon_Speedometer_petrol"),
        ["quick"] = ([9], 15, "icon_SwordCross_tomato"),
    };

    /// <summary>The targets of a skill.</summary>
    /// <param name="Rules">IDs in active_skill_choose_proto.</param>
    /// <param name="Priority">The target_priority of active_skill_proto.</param>
    /// <param name="Count">The number of targets. 0 for all.</param>
    /// <param name="DamagePerMille">The share of the damage for each target, per thousand.</param>
    readonly record struct Aim(int[] Rules, int Priority, int Count, int DamagePerMille, bool IsChosenByPlayer = false, bool IsRandomPerHit = false)
    {
        public bool IsAtEnemies => Rules[0] == SkillDefine.SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_ENEMY;
    }

    public string File => "hero_skills.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var hero in file.EnumerateObject())
        {
            var first = int.Parse(hero.Name, CultureInfo.InvariantCulture) * 100;
            var element = hero.Value.GetProperty("element").GetString()!;
            var tone = IconSuffix(element);
            var look = new SkillLook(element, hero.Value.Text("far"));
            AddBreakThroughHits(rows, hero.Name, element);
            foreach (var (beads, skill) in hero.Value.GetProperty("skills").EnumerateArray().Index()) AddSkill(rows, first + beads + 1, beads, skill, look, takesMore: beads == MaxBeadCost - 1);
            AddTalent(rows, first + TalentOffset, hero.Value.GetProperty("talent"), tone);
            string[] special = [.. hero.Value.GetProperty("special").EnumerateArray().Select(static kind => kind.GetString()!)];
            foreach (var (index, kind) in special.Index()) AddSpeciality(rows, first + FirstSpeciality + 10 * index, kind, Levels, SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE);
            TrustRows.Add(rows, first / 100, special);
        }
    }

    /// <summary>
    /// Adds the hero's two hits in a breakthrough, which is an attack by the whole team. The first hit is quick, and the second one is strong.
    /// Neither of them flashes, since the heroes strike in quick succession on a dark stage.
    /// </summary>
    static void AddBreakThroughHits(GeneratedRows rows, string hero, string element)
    {
        var first = int.Parse(hero, CultureInfo.InvariantCulture) * 10;
        foreach (var (blow, kind) in new[] { "upper", "volley" }.Index())
        {
            rows.Add("hit_show_proto", first + blow, new { hit_fx = $"{EffectRows.IdOf(kind, element)}", hit_sound = FigureSoundDefine.Hit, shake_type = 1, shake_duration = ShakeTime,
                shake_interval = ShakeInterval, shake_range = shakes[1 + blow] });
        }
        rows.Add("jointskill_show_proto", hero, new { joint_total_frame = 18, joint_frame_list = new[] { 3, 9 }, hit_show_Ids = new[] { first, first + 1 } });
    }

    /// <summary>The projectile flies from the caster's hand to the middle of the target. Lobbed projectiles rise on the way.</summary>
    static object ProjectileRow(int effect_id, int path) => new
    {
        show_type = 1, effect_id, relative_type = VitroDefine.VITRO_POSTYPE_RELATIVE_CASTER, relative_pos = VitroDefine.VITRO_POS_MODELSELF,
        appear_offset = new[] { 0, 0.9, 0.6 }, vitro_type = path, target_dir = VitroDefine.TARGET_DIR_NORMAL, target_type = VitroDefine.TARGET_TYPE_SPINE, target_offset = new[] { 0, 0, 0 },
        vitro_params = new[] { 50, 0 },
    };

    internal static void AddSkill(GeneratedRows rows, int id, int beads, JsonElement skill, SkillLook look, int reach = StopDistance, bool takesMore = false)
    {
        var aim = aims[skill.Text("at", "one")];
        var isCure = skill.Number("cure", 0) != 0;
        var isPlain = aim.IsAtEnemies || isCure;
        var times = skill.Number("times", 1);
        // If each hit chooses its own target, the damage is calculated separately for each hit. The skill's damage is then divided by the number of
        // hits. Otherwise, the damage is calculated once for all hits together.
        var rate = skill.Number("rate", isPlain ? rates[beads] * aim.DamagePerMille / 1000 / (aim.IsRandomPerHit ? times : 1) : 0);
        var buff = skill.Number("buff", 0);
        int[] frames = [.. Enumerable.Range(0, times).Select(blow => 12 + 5 * blow)];
        rows.Add("skill_proto", id, new
        {
            name = $"SKILL_{id}_NAME", desc = $"SKILL_{id}_DES", addition_desc = isCure ? "SKILL_CURE_ADDITION" : "", type = 1,
            icon = Icon(aim, isCure, buff, times, beads) + IconSuffix(look.Element),
        });
        rows.Add("active_skill_proto", id, new
        {
            type = isCure ? SkillDefine.SKILL_TYPE_CURESKILL : rate > 0 ? SkillDefine.SKILL_TYPE_SKILL : SkillDefine.SKILL_TYPE_BUFFSKILL,
            effect_type = aim.IsAtEnemies ? SkillDefine.SKILL_EFFECT_TYPE_DEBUFF : SkillDefine.SKILL_EFFECT_TYPE_BUFF,
            need_assign = aim.IsChosenByPlayer ? 1 : 0,
            cost_magic = beads + 1,
            skillindex = beads + 1,
            choose_type = aim.IsRandomPerHit ? SkillDefine.SKILL_EFFECT_CHOOSE_TYPE_RANDOM : SkillDefine.SKILL_EFFECT_CHOOSE_TYPE_NORMAL,
            target_type = aim.Rules,
            target_choose_priority = aim.IsAtEnemies && aim.Count > 0 ? [VisibleEnemiesRuleId] : Array.Empty<int>(),
            target_priority = aim.Priority,
            target_effect_num = aim.Count,
            damage_rate = rate,
            skilleffects = AddEffects(rows, id, skill),
            skilladdlists = takesMore ? AddExtraBeadRows(rows, id, rate, buff) : [],
            bufftype = 1,
            buffid = buff,
            bufflevel = buff == 0 ? 0 : 1,
            buff_rate = buff == 0 ? 0 : skill.Number("chance", 1000),
            buff_effect_frame = frames[^1..],
            needmove = aim.IsAtEnemies && !look.IsRanged ? SkillDefine.SKILL_MOVE_TYPE_MOVE : 0,
            movefx = look.ApproachEffect(beads),
            moverangle = aim.Count == 1 ? reach : TeamStopDistance,
            full_frame = durationFrames[beads] + 5 * (times - 1),
            cast_cameras = beads < 2 ? [] : CamerasOf(aim, look.IsRanged),
            frame_list = frames,
            frameid_list = Enumerable.Range(1, times),
            sing_fx = look.Before(beads, buff),
            sing_fx_scale = look.IsBoss ? 1 : 0,
            sing_sound = "0",
        });
        // Chooses the visual effects, which have their own sounds.
        var isBlow = aim.IsAtEnemies && rate > 0;
        var (hit_fx, frame_fx) = (look.Hit(beads, isCure, isBlow), look.Swing(isBlow, aim.Count != 1, buff));
        if (hit_fx != 0 && skill.Text("look") is { Length: > 0 } effect)
        {
            rows.Add("effect_display_proto", id, look.CombinedEffectRow(beads, isCure, effect));
            hit_fx = id;
        }
        if (skill.Text("self") is { Length: > 0 } self) frame_fx = [.. frame_fx, look.CasterEffect(self)];
        var isThrown = isBlow && look.IsRanged;
        if (isThrown)
            rows.Add("vitro_display_proto", id, ProjectileRow(look.MissileEffect, beads == 2 ? VitroDefine.VITRO_TYPE_PAO : VitroDefine.VITRO_TYPE_FLYVITRO));
        foreach (var frame in Enumerable.Range(1, times))
        {
            rows.Add("active_skill_frame_proto", $"{id}_{frame}", new
            {
                damage_type = 2, damage_percent = 100, frame_fx, cast_sound = "0", hit_fx = $"{(times > 1 && isBlow && hit_fx != id ? look.EffectOfHit(frame, times, beads) : hit_fx)}",
                hit_sound = isBlow ? FigureSoundDefine.Hit : "0",
                shake_type = isBlow ? AllExceptMisses : 0, shake_duration = ShakeTime, shake_interval = ShakeInterval, shake_range = shakes[beads], special_shake_range = shakes[beads],
                pause_type = isBlow && beads == 2 && frame == times ? AllExceptMisses : 0, pause_time = 1,
                vitro_type = isThrown ? OneProjectilePerTarget : 0, vitro_id = isThrown ? id : 0, vitro_time = beads == 2 ? LobFrames : FlightFrames,
            });
        }
    }

    /// <summary>
    /// Adds the rows that apply when a skill is cast with more than three beads. Each additional bead adds a quarter to the skill's damage or
    /// healing. If the skill neither damages nor heals, each additional bead makes the skill's buff last one round longer.
    /// </summary>
    static int[] AddExtraBeadRows(GeneratedRows rows, int skill, int rate, int buff) => [.. Enumerable.Range(1, MaxExtraBeads).Select(more =>
    {
        rows.Add("skilladd_proto", skill * 10 + more, new
        {
            skillid = skill, damagerate_add = more * rate / 4, buffdurationtime_add = rate == 0 ? more : 0,
            effect_add1 = buff == SharedBuffs.Shield ? new[] { 0, 0, more * ShieldPerBead } : [],
        });
        return skill * 10 + more;
    })];

    /// <summary>
    /// Returns the camera movements of a skill. If the caster attacks from a distance, the camera first shows the caster and then the target, since
    /// the view is too small for both.
    /// </summary>
    static int[] CamerasOf(Aim aim, bool isFar)
    {
        var isForAll = aim.Count == 0 || aim.IsRandomPerHit;
        if (!aim.IsAtEnemies) return [isForAll ? Friends : Friend];
        return isFar ? [Caster, isForAll ? ThenAllEnemies : ThenOneEnemy] : [isForAll ? AllEnemies : OneEnemy];
    }

    static int[] AddEffects(GeneratedRows rows, int skill, JsonElement source)
    {
        if (!source.TryGetProperty("fx", out var effects)) return [];
        return [.. effects.EnumerateArray().Index().Select(effect => AddEffect(rows, skill * 10 + effect.Index + 1, effect.Item))];
    }

    /// <param name="effect">A type of effect and its values, or an array of up to four such pairs.</param>
    static int AddEffect(GeneratedRows rows, int id, JsonElement effect)
    {
        JsonElement[] parts = effect[0].ValueKind == JsonValueKind.Array ? [.. effect.EnumerateArray()] : [effect];
        Dictionary<string, object> row = [];
        foreach (var (index, part) in parts.Index())
        {
            int[] numbers = [.. part.EnumerateArray().Select(number => number.GetInt32())];
            (row[$"type_{index + 1}"], row[$"args_{index + 1}"]) = (numbers[0], numbers[1..]);
        }
        rows.Add("effect_proto", id, row);
        return id;
    }

    internal static void AddTalent(GeneratedRows rows, int id, JsonElement talent, string tone)
    {
        var icon = talent.TryGetProperty("icon", out var value) ? value.GetString() : "StarCircle";
        rows.Add("skill_proto", id, new { name = $"SKILL_{id}_NAME", desc = $"SKILL_{id}_DES", type = 2, icon = $"icon_{icon}{tone}" });
        rows.Add("passive_skill_proto", id, new
        {
            type = 1,
            effecttype = talent.TryGetProperty("for", out _) ? SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_AURA : SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE,
            effectid = AddEffect(rows, id * 10 + 1, talent.GetProperty("fx")),
        });
    }

    /// <summary>Adds one row for the speciality itself (level 0), and one for each of its levels. Row 0 has the same values as level 1.</summary>
    internal static void AddSpeciality(GeneratedRows rows, int first, string kind, int levels, int passiveKind)
    {
        var (attributes, step, icon) = specialities[kind];
        for (var level = 0; level <= levels; level++)
        {
            var id = first + level;
            rows.Add("skill_proto", id, new { name = $"SPECIALITY_{kind}_NAME", desc = $"SPECIALITY_{kind}_DES", type = 2, icon });
            rows.Add("effect_proto", id * 10 + 1, new { type_1 = 1, args_1 = attributes.SelectMany(attribute => new[] { attribute, step * Math.Max(1, level) }).ToArray() });
            rows.Add("passive_skill_proto", id, new { type = 1, effecttype = passiveKind, effectid = id * 10 + 1 });
            if (level > 0) rows.Add("skill_upgrade_proto", $"{first}_{level}", new { targetskillid = id });
        }
    }

    static string Icon(Aim aim, bool isCure, int buff, int times, int beads) => (isCure, buff, aim.Count) switch
    {
        (true, _, 0) => "icon_MedicalBag",
        (true, _, _) => "icon_HeartPlus",
        (_, SharedBuffs.Stunned or SharedBuffs.Dazed or SharedBuffs.MonsterStunned, _) => "icon_Gavel",
        (_, SharedBuffs.Burning, _) => "icon_Fire",
        (_, SharedBuffs.Shield or SharedBuffs.Guarded, _) => "icon_ShieldStar",
        (_, SharedBuffs.Taunted, _) => "icon_EmoticonAngry",
        (_, > 0, _) => "icon_AutoFix",
        (_, _, 0) => "icon_WeatherLightning",
        _ => times > 1 ? "icon_SwordCross" : beads == 2 ? "icon_StarCircle" : "icon_Sword",
    };

    /// <summary>The suffix is the colour of the skill's element.</summary>
    static string IconSuffix(string element) => element switch
    {
        "fire" or "light" => "_ember",
        "frost" => "_sky",
        "storm" or "gloom" => "_plum",
        "leaf" => "_leaf",
        "tech" => "_petrol",
        "ash" => "_slate",
        _ => throw new InvalidDataException($"there is no element \"{element}\""),
    };
}
