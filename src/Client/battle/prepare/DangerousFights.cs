namespace Client;

/// <summary>Fights that even a good team can lose. The player gets a warning and advice.</summary>
public static class DangerousFights
{
    public static bool Waits(int outpost) => battle_outpost_proto.Instance.FindById(outpost)?.difficulty == ModeStages.DangerousStage;

    /// <summary>Returns advice on how to counter the main trait of the enemies' leader. Empty if the leader has no trait.</summary>
    public static string Advice(int outpost) => MainTraitOf(outpost)?.suggest is [var advice, ..] ? Text(advice) : "";

    public static bool IsCounteredBy(BaseData hero, int outpost) => MainTraitOf(outpost)?.helps.Exists(strength => HeroStrengths.Has(hero, strength)) == true;

    static monster_feature_protoItem? MainTraitOf(int outpost) =>
        battle_outpost_proto.Instance.FindById(outpost)?.monter_pre is [{ list: [_, var trait, ..] }, ..] ? monster_feature_proto.Instance.FindById(trait) : null;
}
