/*
 * Wraps a victory from the server for display: the simple values read through to the message,
 * while the heroes are copied into a separate list at construction.
 */
namespace Client;

/// <summary>A player's victory on a floor.</summary>
public sealed class AdventureLineupVo(adventure_lineup lineup)
{
    public int p_id => lineup.id;
    public int p_recordid => lineup.recordid;
    public int p_timestamp => lineup.timestamp;
    public display_role p_role => lineup.role;
    public List<display_hero> p_heros { get; } = [.. lineup.heros];
}
