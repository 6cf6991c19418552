namespace Client;

/// <summary>Tells where the player's resources come from.</summary>
public sealed class ResDetailWnd : BaseWnd;
