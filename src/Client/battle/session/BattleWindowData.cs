namespace Client;

/// <summary>Natures of foes that the player meets for the first time.</summary>
public sealed record BattleMeetMonsterFeatureWndData(List<int> p_featureIds);
