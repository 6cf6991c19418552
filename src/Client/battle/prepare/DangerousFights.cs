namespace Client;

/// <summary>Fights that even a good team can lose. The player gets a warning and advice.</summary>
public static class DangerousFights
{
    const int TeamSize = 4, MinLevelPercent = 75;

    public static bool Waits(int outpost) => battle_outpost_proto.Instance.FindById(outpost)?.difficulty == ModeStages.DangerousStage;

    /// <summary>Returns advice on how to counter the main trait of the enemies' leader. Empty if the leader has no trait.</summary>
    public static string Advice(int outpost) => MainTraitOf(outpost)?.suggest is [var advice, ..] ? Text(advice) : "";

    public static bool IsCounteredBy(BaseData hero, int outpost) =>
        IsStrongEnough(hero) && MainTraitOf(outpost)?.helps.Exists(strength => HeroStrengths.Has(hero, strength)) == true;

    /// <summary>Whether the hero's level is close to the levels of the player's best heroes. A much weaker hero does not help, even with the right skills.</summary>
    static bool IsStrongEnough(BaseData hero) =>
        100 * LevelOf(hero) >= MinLevelPercent * HeroListManager.Instance.getAllHeroData().Select(LevelOf).OrderDescending().ElementAtOrDefault(TeamSize - 1);

    static int LevelOf(BaseData hero) => hero.getValueInt32(AttrKeyDefine.ATTR_LEVEL);

    static monster_feature_protoItem? MainTraitOf(int outpost) =>
        battle_outpost_proto.Instance.FindById(outpost)?.monter_pre is [{ list: [_, var trait, ..] }, ..] ? monster_feature_proto.Instance.FindById(trait) : null;
}
