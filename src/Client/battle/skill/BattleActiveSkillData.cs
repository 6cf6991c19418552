namespace Client;

/// <summary>An active skill in the hands of a fighter.</summary>
public sealed class BattleActiveSkillData;
