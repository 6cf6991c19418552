namespace Client;

/// <summary>The price on a recruitment button. Shows tickets if the player has enough for all heroes, otherwise gold.</summary>
public sealed class DrawCost : WoxComponent
{
    int times;

    public void Show(int guests)
    {
        times = guests;
        RefreshOnChange(Show, Event.BAR_DRAW_SUCCESS);
    }

    void Show()
    {
        var (tickets, gold) = (Node.Child("Props"), Node.Child("Gold"));
        var hasTickets = BarManager.Instance.TicketsOwned >= times;
        (tickets.Active, gold.Active) = (hasTickets, !hasTickets);
        if (hasTickets) LabelOf(tickets).Show(static () => BarManager.Instance.TicketsOwned, times);
        else LabelOf(gold).Show(ResourceTypeDefine.GOLD, BarManager.Instance.GetDrawGoldCostByTimes(times));
    }

    static PriceLabel LabelOf(Node form) => form.Child("costLb").GetOrAdd<PriceLabel>();
}
