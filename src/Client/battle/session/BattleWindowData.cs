namespace Client;

/// <summary>What the player is asked after a lost battle.</summary>
/// <param name="p_battleEnd">1 when the battle is over.</param>
public sealed record BattleReTryWndData(int p_battleType, byte p_battleEnd);

/// <summary>What the window of the result shows.</summary>
/// <param name="p_laseroundherodata">The hero in its picture.</param>
public sealed record BattleResultData(int p_battletype, battle_result? p_result, BaseData? p_laseroundherodata, bool p_isboss);

/// <summary>Natures of foes that the player meets for the first time.</summary>
public sealed record BattleMeetMonsterFeatureWndData(List<int> p_featureIds);
