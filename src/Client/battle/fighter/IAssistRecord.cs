namespace Client;

/// <summary>What a lent hero has kept count of, by kinds of targets.</summary>
public interface IAssistRecord
{
    int GetAssistantTaskValue(int tastdestype);

    /// <summary>The skills that he used in the round in which the fight was won.</summary>
    int GetAssistUseSkillInLastRound();
}

public sealed partial class BattleBaseController
{
    /// <summary>A lent hero may have one.</summary>
    public IAssistRecord? p_assistRecord { get; set; }
}
