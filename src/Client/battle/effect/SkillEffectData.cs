namespace Client;

/// <summary>
/// An effect: up to four pairs of a type and its values. The values are copied from the effect's row, since rows of skilladd_proto can change them.
/// </summary>
public sealed class SkillEffectData
{
    public const int SUPPORT_EFFECT_TYPE_MAX_COUNT = 4;

    readonly int[] m_types = new int[SUPPORT_EFFECT_TYPE_MAX_COUNT];
    readonly List<int>[] m_argsList = [[], [], [], []];

    public int m_effectId { get; private set; }

    public static SkillEffectData Of(int effectId)
    {
        var effect = new SkillEffectData();
        effect.initEffectData(effectId);
        return effect;
    }

    public void initEffectData(int effectId)
    {
        m_effectId = effectId;
        foreach (var args in m_argsList) args.Clear();
        if (effectId == 0) return;
        if (effect_proto.Instance.FindById(effectId) is not { } row)
        {
            LoggerHelper.Error($"there is no effect {effectId}");
            return;
        }
        SetEffect(0, row.type_1, row.args_1);
        SetEffect(1, row.type_2, row.args_2);
        SetEffect(2, row.type_3, row.args_3);
        SetEffect(3, row.type_4, row.args_4);
    }

    /// <param name="index">The position of the type in the effect's row, from 1 to 4.</param>
    public int type(int index) => IsValidIndex(index) ? m_types[index - 1] : 0;

    /// <summary>Returns the values of one of the effect's types. This is the original list, so changing it changes the effect.</summary>
    public List<int>? args(int index) => IsValidIndex(index) ? m_argsList[index - 1] : null;

    [ForScripts] public bool checkNull() => Array.TrueForAll(m_types, type => type == 0);

    public bool checkType(int type) => m_types.Contains(type);

    public override string ToString() => "";

    static bool IsValidIndex(int index) => index is >= 1 and <= SUPPORT_EFFECT_TYPE_MAX_COUNT;

    void SetEffect(int pair, int type, List<int> args)
    {
        m_types[pair] = type;
        m_argsList[pair].AddRange(args);
    }
}
