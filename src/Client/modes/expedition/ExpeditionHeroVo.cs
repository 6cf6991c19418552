namespace Client;

/// <summary>A hero on an expedition, whose health and wounds are not those at home.</summary>
public sealed record ExpeditionHeroVo(BaseData p_herodata);
