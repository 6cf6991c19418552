namespace Client;

/// <summary>
/// Stores which part of a baked animation belongs to each action. A baked animation is a texture with one pose per row, and each action is a range of
/// rows. If no ranges are set, they are calculated from the states of the model's animator.
/// </summary>
public sealed class CharacterAnimData : Component
{
    public readonly record struct CharacterAnimDataVO(string p_actionname, int p_startIndex, int p_endindex);

    public const int RowsPerSecond = 33;

    Animator? animator;

    /// <summary>The number of rows in the texture that contains the baked animation.</summary>
    public int p_totalheight { get; private set; }

    public IReadOnlyList<CharacterAnimDataVO> p_animdatas { get; private set; } = [];

    /// <param name="allanimData">For each action, the first and last row of its animation in the texture that contains the baked animation.</param>
    public void AddCharacterAnimData(int totalheight, IReadOnlyDictionary<string, int[]> allanimData)
    {
        p_totalheight = totalheight;
        p_animdatas = [.. allanimData.Select(static entry => new CharacterAnimDataVO(entry.Key, entry.Value[0], entry.Value[1]))];
    }

    /// <summary>Sets the model's pose from a row of the baked animation.</summary>
    /// <param name="fraction">From 0 for the first row to 1 for the end of the last row.</param>
    public void Show(float fraction)
    {
        var row = fraction * p_totalheight;
        for (var i = 0; i < p_animdatas.Count && animator is not null; i++)
        {
            var action = p_animdatas[i];
            if (row < action.p_startIndex || row >= action.p_endindex + 1) continue;
            animator.PlayAt(action.p_actionname, (row - action.p_startIndex) / RowsPerSecond);
            return;
        }
    }

    protected override void OnCreate()
    {
        animator = Node.Get<Animator>();
        if (p_animdatas.Count > 0 || animator?.States is not { } states) return;
        var rows = new Dictionary<string, int[]>();
        var next = 0;
        foreach (var state in states.States)
        {
            var last = next + Math.Max(1, (int)MathF.Ceiling(animator.LengthOf(state.Name) * RowsPerSecond)) - 1;
            rows[state.Name] = [next, last];
            next = last + 1;
        }
        AddCharacterAnimData(next, rows);
    }
}
