namespace Client;

/// <summary>A stage of a plunder war between two guilds: the countdown, or the war itself.</summary>
public abstract class GTWarStageData(g_t_oppo_g_base opponent, int seconds)
{
    readonly Countdown left = new(seconds);

    public g_t_oppo_g_base p_oppoGBase => opponent;

    public int GetLeftTime() => left.Value;
}

public sealed class GTPrepareStageData(guild_territory_prepare_stage_s2c msg) : GTWarStageData(msg.oppo_guild, msg.left_sec)
{
    public byte p_is_sponsor { get; } = msg.is_sponsor;
}

public sealed class GTInWarStageData(guild_territory_in_war_stage_s2c msg) : GTWarStageData(msg.oppo_guild, msg.left_sec);
