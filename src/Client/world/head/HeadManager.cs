namespace Client;

/// <summary>All signs above things of the scene: names, health, states of buildings.</summary>
public sealed partial class HeadManager : BaseManager<HeadManager>
{
    readonly List<BaseHead> m_showheadList = [];

    public List<BaseHead> getAllhead() => m_showheadList;

    public BaseCreatureHead createCreatureHead(GOBaseCreature creature) => Show(new BaseCreatureHead(), head => head.AddToParent(creature));

    public CreatureHead createCreatureHead(Node owner, Node parent, string name, float offsetY, bool isMainPlayer) =>
        Show(new CreatureHead(name), head => head.AddToParent(owner, parent, offsetY, isMainPlayer));

    /// <summary>Where those over the city find their places.</summary>
    public SignLayout Room { get; } = new();

    /// <summary>The camera has moved: they follow what they stand above.</summary>
    public void update()
    {
        Room.Clear();
        foreach (var head in m_showheadList) head.updatePos();
        Room.Share();
    }

    [ForScripts] public void updateHeadpos(BaseHead head)
    {
        if (m_showheadList.Contains(head)) head.updatePos();
    }

    public void dispose(BaseHead head)
    {
        m_showheadList.Remove(head);
        head.dispose();
    }

    public void disposeAll()
    {
        foreach (var head in m_showheadList) head.dispose();
        m_showheadList.Clear();
    }

    /// <summary>Features add their own kinds of signs with it. It is there at once; what is to be seen of it comes when it has loaded.</summary>
    /// <param name="place">Tells it what it stands above.</param>
    T Show<T>(T head, Action<T> place) where T : BaseHead
    {
        place(head);
        m_showheadList.Add(head);
        return head;
    }
}
