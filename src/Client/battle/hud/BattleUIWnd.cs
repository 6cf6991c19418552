namespace Client;

/// <summary>The screen of a battle.</summary>
public sealed class BattleUIWnd : WoxComponent, IBattleUI;
