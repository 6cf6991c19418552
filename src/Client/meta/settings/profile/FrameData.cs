namespace Client;

public sealed class FrameData
{
    List<FrameVo> m_iconlist = [];
    List<FrameVo> m_framelist = [];

    /// <summary>The portraits that the player may see, owned ones first.</summary>
    public List<FrameVo> getIconList() => [.. VisibleFrames(m_iconlist).OrderBy(static icon => icon.p_lock).ThenBy(static icon => icon.p_id)];

    public List<FrameVo> getFrameList() => [.. VisibleFrames(m_framelist)];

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

    static IEnumerable<FrameVo> VisibleFrames(List<FrameVo> all) => all.Where(static each => !each.p_isspecial || !each.p_lock);
}

public enum FramType
{
    ICON = 0,
    ICONBG = 1,
}

public sealed class FrameVo : WearableVo
{
    public FrameVo(int id, bool islock, FramType type) : base(id)
    {
        p_type = type;
        if (type == FramType.ICONBG && frame_proto.Instance.FindById(id) is { } frame)
        {
            p_nameStr = frame.name;
            p_desStr = frame.des;
            p_iconStr = frame.icon;
            p_isspecial = frame.isspecial == 1;
            p_achieveid = frame.achieveid;
        }
        else if (type == FramType.ICON && head_portrait_proto.Instance.FindById(id) is { } icon)
        {
            p_nameStr = icon.name;
            p_desStr = icon.des;
            p_iconStr = icon.icon;
            p_isspecial = icon.isspecial == 1;
        }
        Update(islock, 0);
    }

    public FramType p_type { get; }
    // The name and the description are text keys.
    public string p_nameStr { get; } = "";
    public string p_desStr { get; } = "";
    public string p_iconStr { get; } = "";
    /// <summary>Whether the portrait or frame is hidden from players who do not own it.</summary>
    public bool p_isspecial { get; }

    public override string Name => Text(p_nameStr);
    public override string Description => Text(p_desStr);

    public void UpdateVo(int lefttime, bool islock) => Update(islock, lefttime);
}

/// <summary>A portrait, frame or title. The player owns it permanently, owns it for a limited time, or does not own it yet.</summary>
public abstract class WearableVo(int id)
{
    Countdown left;

    public int p_id { get; } = id;
    /// <summary>The remaining seconds of ownership, as of the last update. Below 1 for permanent ownership.</summary>
    public int p_lefttime { get; private set; }
    public bool p_lock { get; private set; } = true;
    /// <summary>The achievement that gives the portrait, frame or title. 0 if there is none.</summary>
    public int p_achieveid { get; protected init; }

    public abstract string Name { get; }
    public abstract string Description { get; }

    /// <summary>Returns the number of seconds until the portrait, frame or title expires. 0 if there is no time limit.</summary>
    public int getLimittime() => left.Value;

    protected void Update(bool isLocked, int lefttime)
    {
        p_lock = isLocked;
        p_lefttime = lefttime;
        left = new Countdown(lefttime);
        BelongingsManager.Instance.Changed();
    }
}
