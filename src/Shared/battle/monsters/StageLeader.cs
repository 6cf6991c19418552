namespace Shared;

public static class StageLeader
{
    /// <param name="outpost">An ID in battle_outpost_proto.</param>
    /// <returns>Null if the stage has no enemies.</returns>
    public static creature_protoItem? Of(int outpost) =>
        battle_outpost_proto.Instance.FindById(outpost)?.monter_pre is [{ list: [var leader, ..] }, ..] ? creature_proto.Instance.FindById(leader) : null;
}
