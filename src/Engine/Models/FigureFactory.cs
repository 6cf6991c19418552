namespace Engine;

/// <summary>
/// Creates figures by name and seed. A seed, such as the ID of a table row, gives each figure its own look. Without a seed, a figure looks exactly
/// like its recipe.
/// </summary>
public static class FigureFactory
{
    /// <summary>The colour slots that a seed does not change, such as those of eyes, crystals and bones.</summary>
    static readonly string[] fixedMonsterColors = ["gloom", "glow", "ink", "bone", "white"];

    const string SmallSuffix = "_Mini";

    public static FigureModel Hero(string name, int seed)
    {
        if (name.Length == 0)
            return FigureModel.Get($"hero {seed}", () => ArtBook.Shared.Variants.GetValueOrDefault($"{seed}") ?? Compose(seed, ArtBook.Shared));
        var recipe = ArtBook.Shared.Heroes.GetValueOrDefault(name) ?? throw new ArtException($"content/art/heroes.json: there is no hero \"{name}\"");
        return seed == 0 ? FigureModel.Get(name, () => recipe) : FigureModel.Get($"{name} {seed}", () => Vary(recipe, seed, ArtBook.Shared));
    }

    /// <summary>
    /// Returns the monster with this name. If the name is that of a family ("zombie", "beast", "boss" …), the seed picks one of the family's
    /// monsters.
    /// </summary>
    public static FigureModel Monster(string name, int seed)
    {
        var book = ArtBook.Shared;
        if (!book.Monsters.TryGetValue(name, out var recipe))
        {
            var family = book.Monsters.Where(m => name.Length == 0 ? m.Value.Kind is not ("boss" or "robot") : m.Value.Kind == name).ToArray();
            if (family.Length == 0) throw new ArtException($"content/art/monsters.json: there is no monster or family \"{name}\"");
            (name, recipe) = new Dice(seed, 1).Pick(family);
        }
        return seed == 0 ? FigureModel.Get(name, () => recipe) : FigureModel.Get($"{name} {seed}", () => VaryMonster(recipe, seed, book));
    }

    /// <summary>Returns a figure for any text. If no figure has this name, generates a hero with the text as the seed.</summary>
    public static FigureModel Find(string name)
    {
        var book = ArtBook.Shared;
        if (book.Heroes.ContainsKey(name) || book.Monsters.ContainsKey(name) || book.Variants.ContainsKey(name)) return Creature(name);
        return Hero("", int.TryParse(name, out var number) ? number : (int)(Seed.Of(name) & 0xFFFF) + 1);
    }

    /// <summary>
    /// Returns the figure that a table row names. The name can be that of a hero, of a monster or of a variant, such as "shambler_121". It can also
    /// be a monster's name followed by "_" and a seed, or only the seed of a generated hero, such as "597". The suffix "_Mini", for figures in the
    /// town, is ignored.
    /// </summary>
    public static FigureModel Creature(string name)
    {
        if (name.EndsWith(SmallSuffix, StringComparison.Ordinal)) name = name[..^SmallSuffix.Length];
        if (int.TryParse(name, out var seed)) return Hero("", seed);
        if (ArtBook.Shared.Heroes.ContainsKey(name)) return Hero(name, 0);
        if (ArtBook.Shared.Variants.TryGetValue(name, out var recipe)) return FigureModel.Get(name, () => recipe);
        var end = name.LastIndexOf('_');
        return end > 0 && int.TryParse(name[(end + 1)..], out seed) ? Monster(name[..end], seed) : Monster(name, 0);
    }

    /// <summary>Generates a hero from a seed.</summary>
    public static FigureRecipe Compose(int seed, ArtBook book)
    {
        var dice = new Dice(seed);
        var seeds = book.Seeds.Hero;
        var (stance, weapon) = dice.Pick([.. seeds.Weapon]);
        string[] kits =
        [
            "head", dice.Pick(seeds.Face), .. dice.Pick(seeds.Hairstyle), .. dice.Pick(seeds.Outfit),
            .. dice.Pick(seeds.Gear), .. dice.Pick(seeds.Extra), .. weapon,
        ];
        return ApplySeed(new FigureRecipe { Kits = [.. kits.Distinct()], Stance = stance }, ref dice, seeds);
    }

    /// <summary>Returns a civilian: a hero composed from the seed, but without a weapon.</summary>
    /// <param name="tool">The 3D model for the right hand, or empty.</param>
    public static FigureModel Civilian(int seed, string tool) => FigureModel.Get($"folk {seed} {tool}", () =>
    {
        var book = ArtBook.Shared;
        var recipe = Compose(seed, book);
        var kits = recipe.Kits.Except(book.Seeds.Hero.Weapon.Values.SelectMany(static weapon => weapon));
        return tool.Length == 0 ? recipe with { Kits = [.. kits], Stance = "folk" } : recipe with { Kits = [.. kits, tool], Stance = "staff" };
    });

    static FigureRecipe Vary(FigureRecipe recipe, int seed, ArtBook book)
    {
        var dice = new Dice(seed);
        return ApplySeed(recipe, ref dice, book.Seeds.Hero);
    }

    static FigureRecipe ApplySeed(FigureRecipe recipe, ref Dice dice, ArtSeeds.HeroSeeds seeds)
    {
        var shape = seeds.Shape;
        var wide = dice.Within(shape["wide"]);
        var proportions = new Dictionary<string, Vector3>
        {
            ["torso"] = new(wide, dice.Within(shape["tall"]), wide),
            ["leg"] = new(1, dice.Within(shape["leg"]), 1),
            ["head"] = new(dice.Within(shape["head"])),
            ["arm"] = new(dice.Within(shape["arm"])),
        };
        foreach (var (group, scale) in recipe.Shape) proportions[group] = proportions.GetValueOrDefault(group, Vector3.One) * scale;

        var colors = new Dictionary<string, Color>(dice.Pick(seeds.Cloth));
        colors.TryAdd("trim2", colors.GetValueOrDefault("trim", colors["main"]));
        colors["skin"] = dice.Pick([.. seeds.Skin.Values]);
        colors["hair"] = dice.Pick(seeds.Hair);
        colors["eye"] = dice.Pick(seeds.Eye);
        foreach (var (slot, color) in recipe.Colors) colors.TryAdd(slot, color);
        return recipe with { Size = recipe.Size * dice.Within(seeds.Size), Shape = proportions, Colors = colors };
    }

    static FigureRecipe VaryMonster(FigureRecipe recipe, int seed, ArtBook book)
    {
        var dice = new Dice(seed);
        var seeds = book.Seeds.Monster;
        var size = dice.Within(seeds.Size);
        var hue = dice.Within(seeds.Hue);
        var light = dice.Within(seeds.Light);
        return recipe with
        {
            Size = recipe.Size * size,
            Colors = recipe.Colors.ToDictionary(c => c.Key, c => fixedMonsterColors.Contains(c.Key) ? c.Value : Tint.Shift(c.Value, hue, light)),
        };
    }
}
