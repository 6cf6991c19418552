namespace Client;

/// <summary>Whoever leads the enemies of a stage: what a player can know of it before he goes there.</summary>
public static class StageLeader
{
    /// <param name="outpost">A row of battle_outpost_proto.</param>
    /// <returns>Null where nobody fights.</returns>
    public static creature_protoItem? Of(int outpost) =>
        battle_outpost_proto.Instance.FindById(outpost)?.monter_pre is [{ list: [var leader, ..] }, ..] ? creature_proto.Instance.FindById(leader) : null;

    /// <summary>How strong they are, as a line for a window that offers the fight; empty where nobody fights.</summary>
    public static string Strength(int outpost) => Of(outpost) is { } leader ? Text("EXPLORE_FOES_STR", leader.level) : "";
}
