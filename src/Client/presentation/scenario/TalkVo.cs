namespace Client;

/// <summary>A piece of a talk as it was shown.</summary>
/// <param name="name">Who said it; empty for a thought.</param>
/// <param name="Face">The sprite of the speaker's head; empty if there is none.</param>
public readonly record struct TalkVo(string name, string descreption, string Face = "");
