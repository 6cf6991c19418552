namespace Client;

// The data of tips that scripts define. The game's own code does not use these classes.

public sealed class TipVo
{
    public string title { get; set; } = "";
    public string content { get; set; } = "";
    public List<TipVO_Star> starArr { get; set; } = [];
}

public sealed class TipVO_Star
{
    public int index { get; set; }
    public string des { get; set; } = "";
}

public sealed record TipDate(Vector3 m_TipBtnPos, List<object?[]> m_DirTip);
