namespace Client;

/// <summary>A fight against the guards of another guild in a plunder war.</summary>
sealed class PlunderBattle(GuildTerritoryManager territory) : BattleMode
{
    /// <summary>Requests other guards, since they match the heroes who can fight.</summary>
    public override void OnHeroesReturned() => territory.send_guild_territory_start_war_c2s();
}
