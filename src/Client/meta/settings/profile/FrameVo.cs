namespace Client;

public enum FramType
{
    ICON = 0,
    ICONBG = 1,
}

/// <summary>A portrait, or a frame for portraits.</summary>
public sealed class FrameVo : WearableVo
{
    public FrameVo(int id, bool islock, FramType type) : base(id)
    {
        p_type = type;
        if (type == FramType.ICONBG && frame_proto.Instance.FindById(id) is { } frame)
            (p_nameStr, p_desStr, p_iconStr, p_isspecial, p_achieveid) = (frame.name, frame.des, frame.icon, frame.isspecial == 1, frame.achieveid);
        else if (type == FramType.ICON && head_portrait_proto.Instance.FindById(id) is { } icon)
            (p_nameStr, p_desStr, p_iconStr, p_isspecial) = (icon.name, icon.des, icon.icon, icon.isspecial == 1);
        Update(islock, 0);
    }

    public FramType p_type { get; }
    // Name and description are text keys.
    public string p_nameStr { get; } = "";
    public string p_desStr { get; } = "";
    public string p_iconStr { get; } = "";
    /// <summary>Whether the item is hidden from players who do not own it.</summary>
    public bool p_isspecial { get; }

    public override string Name => Text(p_nameStr);
    public override string Description => Text(p_desStr);

    public void UpdateVo(int lefttime, bool islock) => Update(islock, lefttime);
}
