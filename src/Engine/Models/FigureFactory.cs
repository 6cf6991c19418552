using System.Numerics;

namespace Engine;

/// <summary>
/// Who the figures are. A seed, such as the id of a table's row, gives each its own look; without a seed a figure looks
/// exactly as its recipe says.
/// </summary>
public static class FigureFactory
{
    /// <summary>Colours that monsters keep whatever their seed: eyes, crystals, bones.</summary>
    static readonly string[] keptByMonsters = ["gloom", "glow", "ink", "bone", "white"];

    const string Small = "_Mini";

    /// <summary>A hero by name, or one put together by the seed.</summary>
    public static FigureModel Hero(string name, int seed)
    {
        if (name.Length == 0) return FigureModel.Get($"hero {seed}", () => ArtBook.Shared.Kin.GetValueOrDefault($"{seed}") ?? Compose(seed, ArtBook.Shared));
        var recipe = ArtBook.Shared.Heroes.GetValueOrDefault(name) ?? throw new ArtException($"content/art/heroes.json: there is no hero \"{name}\"");
        return seed == 0 ? FigureModel.Get(name, () => recipe) : FigureModel.Get($"{name} {seed}", () => Vary(recipe, seed, ArtBook.Shared));
    }

    /// <summary>A monster by name, or one of a family ("zombie", "beast", "boss" …) that the seed picks.</summary>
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

    /// <summary>Whom any word means: a figure by its name, or a hero made up for the word.</summary>
    public static FigureModel Find(string who)
    {
        var book = ArtBook.Shared;
        if (book.Heroes.ContainsKey(who) || book.Monsters.ContainsKey(who) || book.Kin.ContainsKey(who)) return Creature(who);
        return Hero("", int.TryParse(who, out var number) ? number : (int)(Seed.Of(who) & 0xFFFF) + 1);
    }

    /// <summary>
    /// A figure by the name that rows give it: a hero, the seed of a hero that is put together ("597"), a monster, a
    /// relative of one ("shambler_121"), or any monster and a seed. Small ones for the city look the same.
    /// </summary>
    public static FigureModel Creature(string name)
    {
        if (name.EndsWith(Small, StringComparison.Ordinal)) name = name[..^Small.Length];
        if (int.TryParse(name, out var seed)) return Hero("", seed);
        if (ArtBook.Shared.Heroes.ContainsKey(name)) return Hero(name, 0);
        if (ArtBook.Shared.Kin.TryGetValue(name, out var recipe)) return FigureModel.Get(name, () => recipe);
        var end = name.LastIndexOf('_');
        return end > 0 && int.TryParse(name[(end + 1)..], out seed) ? Monster(name[..end], seed) : Monster(name, 0);
    }

    /// <summary>A whole new hero: body, face, hair, outfit, weapon and one cloth palette.</summary>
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
        return Dress(new FigureRecipe { Kits = [.. kits.Distinct()], Stance = stance }, ref dice, seeds);
    }

    /// <summary>Somebody like a hero whom the seed puts together, but without a weapon.</summary>
    /// <param name="tool">A kit for the right hand; none for empty hands.</param>
    public static FigureModel Folk(int seed, string tool) => FigureModel.Get($"folk {seed} {tool}", () =>
    {
        var book = ArtBook.Shared;
        var recipe = Compose(seed, book);
        var kits = recipe.Kits.Except(book.Seeds.Hero.Weapon.Values.SelectMany(static weapon => weapon));
        return tool.Length == 0 ? recipe with { Kits = [.. kits], Stance = "folk" } : recipe with { Kits = [.. kits, tool], Stance = "staff" };
    });

    /// <summary>The same hero in another body and other colours.</summary>
    static FigureRecipe Vary(FigureRecipe recipe, int seed, ArtBook book)
    {
        var dice = new Dice(seed);
        return Dress(recipe, ref dice, book.Seeds.Hero);
    }

    static FigureRecipe Dress(FigureRecipe recipe, ref Dice dice, ArtSeeds.HeroSeeds seeds)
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
        var (size, hue, light) = (dice.Within(seeds.Size), dice.Within(seeds.Hue), dice.Within(seeds.Light));
        return recipe with
        {
            Size = recipe.Size * size,
            Colors = recipe.Colors.ToDictionary(c => c.Key, c => keptByMonsters.Contains(c.Key) ? c.Value : Tint.Shift(c.Value, hue, light)),
        };
    }
}
