namespace Client;

public sealed partial class BuildManager
{
    const int FiveStars = 5, FourStars = 4;

    public bool BuildisCollect(int id) => m_data.FingisCollect(id);
    public List<BuildRecord> getallMyselfDate() => m_data.getallSelfRecord();
    public List<BuildRecord> getallcollectDate() => m_data.getallcollectRecord();

    /// <summary>Returns the records of a type, latest first.</summary>
    /// <param name="type">A <see cref="RecordSlectType"/>. Any other number counts as ONE.</param>
    public BuildRecord[] SortRecords(List<BuildRecord> list, int type)
    {
        if (type != (int)RecordSlectType.ALL) list = list.FindAll(record => IsOfType(item_proto.Instance.FindById(record.m_protoid)?.starlevel ?? 0, (RecordSlectType)type));
        list.Sort(static (a, b) => b.m_id.CompareTo(a.m_id));
        return [.. list];
    }

    /// <summary>Sets the dials of the open material window to the amounts of a record.</summary>
    public void UseCollectItem(int alpha, int beta, int gamma) => Shown<BuildContralWnd>(WndNameDefine.BUILDCONTRAL_WND)?.setRes(alpha, beta, gamma);

    static bool IsOfType(int stars, RecordSlectType type) => type switch
    {
        RecordSlectType.FIVE => stars == FiveStars,
        RecordSlectType.FOUR => stars == FourStars,
        _ => stars < FourStars,
    };
}
