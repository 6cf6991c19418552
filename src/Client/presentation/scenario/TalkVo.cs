namespace Client;

/// <summary>A part of a talk, as it was shown.</summary>
/// <param name="name">The speaker's name. Empty for a thought.</param>
public readonly record struct TalkVo(string name, string descreption);
