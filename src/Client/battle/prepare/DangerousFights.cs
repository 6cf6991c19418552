namespace Client;

/// <summary>Fights that a good team may lose: the player hears beforehand, and what helps.</summary>
public static class DangerousFights
{
    public static bool Waits(int outpost) => battle_outpost_proto.Instance.FindById(outpost)?.difficulty == ModeStages.DangerousStage;

    /// <summary>Against the nature of whoever leads them: what sets it apart, not what it shares with others. Empty for whoever is nothing special.</summary>
    public static string Advice(int outpost) => Nature(outpost)?.suggest is [var advice, ..] ? Text(advice) : "";

    /// <summary>The hero can do what the advice asks for.</summary>
    public static bool IsMetBy(BaseData hero, int outpost) => Nature(outpost)?.helps.Exists(strength => HeroStrengths.Has(hero, strength)) == true;

    static monster_feature_protoItem? Nature(int outpost) =>
        battle_outpost_proto.Instance.FindById(outpost)?.monter_pre is [{ list: [_, var trait, ..] }, ..] ? monster_feature_proto.Instance.FindById(trait) : null;
}
