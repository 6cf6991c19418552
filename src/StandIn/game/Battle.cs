namespace StandIn;

/// <summary>A battle in progress, whose result the client has not reported yet. It is saved, so that it survives a restart of the servers.</summary>
public sealed class Battle
{
    public Stage Stage = new();
    public Combatant[] Team = [];
    /// <summary>The encoded message that started the battle.</summary>
    public byte[] Start = [];

    internal long[] TeamIds() => [.. Team.Select(static hero => hero.Id)];

    internal battle_data_init_s2c ReadStart() => MessageFraming.Read<battle_data_init_s2c>(Start);
}

/// <summary>A recorded battle for replays, in a form that can be stored.</summary>
public sealed class BattleRecord
{
    public byte[] Bytes = [];

    public static BattleRecord Of(BattleOutcome outcome)
    {
        var data = outcome.Data;
        return new BattleRecord
        {
            Bytes = new battle_replay_s2c(new battle_data([.. data.p_attack], [.. data.p_defense], data.p_random_key, [.. data.p_roundactions], [.. data.p_chooseIndexs],
                [.. data.p_command_extra_args], data.p_protoId, [.. data.p_s_extra_args])).toByteArray()!,
        };
    }

    public battle_data ToWire() => MessageFraming.Read<battle_replay_s2c>(Bytes).data;
}
