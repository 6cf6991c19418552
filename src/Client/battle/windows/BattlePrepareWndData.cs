namespace Client;

/// <summary>What the player should know before a battle.</summary>
public sealed class BattlePrepareWndData(battle_before_info_s2c info)
{
    public battle_before_info_s2c p_info { get; } = info;
}
