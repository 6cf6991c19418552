namespace StandIn;

/// <summary>
/// Both the saved game and its backup are damaged. The files have been renamed, so the next start begins a new game.
/// </summary>
public sealed class SavedGameLostException(string message) : IOException(message);
