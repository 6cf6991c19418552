namespace Client;

/// <summary>A helper in an adventure.</summary>
public sealed class AdventureAssistVo
{
    /// <summary>The row of the hero, and of the help that it gives.</summary>
    public int p_assist_id;
}
