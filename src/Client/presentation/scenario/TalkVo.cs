namespace Client;

/// <summary>A line in the log of a dialogue.</summary>
/// <param name="name">The speaker's name. Empty for a thought.</param>
/// <param name="Face">The sprite of the speaker's portrait. Empty if there is none.</param>
public readonly record struct TalkVo(string name, string descreption, string Face = "");
