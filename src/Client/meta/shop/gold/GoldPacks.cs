namespace Client;

/// <summary>The gold packs in a list.</summary>
static class GoldPacks
{
    /// <param name="cell">The hidden cell to copy.</param>
    public static QorGridList Stock(Node list, Node cell, int startX) => MallCell.Shelves(list, cell, startX, static node => node.GetOrAdd<ChargeCell>());

    /// <summary>Shows the packs on sale in their order.</summary>
    public static void Show(QorGridList shelf)
    {
        var packs = ChargeManager.Instance.getNormalCharge();
        packs.Sort(ChargeManager.Instance.CompareChargeData);
        shelf.SetData([.. packs]);
    }

    /// <summary>Whether free and purchased gold are counted separately.</summary>
    public static bool AreCountedApart => AreSold && ChargeManager.Instance.GetIsHadFreeGold();

    /// <summary>Whether gold is sold for money.</summary>
    public static bool AreSold => !MallManager.Instance.IsCloseTest() && ChargeManager.Instance.OpenDocharge();
}
