namespace Client;

/// <summary>A piece of a talk as it was shown.</summary>
/// <param name="name">Who said it; empty for a thought.</param>
public readonly record struct TalkVo(string name, string descreption);
