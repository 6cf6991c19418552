/*
 * Turns one JSON description of the town into rows for buildings, their levels, models, limits and
 * prices, for obstacles and for each land tile. Make handles the buildings first: AddType writes
 * the main row and, through AddModels, the models; AddLevels and AddLimits add the rest. Obstacles
 * come after that, because AddObstacles avoids the tiles that the land and the buildings have put
 * into the shared set of taken tiles. Rows refer to models by number only, so AddType, AddModels
 * and AddLevels all compute these IDs with ModelOf.
 */
using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows for all buildings and for the town's land from town.json.</summary>
[NotForScripts]
public sealed class TownRows : IRowGenerator
{
    const int ObstacleKind = 6, ResourceBuildingKind = 8, FruitTreeKind = 10;
    const int MainBaseType = 101;
    const int PowerResource = 9;
    /// <summary>
    /// SiteLook and BrokenLook are the last digit of a model ID. They lie outside 1 to 3, the
    /// digits of the normal appearances.
    /// </summary>
    const int FirstModel = 300_000, SiteLook = 0, BrokenLook = 9;
    const string NoSound = "0", BrokenKit = "broken";

    /// <summary>The possible pauses between a building's random effects, in milliseconds.</summary>
    static readonly int[] effectPauses = [4000, 6500, 9000, 12_000];

    /// <summary>The levels at which a building gets a new model.</summary>
    static readonly int[] modelLevels = [1, 6, 11];

    public string File => "town.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var land = file.GetProperty("land");
        var from = Pair(land, "from");
        var to = Pair(land, "to");
        var middle = Pair(land, "middle");
        // Tiles on which AddObstacles must not start an obstacle. The set has to be complete
        // before that call, and grows further during it.
        var taken = new HashSet<(int, int)>();
        var square = Around(land.GetProperty("square")).ToHashSet();
        taken.UnionWith(square);
        // Free points only keep obstacles away. Unlike the tiles of the square, they stay valid in
        // the grid rows below.
        foreach (var point in land.GetProperty("free").EnumerateArray()) taken.UnionWith(Around(point));
        var shown = new Dictionary<int, int>();
        foreach (var (order, building) in file.GetProperty("buildings").EnumerateObject().Index())
        {
            var type = int.Parse(building.Name, CultureInfo.InvariantCulture);
            var (size, at) = (Pair(building.Value, "size"), building.Value.GetProperty("at"));
            var start = (X: Start(middle.X, at[0], size.X), Y: Start(middle.Y, at[1], size.Y));
            // Marks the positions of the town's first buildings and the tiles next to them as taken, so that no obstacles are placed there.
            for (var x = start.X - 1; x <= start.X + size.X; x++)
            {
                for (var y = start.Y - 1; y <= start.Y + size.Y; y++) taken.Add((x, y));
            }
            // A building without "more" uses its own first position as bornpos too.
            var next = building.Value.TryGetProperty("more", out var more) ? (X: Start(middle.X, more[0], size.X), Y: Start(middle.Y, more[1], size.Y)) : start;
            // Positions are packed into one number, x * 1000 + y, so (42, 57) becomes 42057. This
            // needs y to stay between 0 and 999. The grid and obstacle rows use the same packing.
            AddType(rows, type, building.Value, size, start.X * 1000 + start.Y, next.X * 1000 + next.Y, order);
            AddLevels(rows, type, building.Value);
            AddLimits(rows, type, building.Value, shown);
        }
        AddObstacles(rows, file.GetProperty("obstacles"), from, to, taken);
        // Both ends are included, so the grid has a row for the tiles at "to" as well.
        for (var x = from.X; x <= to.X; x++)
        {
            for (var y = from.Y; y <= to.Y; y++)
                rows.Add("topographic_grid_proto", x * 1000 + y, new { valid = square.Contains((x, y)) ? 0 : 1, own_area = 1, own_area_height = 1, init_floor = 0 });
        }

        IEnumerable<(int X, int Y)> Around(JsonElement point)
        {
            const int width = 3;
            var corner = (X: Start(middle.X, point[0], width), Y: Start(middle.Y, point[1], width));
            return Enumerable.Range(0, width * width).Select(tile => (corner.X + tile % width, corner.Y + tile / width));
        }
    }

    /// <summary>
    /// Converts a centre, given relative to the middle of the land, into the first tile of an area.
    /// With middle 50, offset 4 and size 2 the result is 53. MathF.Round takes halves to the even
    /// number, so 48.5 becomes 48 but 49.5 becomes 50.
    /// </summary>
    static int Start(int middle, JsonElement at, int size) => (int)MathF.Round(middle + at.GetSingle() - size / 2f);

    static void AddType(GeneratedRows rows, int type, JsonElement building, (int X, int Y) size, int first, int bornpos, int order)
    {
        // Entries without a kind count as obstacles, which are neither open nor shown in the row
        // below.
        var (kind, kit) = (building.Number("kind", ObstacleKind), building.GetProperty("kit").GetString()!);
        int[] start = building.TryGetProperty("start", out var levels) ? [.. levels.EnumerateArray().Select(level => level.GetInt32())] : [];
        rows.Add("building_proto", type, new
        {
            own_type = kind,
            namekey = $"BUILDING_{type}_NAME",
            usekey = $"BUILDING_{type}_USE",
            size = new[] { size.X, size.Y },
            broken_modelId = kind == ResourceBuildingKind ? ModelOf(type, BrokenLook) : 0,
            initlevel = start,
            order,
            bornpos,
            init_pos = first,
            isopen = kind == ObstacleKind ? 0 : 1,
            isshow = kind == ObstacleKind ? 0 : 1,
            can_ratation = kind is ObstacleKind or FruitTreeKind || type == MainBaseType ? 0 : 1,
            can_batch_build = building.TryGetProperty("batch", out _) ? 1 : 0,
            ownarea = new[] { 1, 2 },
            bg_icon = "meadow",
            click_sound = building.TryGetProperty("sound", out var sound) ? $"{sound}.mp3" : NoSound,
            random_effects = building.TryGetProperty("now", out var now) ? new[] { now.GetInt32() } : [],
            random_effects_time = effectPauses,
        });
        // A ruin named in the file wins. Otherwise a building whose first start level is 0 gets
        // the broken model, and the rest get null, which AddModels turns into a construction site.
        var ruin = building.TryGetProperty("ruin", out var value) ? value.GetString() : start is [0, ..] ? BrokenKit : null;
        // "model" replaces the kit for the 3D model only; AddLevels still takes the icon from
        // "kit".
        AddModels(rows, type, kind, building.TryGetProperty("model", out var model) ? model.GetString()! : kit, size, ruin);
    }

    /// <summary>
    /// Adds the models of a building: one for level 0, which is a construction site or a ruin, and one for each appearance that the building has at
    /// higher levels. Resource buildings also have a model for when they are broken. Obstacles only have a single model.
    /// </summary>
    /// <param name="ruin">The model of the ruin. Null if the building does not start as one.</param>
    static void AddModels(GeneratedRows rows, int type, int kind, string kit, (int X, int Y) size, string? ruin)
    {
        const float siteSize = 2.6f;
        if (kind == ObstacleKind)
        {
            AddModel(rows, ModelOf(type, SiteLook), "wild/" + kit, 1, size);
            return;
        }
        // Sites and broken models are scaled to the shorter side of the building, so a 3 x 2
        // building gets 2 / 2.6, about 0.77.
        var fit = Math.Min(size.X, size.Y) / siteSize;
        // A ruin with a model of its own gets the scale of the highest appearance, 1.08, instead
        // of one fitted to the area.
        AddModel(rows, ModelOf(type, SiteLook), "town/" + (ruin ?? "site"), ruin is null or BrokenKit ? fit : ScaleOf(modelLevels.Length), size);
        if (kind == ResourceBuildingKind) AddModel(rows, ModelOf(type, BrokenLook), "town/" + BrokenKit, fit, size);
        // The appearances share one prefab and differ only in scale: 0.92, 1.00 and 1.08.
        for (var variant = 1; variant <= modelLevels.Length; variant++) AddModel(rows, ModelOf(type, variant), "town/" + kit, ScaleOf(variant), size);
        if (kind == FruitTreeKind) rows.Add("fruit_tree_proto", type, new { time = 28_800, ripe_modelId = ModelOf(type, modelLevels.Length) });
    }

    static float ScaleOf(int variant) => 0.84f + 0.08f * variant;

    static void AddModel(GeneratedRows rows, int id, string prefab, float scale, (int X, int Y) size)
    {
        rows.Add("model_single_config", id, new { type = 4, prefab });
        rows.Add("model_config", id, new { main_modelId = id, width = size.X * 1000, height = 2000, depth = size.Y * 1000, scale });
    }

    /// <summary>
    /// Type 101 with variant 2 gives 301012. A variant must be a single digit, or the ID would run
    /// into those of the next type.
    /// </summary>
    static int ModelOf(int type, int variant) => FirstModel + type * 10 + variant;

    static void AddLevels(GeneratedRows rows, int type, JsonElement building)
    {
        // Without "levels", an entry with a kind gets levels 0 and 1, and one without a kind, such
        // as a plain obstacle, gets only level 0.
        var last = building.Number("levels", building.TryGetProperty("kind", out _) ? 1 : 0);
        for (var level = 0; level <= last; level++)
        {
            // Picks the last model level that has been reached: levels 1 to 5 give variant 1, 6 to
            // 10 give 2, and 11 upwards give 3. A building whose last level is 1 skips this below
            // and shows the largest model at once.
            var variant = level == 0 ? SiteLook : Array.FindLastIndex(modelLevels, first => first <= level) + 1;
            rows.Add("building_level_proto", $"{type}_{level}", new
            {
                resId = ModelOf(type, last == 1 && level > 0 ? modelLevels.Length : variant),
                res_icon = building.GetProperty("kit").GetString(),
                cost_res = level == 0 ? [] : Cost(building, level),
                // Buildings whose construction is paid for with materials are finished immediately.
                cost_time = level == 0 || (level == 1 && CostsMaterials(building, level)) ? 0 : (int)(10 * Math.Pow(level, 3.6)),
                need_level = type == MainBaseType ? Math.Max(0, level - 1) : Math.Min(level, 15),
                rim = 0,
                effects = Effects(building, level),
                func_effectId = level == 0 ? 0 : building.Number("work", 0),
            });
        }
    }

    /// <summary>
    /// Materials grow linearly with the level and Power with its square: at level 3, a price of 50
    /// becomes 150, and the default of 60 Power becomes 540. AddLevels does not call this for level
    /// 0, which is free.
    /// </summary>
    static int[][] Cost(JsonElement building, int level)
    {
        if (CostsMaterials(building, level)) return [[building.GetProperty("price")[0].GetInt32(), building.GetProperty("price")[1].GetInt32() * level]];
        return [[PowerResource, building.Number("cost", 60) * level * level]];
    }

    /// <summary>
    /// Whether a level of the building is paid for with materials. The restoration of a ruin always costs Power, even if later levels cost materials.
    /// </summary>
    static bool CostsMaterials(JsonElement building, int level) =>
        building.TryGetProperty("price", out _) && !(level == 1 && building.TryGetProperty("start", out var start) && start[0].GetInt32() == 0);

    /// <summary>
    /// Returns pairs of effect ID and value. The sequence is lazy, so the JSON document must still
    /// be open when it is enumerated.
    /// </summary>
    static IEnumerable<int[]> Effects(JsonElement building, int level)
    {
        if (!building.TryGetProperty("effects", out var effects)) return [];
        return effects.EnumerateObject().Select(effect => new[] { int.Parse(effect.Name, CultureInfo.InvariantCulture), ValueAt(effect.Value, level) });
    }

    /// <summary>
    /// A rule is either a string of levels or an array of polynomial factors. The string "1 5 10"
    /// yields 2 at level 6, as two of its steps have been reached. The array [100, 20, 5] yields
    /// 100 + 60 + 45 = 205 at level 3, and just 100 at level 0.
    /// </summary>
    static int ValueAt(JsonElement rule, int level)
    {
        if (rule.ValueKind == JsonValueKind.String) return rule.GetString()!.Split(' ').Count(step => int.Parse(step, CultureInfo.InvariantCulture) <= level);
        var (sum, power) = (0m, 1);
        foreach (var factor in rule.EnumerateArray())
        {
            sum += factor.GetDecimal() * power;
            power *= level;
        }
        // The cast drops the fraction. Summing in decimal keeps factors such as 0.1 exact, so a
        // sum that should be whole is not cut to the number below.
        return (int)sum;
    }

    /// <param name="shown">For each tab of the building window, the sum of the limits of all building types added so far.</param>
    static void AddLimits(GeneratedRows rows, int type, JsonElement building, Dictionary<int, int> shown)
    {
        var max = building.Number("most", 1);
        // The first building of a type needs level 0, the second level 1, and so on up to 12.
        for (var n = 1; n <= max; n++) rows.Add("building_num_proto", $"{type}_{n}", new { need_level = n == 1 ? 0 : Math.Min(n - 1, 12) });
        // The results match the values of BuildingShowType: 2 for defense, 3 for adornment, 1 for
        // everything else.
        var sign = building.Number("kind", 0) switch { 4 => 2, 5 or 7 or 10 or 13 => 3, _ => 1 };
        // Numbering continues where the previous type in the same tab stopped. After a type with a
        // limit of 2, a type with a limit of 3 adds rows 3 to 5. Each call therefore needs the
        // same dictionary, or keys would repeat.
        var first = shown.GetValueOrDefault(sign);
        for (var n = first + 1; n <= first + max; n++) rows.Add("user_building_num_proto", $"{sign}_{n}", new { need_level = 0 });
        shown[sign] = first + max;
        // BuildingRules.SurchargeIn looks up the rows below by type and number. The first building
        // is free, the second costs 1200 Power and 600 in time, the third 2700 and 900.
        if (building.Number("kind", 0) != ResourceBuildingKind) return;
        // Each further resource building of the same type costs more.
        for (var n = 1; n <= max; n++)
            rows.Add("resource_building_construct_consume_proto", $"{type}_{n}", new { res_cost = n == 1 ? [] : new int[][] { [PowerResource, 300 * n * n] }, time_cost = n == 1 ? 0 : 300 * n });
    }

    /// <summary>
    /// Distributes obstacles over the free land, always at the same positions. The more expensive an obstacle is, the higher the level of the main
    /// base must be to clear it.
    /// </summary>
    static void AddObstacles(GeneratedRows rows, JsonElement obstacles, (int X, int Y) from, (int X, int Y) to, HashSet<(int, int)> taken)
    {
        // Both counters run on across all obstacle types, which keeps row IDs unique and lets each
        // type continue the walk over the land instead of retrying the same tiles.
        var (id, step) = (0, 0);
        var (width, depth) = (to.X - from.X, to.Y - from.Y);
        foreach (var obstacle in obstacles.EnumerateObject())
        {
            var (type, size) = (int.Parse(obstacle.Name, CultureInfo.InvariantCulture), Pair(obstacle.Value, "size"));
            AddType(rows, type, obstacle.Value, size, 0, 0, type);
            AddLevels(rows, type, obstacle.Value);
            // The step advances on every attempt, but n only once an obstacle has been placed, so
            // a rejected tile does not reduce the number of obstacles.
            for (var n = 0; n < obstacle.Value.Number("most", 1); step++)
            {
                // After this many steps the walk would only repeat earlier tiles, and the loop
                // might never end.
                if (step > width * depth) throw new InvalidDataException("there is no room for so many obstacles");
                // Fixed strides, wrapped at the land's width and depth, scatter the tiles without
                // randomness. With a width of 40, steps 0 to 3 give x offsets 0, 19, 38 and 17.
                var tile = (X: from.X + step * 19 % width, Y: from.Y + step * 7 % depth);
                if (taken.Contains(tile) || taken.Contains((tile.X + size.X - 1, tile.Y))) continue;
                // Reserves the obstacle's area and a border of one tile, so a 1 x 1 obstacle takes
                // nine tiles.
                for (var x = -1; x <= size.X; x++)
                {
                    for (var y = -1; y <= size.Y; y++) taken.Add((tile.X + x, tile.Y + y));
                }
                // Level and price rise after every three obstacles of a type: n = 0 to 2 gives
                // level 0 and a cost of 30, while n = 7 gives level 2 and 90.
                rows.Add("obstacle_proto", ++id, new
                {
                    type,
                    init_pos = tile.X * 1000 + tile.Y,
                    mainbase_level = n / 3,
                    cost_time = obstacle.Value.Number("seconds", 60),
                    cost_elector = 30 * (1 + n / 3),
                    remove_effectId = EffectRows.IdOf("blast", "ash"),
                    effect_scale = 0.4f,
                    off_pos = new[] { 0f, 0, 0 },
                });
                n++;
            }
        }
    }

    static (int X, int Y) Pair(JsonElement owner, string name) => (owner.GetProperty(name)[0].GetInt32(), owner.GetProperty(name)[1].GetInt32());
}
