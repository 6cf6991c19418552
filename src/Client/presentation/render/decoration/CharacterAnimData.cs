namespace Client;

/// <summary>Which rows of a baked animation belong to which action.</summary>
public sealed class CharacterAnimData : Component
{
    public readonly record struct CharacterAnimDataVO(string p_actionname, int p_startIndex, int p_endindex);

    /// <summary>All rows.</summary>
    public int p_totalheight { get; private set; }

    public IReadOnlyList<CharacterAnimDataVO> p_animdatas { get; private set; } = [];

    /// <param name="allanimData">The first and the last row of each action.</param>
    public void AddCharacterAnimData(int totalheight, IReadOnlyDictionary<string, int[]> allanimData)
    {
        p_totalheight = totalheight;
        p_animdatas = [.. allanimData.Select(static entry => new CharacterAnimDataVO(entry.Key, entry.Value[0], entry.Value[1]))];
    }
}
