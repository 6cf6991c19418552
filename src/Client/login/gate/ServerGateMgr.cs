namespace Client;

/// <summary>The relays through which a game server may be reached. With none in use, the server is addressed directly.</summary>
public sealed class ServerGateMgr
{
    static ServerGateMgr? m_instance;

    public static ServerGateMgr Instance => m_instance ??= new ServerGateMgr();

    /// <summary>The gates in the order of their answers, the best first.</summary>
    public List<string> Gates { get; } = [];

    public bool isOpen => Gates.Count > 0;

    public void init(Action done) => done();

    public string? getBestDomain() => Gates.FirstOrDefault();

    /// <summary>The best gate has failed: it comes last from now on.</summary>
    public void serverDiscountHook()
    {
        if (Gates.Count < 2) return;
        Gates.Add(Gates[0]);
        Gates.RemoveAt(0);
    }
}
