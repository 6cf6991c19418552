namespace Client;

/// <summary>Traits of enemies that the player meets for the first time.</summary>
/// <param name="p_bearers">The models of the enemies with each trait.</param>
public sealed record BattleMeetMonsterFeatureWndData(List<int> p_featureIds, ILookup<int, int>? p_bearers = null);
