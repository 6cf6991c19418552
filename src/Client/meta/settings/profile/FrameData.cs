namespace Client;

/// <summary>All portraits and frames in the game, and whether the player owns them.</summary>
public sealed class FrameData
{
    List<FrameVo> m_iconlist = [];
    List<FrameVo> m_framelist = [];

    /// <summary>The portraits that the player may see, owned ones first.</summary>
    public List<FrameVo> getIconList() => [.. Shown(m_iconlist).OrderBy(static icon => icon.p_lock).ThenBy(static icon => icon.p_id)];

    public List<FrameVo> getFrameList() => [.. Shown(m_framelist)];

    public FrameVo? getIconDataById(int id) => m_iconlist.Find(icon => icon.p_id == id);
    public FrameVo? getFrameDataById(int id) => m_framelist.Find(frame => frame.p_id == id);

    public void initIconData(icon_data[] list)
    {
        m_iconlist = [.. head_portrait_proto.Instance._table.Select(static row => new FrameVo(row.Number, true, FramType.ICON))];
        foreach (var data in list) addIconData(data);
    }

    public void addIconData(icon_data data) => getIconDataById(data.icon)?.UpdateVo(data.left_sec, false);
    public void deleteIcon(int icon) => getIconDataById(icon)?.UpdateVo(0, true);

    public void initFrameData(frame_data[] list)
    {
        m_framelist = [.. frame_proto.Instance._table.Select(static row => new FrameVo(row.Number, true, FramType.ICONBG))];
        foreach (var data in list) addFrameData(data);
    }

    public void addFrameData(frame_data data) => getFrameDataById(data.frame)?.UpdateVo(data.left_sec, false);
    public void deleteFrameData(int frame) => getFrameDataById(frame)?.UpdateVo(0, true);

    static IEnumerable<FrameVo> Shown(List<FrameVo> all) => all.Where(static each => !each.p_isspecial || !each.p_lock);
}
