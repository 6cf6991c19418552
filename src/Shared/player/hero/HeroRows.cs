using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows for heroes and for levels. This includes the heroes' cards, shards, portraits and favourite gifts.</summary>
[NotForScripts]
public sealed class HeroRows : IRowGenerator
{
    internal const int LastLevel = 100;

    const int BreakThroughs = 6, Awakenings = 4;
    /// <summary>The number of stars of the townspeople, the heroes who join during the story.</summary>
    const int StoryHeroStars = 2;
    const int CardOffset = 100_000, ShardOffset = 200_000, FirstPortrait = 17_001, FirstMaterial = 9_001;
    // Gifts that all heroes like, that a class likes, and that a single hero likes
    const int FirstGift = 2_001, ClassGift = 2_010, OwnGift = 2_021;

    /// <summary>
    /// Each player level after SlowdownStart needs additional experience, because players can earn experience in more and more game modes.
    /// </summary>
    const int SlowdownStart = 5, SlowdownPerLevel = 5, SlowdownLevels = 20;
    /// <summary>
    /// Each player level after SecondSlowdownStart needs even more additional experience, because players can earn experience in all game modes from
    /// this level on.
    /// </summary>
    const int SecondSlowdownStart = 15, SecondSlowdownPerLevel = 15, SecondSlowdownLevels = 10;

    /// <summary>The factors for heroes' attributes, in thousandths. The index is the hero's number of stars.</summary>
    static readonly int[] strength = [0, 900, 900, 1000, 1120, 1250];

    static readonly Class[] classes =
    [
        new('A', 1, Attack: 110, Defence: 50, Health: 900, Hit: 60, Dodge: 40, Critical: 100, CriticalResistance: 30, Speed: 110, ListOrder: 2),
        new('D', 2, Attack: 80, Defence: 80, Health: 1300, Hit: 50, Dodge: 20, Critical: 50, CriticalResistance: 60, Speed: 90, ListOrder: 1),
        new('S', 3, Attack: 90, Defence: 60, Health: 1000, Hit: 50, Dodge: 50, Critical: 50, CriticalResistance: 40, Speed: 100, ListOrder: 3),
    ];

    readonly record struct Class(char Letter, int Number, int Attack, int Defence, int Health, int Hit, int Dodge, int Critical, int CriticalResistance, int Speed, int ListOrder);

    public string File => "heroes.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var (index, hero) in file.EnumerateObject().Index())
        {
            var id = int.Parse(hero.Name, CultureInfo.InvariantCulture);
            AddHero(rows, id, index, hero.Value);
            AddHeroItems(rows, id, index, hero.Value.GetProperty("look").GetString()!);
            rows.Add("item_proto", OwnGift + index, new
            {
                name = $"ITEM_{OwnGift + index}_NAME", simple_des = "GIFT_OF_ONES_OWN_DES", des = "GIFT_OF_ONES_OWN_DES", detailtype = 3, quality = 5, starlevel = 5,
                icon = "thing_" + hero.Value.GetProperty("gift").GetString(),
            });
        }
        for (var level = 1; level <= LastLevel; level++)
            rows.Add("level_proto", level, new
            {
                lord_exp = 10 + 5 * level + level * level / 5 + SlowdownPerLevel * Math.Clamp(level - SlowdownStart, 0, SlowdownLevels)
                    + SecondSlowdownPerLevel * Math.Clamp(level - SecondSlowdownStart, 0, SecondSlowdownLevels),
                hero_exp = 20 + 6 * level + 8 * level * level / 10,
                unusual_rate = level < 10 ? 0 : 10 + level / 5,
                unusual_range = new[] { 1, 2, 3, 4, 5, 6 },
                rescollect_percent = 100,
                addplysical = 10,
            });
    }

    static void AddHero(GeneratedRows rows, int id, int index, JsonElement hero)
    {
        var letter = hero.GetProperty("class").GetString()![0];
        var kind = Array.Find(classes, each => each.Letter == letter);
        var star = id / 10_000;
        var attack = OfStars(kind.Attack);
        var defence = OfStars(kind.Defence);
        var health = OfStars(kind.Health);
        rows.Add("servant_hero_proto", id, new
        {
            namekey = $"HERO_{id}_NAME",
            dialogkey = $"HERO_{id}_HELLO",
            resId = id,
            star,
            attrtype = kind.Number,
            trend = kind.Number,
            order = kind.ListOrder * 100 + index,
            power = attack,
            defense = defence,
            hp = health,
            hit = kind.Hit,
            dodge = kind.Dodge,
            critica = kind.Critical,
            decritica = kind.CriticalResistance,
            speed = kind.Speed,
            skill_1 = id * 100 + 1,
            skill_2 = id * 100 + 2,
            skill_3 = id * 100 + 3,
            // Growth per level, in thousandths of a point.
            addattack = attack * 80,
            adddefence = defence * 50,
            addhp = health * 80,
            addhit = 1000,
            adddodge = 500,
            addcritica = 500,
            adddecritica = 500,
            headicon = "face_" + hero.GetProperty("look").GetString(),
            Isopen = 1,
            // 1 marks the heroes who join during the story. The player can only get one copy of each, so these heroes cannot be dismissed. For the
            // same reason, their awakenings use up items instead of copies.
            resourcetype = star == StoryHeroStars ? 1 : 0,
            break_prop = Enumerable.Range(0, BreakThroughs).Select(step => Materials(kind.Number, step)),
            break_add = Enumerable.Range(0, BreakThroughs).Select(step => step < BreakThroughs - 1 ? AttributeBonuses(50) : []),
            weak_add = Enumerable.Range(0, Awakenings).Select(_ => AttributeBonuses(100)),
            specialids = new[] { id * 100 + 20, id * 100 + 30, id * 100 + 40 },
            specialmaxlevel = new[] { 5, 5, 5 },
            dec_exp = star switch { 5 => 500, 4 => 150, _ => 50 },
            effective_rate = kind.Letter == 'S' ? 3000 : 2000,
            durable_rate = kind.Letter == 'D' ? 3000 : 2000,
            // The tavern can mark heroes that the player has never had. 0 disables this mark.
            guideopen = 0,
            sex = $"HERO_SEX_{hero.GetProperty("sex").GetString()}",
            age = hero.GetProperty("age").GetInt32(),
            height = hero.GetProperty("height").GetInt32(),
            character = $"HERO_{id}_CHARACTER",
            hobby = $"HERO_{id}_HOBBY",
            origin = $"HERO_{id}_ORIGIN",
            motto = $"HERO_{id}_MOTTO",
            monologue = $"HERO_{id}_MONOLOGUE",
            biography = new[] { $"HERO_{id}_STORY_1", $"HERO_{id}_STORY_2" },
            biography_opentype = new int[][] { [1, 4, 15], [2, 1, 4] },
            unit_icon = "unit_" + hero.GetProperty("look").GetString(),
            // The conditions for dyeing clothes, hair and weapon, each with its type and value.
            Color = new int[][] { [1, 0], [1, 2], [2, 1] },
            favorbreakitems = Enumerable.Range(1, 4).Select(level => new[] { FirstMaterial + 10 * (kind.Number - 1) + Math.Min(2, level / 2), 2 * level }),
            favorgift = Gifts(kind.Number, index),
            showbigpic = star >= 4 ? 1 : 0,
        });

        int OfStars(int number) => number * strength[star] / 1000;
    }

    static void AddHeroItems(GeneratedRows rows, int id, int index, string modelName)
    {
        var star = id / 10_000;
        rows.Add("item_proto", CardOffset + id, new
        {
            name = $"HERO_{id}_NAME", simple_des = "HERO_CARD_DES", des = "HERO_CARD_DES", type = 3, quality = star, starlevel = star, maxpile = 99, use_param = new int[][] { [id] },
            icon = "face_" + modelName,
        });
        rows.Add("item_proto", ShardOffset + id, new
        {
            name = $"HERO_{id}_NAME", simple_des = "HERO_SHARD_DES", des = "HERO_SHARD_DES", type = 4, quality = star, starlevel = star, maxpile = 9999,
            use_param = new int[][] { [id] }, icon = "face_" + modelName,
        });
        rows.Add("head_portrait_proto", FirstPortrait + index, new { name = $"HERO_{id}_NAME", des = "PORTRAIT_DES", icon = "face_" + modelName });
    }

    /// <summary>
    /// Returns the gifts that a hero likes: those that all heroes like, those that the hero's class likes, and the hero's favourite. Each entry
    /// contains the gift's ID, its value, and the trust level that it requires.
    /// </summary>
    static IEnumerable<int[]> Gifts(int kind, int index) =>
        [.. Enumerable.Range(FirstGift, 6).Select(static gift => new[] { gift, 10, 1 }), [ClassGift + kind, 30, 2], [OwnGift + index, 80, 3]];

    /// <summary>Returns the materials for a breakthrough, each followed by its amount. Each hero class has three grades of materials.</summary>
    static int[] Materials(int kind, int step)
    {
        var first = FirstMaterial + 10 * (kind - 1);
        return step switch
        {
            0 => [first, 4],
            1 => [first, 8],
            2 => [first, 12, first + 1, 4],
            3 => [first + 1, 8],
            4 => [first + 1, 12, first + 2, 50],
            _ => [first + 2, 60],
        };
    }

    /// <summary>Returns effects that increase attack, defence and health by this share, in thousandths.</summary>
    static int[] AttributeBonuses(int share) => [101, share, 102, share, 103, share];
}
