namespace Client;

/// <summary>The kind of timer that <see cref="BuildLevelUpWnd"/> speeds up.</summary>
public enum BuildUpType { Build = 0, Robot = 1 }
