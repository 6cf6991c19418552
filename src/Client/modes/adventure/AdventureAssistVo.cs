namespace Client;

/// <summary>A helper in an adventure.</summary>
public sealed class AdventureAssistVo
{
    /// <summary>The row of the hero, and of the help that it gives.</summary>
    public int p_assist_id;
    public List<AdventureAssistTargetVo> p_targets { get; init; } = [];
}

/// <summary>What the helper hopes for.</summary>
/// <param name="p_id">A row of quest_proto.</param>
public sealed record AdventureAssistTargetVo(byte p_index, int p_id);
