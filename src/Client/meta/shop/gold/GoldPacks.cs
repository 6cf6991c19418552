namespace Client;

/// <summary>The packs of gold that players can buy: shows them in a list, and checks whether this edition of the game sells them.</summary>
static class GoldPacks
{
    /// <param name="cell">The hidden cell to copy.</param>
    public static QorGridList Stock(Node list, Node cell, int startX) => MallCell.CreateGrid(list, cell, startX, static node => node.GetOrAdd<ChargeCell>());

    public static void Show(QorGridList shelf)
    {
        var packs = ChargeManager.Instance.getNormalCharge();
        packs.Sort(ChargeManager.Instance.CompareChargeData);
        shelf.SetData([.. packs]);
    }

    public static bool IsPaidGoldSeparate => AreForSale && ChargeManager.Instance.GetIsHadFreeGold();

    public static bool AreForSale => !MallManager.Instance.IsCloseTest() && ChargeManager.Instance.OpenDocharge();
}
