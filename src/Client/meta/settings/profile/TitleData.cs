namespace Client;

/// <summary>A title that players show next to their name.</summary>
public sealed class TitleVo : WearableVo
{
    public TitleVo(int id, bool state) : base(id)
    {
        if (title_proto.Instance.FindById(id) is { } row)
        {
            p_name = Text(row.name);
            p_des = Text(row.des);
            (p_achieveid, p_isspeical) = (row.achieveid, row.isspecial == 1);
        }
        Update(state, 0);
    }

    public string p_name { get; } = "";
    public string p_des { get; } = "";
    /// <summary>Whether the title is hidden from players who do not own it.</summary>
    public bool p_isspeical { get; }

    public override string Name => p_name;
    public override string Description => p_des;

    /// <param name="state">Whether the title is locked.</param>
    public void UpdateState(bool state, int lefttime) => Update(state, lefttime);
}

public sealed class TitleData
{
    /// <summary>The option to wear no title. Every player has it.</summary>
    const int None = 0;

    List<TitleVo> m_titleList = [];
    int[] m_newlist = [];

    public void init(title_data[] list, int[] newlist)
    {
        m_newlist = newlist;
        m_titleList = [.. title_proto.Instance._table.Select(static row => new TitleVo(row.Number, true))];
        Find(None)?.UpdateState(false, 0);
        foreach (var data in list) add(data);
    }

    public void add(title_data data) => Find(data.title)?.UpdateState(false, data.left_sec);
    public void delete(int title) => Find(title)?.UpdateState(true, 0);

    public List<TitleVo> GetTitleList() => [.. m_titleList];

    /// <summary>Returns the first title if the ID is unknown.</summary>
    public TitleVo? GetTitleWithId(int title) => Find(title) ?? m_titleList.FirstOrDefault();

    /// <summary>The ID of a title that the player has not seen yet. 0 if there is none.</summary>
    public int getNewTitle() => m_newlist.FirstOrDefault();

    TitleVo? Find(int title) => m_titleList.Find(each => each.p_id == title);
}
