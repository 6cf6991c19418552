namespace Client;

/// <summary>The weights of gold on a shelf.</summary>
static class GoldPacks
{
    /// <param name="cell">Hidden, to be copied.</param>
    public static QorGridList Stock(Node list, Node cell, int startX) => MallCell.Shelves(list, cell, startX, static node => node.GetOrAdd<ChargeCell>());

    /// <summary>Puts what is on sale on the shelf, in its order.</summary>
    public static void Show(QorGridList shelf)
    {
        var packs = ChargeManager.Instance.getNormalCharge();
        packs.Sort(ChargeManager.Instance.CompareChargeData);
        shelf.SetData([.. packs]);
    }

    /// <summary>Gold that was given is told from gold that was bought.</summary>
    public static bool AreCountedApart => AreSold && ChargeManager.Instance.GetIsHadFreeGold();

    /// <summary>Gold can be had for money here.</summary>
    public static bool AreSold => !MallManager.Instance.IsCloseTest() && ChargeManager.Instance.OpenDocharge();
}
