namespace Client;

/// <summary>The type of work that the player can speed up in <see cref="BuildLevelUpWnd"/>.</summary>
public enum BuildUpType { Build = 0, Robot = 1 }
