namespace Client;

/// <summary>The player's fruit trees.</summary>
public sealed class FruitTreeManager : BaseManager<FruitTreeManager>
{
    readonly FruitTreePacket m_packet;

    public FruitTreeManager() => m_packet = new FruitTreePacket(this);

    public void recv_fruit_tree_error_s2c(fruit_tree_error_s2c msg) => FlyWordManager.Instance.showSystemError(msg.errno, true);

    /// <summary>The player may pick something there, at home or as a guest.</summary>
    public bool GetIsNeedShowFruitFunc(int buildingId) => false;

    /// <summary>The tree of a building. None has been planted yet.</summary>
    public FruitTreeVo? GetFruitTree(int buildingId) => null;

    /// <summary>Picks all that is ripe at home.</summary>
    public void send_fruit_tree_collect_c2s() => NetWorkManager.Instance.SendMsg(new fruit_tree_collect_c2s(), true, true);

    /// <summary>Takes some from the player whose city is shown.</summary>
    public void send_fruit_tree_steal_c2s(long roleid) => NetWorkManager.Instance.SendMsg(new fruit_tree_steal_c2s(roleid), true, true);
}
