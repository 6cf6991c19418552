namespace Client;

/// <summary>Who is the best at what. Nobody keeps the lists yet.</summary>
public sealed partial class RankManager : BaseManager<RankManager>
{
    /// <summary>Asks for a list, whose window opens with the answer.</summary>
    public void send_rank_infos_c2s(byte type) => FlyWordManager.Instance.showNotOpen();
}
