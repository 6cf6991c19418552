using System.Globalization;

namespace Client;

/// <summary>What a ring of the bell costs, on its button: tickets for all who come, or else gold for all.</summary>
public sealed class DrawCost(Node place, int times)
{
    readonly Node m_propcostform = place.Child("Props"), m_goldcostform = place.Child("Gold");

    public void Show()
    {
        var hasTickets = BarManager.Instance.TicketsOwned >= times;
        (m_propcostform.Active, m_goldcostform.Active) = (hasTickets, !hasTickets);
        if (hasTickets) Write(m_propcostform, times, ColorDefine.NORMALWHITE);
        else ShowGold();
    }

    void ShowGold()
    {
        var cost = BarManager.Instance.GetDrawGoldCostByTimes(times);
        var isDear = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD) < cost;
        Write(m_goldcostform, cost, isDear ? ColorDefine.UnFinishConditionColor : ColorDefine.NORMALWHITE);
    }

    static void Write(Node form, int amount, Color color)
    {
        var label = form.Child("costLb").Get<UILabel>()!;
        (label.Text, label.Color) = (amount.ToString(CultureInfo.InvariantCulture), color);
    }
}
