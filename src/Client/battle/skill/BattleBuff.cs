namespace Client;

/// <summary>A state that a fighter carries.</summary>
public sealed class BattleBuff;

/// <summary>What came of putting a state on a fighter.</summary>
public enum SpellBuffedType { NULL = 0, ADDED = 1, MISS = 2, RESIST = 3, IMMU = 4, PARALYSIS_RESIST = 5 }
