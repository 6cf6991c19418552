namespace StandIn;

/// <summary>
/// The folder has the saved games of two versions. The next start continues the newer one, unless the player removes it first.
/// </summary>
public sealed class SecondGameException(string message) : IOException(message);
