namespace Client;

/// <summary>Natures of foes that the player meets for the first time.</summary>
/// <param name="p_bearers">The models of those who have each of them.</param>
public sealed record BattleMeetMonsterFeatureWndData(List<int> p_featureIds, ILookup<int, int>? p_bearers = null);
