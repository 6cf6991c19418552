namespace Client;

/// <summary>A condition that a mission asks of its heroes.</summary>
/// <param name="NameKey">The key of its name.</param>
public sealed record SallyInfoVo(string NameKey);
