namespace Client;

public static class StageLeader
{
    /// <param name="outpost">An ID in battle_outpost_proto.</param>
    /// <returns>Null if the stage has no enemies.</returns>
    public static creature_protoItem? Of(int outpost) =>
        battle_outpost_proto.Instance.FindById(outpost)?.monter_pre is [{ list: [var leader, ..] }, ..] ? creature_proto.Instance.FindById(leader) : null;

    /// <summary>Returns the enemies' level as a line for windows that offer the fight. Empty if there are no enemies.</summary>
    public static string LevelText(int outpost) => Of(outpost) is { } leader ? Text("EXPLORE_FOES_STR", leader.level) : "";
}
