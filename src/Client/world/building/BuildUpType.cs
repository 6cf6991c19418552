namespace Client;

/// <summary>Whose clock the window "BuildLevelUpWnd" makes run faster.</summary>
public enum BuildUpType { Build = 0, Robot = 1 }
