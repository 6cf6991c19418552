using static Client.ChargeDefine;

namespace Client;

/// <summary>An entry in the list of gold packs: its store and its charge ID.</summary>
public sealed record ChargeCellKey(ChargePlatFromType p_type, int p_chargeid);

public sealed partial class ChargeManager
{
    const long StepOfOrder = 100_000_000, AfterOwnProducts = 300_000_000;

    public List<int> getChargeIds() => m_data.getChargeIds();

    public void recv_charge_recharge_wnd_s2c(charge_recharge_wnd_s2c msg) => UpdateCharges(msg.chargeids);
    public void recv_charge_recharge_wnd_update_s2c(charge_recharge_wnd_update_s2c msg) => UpdateCharges(msg.chargeids);

    void UpdateCharges(int[] ids)
    {
        m_data.updateChargeIds(ids);
        Event.CHARGE_UPDATE.Publish();
    }

    /// <summary>The gold packs on sale, in the server's order.</summary>
    public List<ChargeCellKey> getNormalCharge() => [.. OnSale(ChargeType.NORMAL).Select(KeyOf)];

    /// <summary>The month card, or null if it is not on sale.</summary>
    [ForScripts] public ChargeCellKey? getMonthCharge() => OnSale(ChargeType.MONTH).Select(KeyOf).FirstOrDefault();

    /// <summary>Returns the smallest pack with more gold than needed, or else any pack.</summary>
    public ChargeCellKey? getreCommendCharge(int needgold) =>
        OnSale(ChargeType.NORMAL).Where(pack => pack.getgoldnum > needgold).OrderBy(static pack => pack.getgoldnum).ThenBy(static pack => pack.givegoldnum).Select(KeyOf).FirstOrDefault()
            ?? recharge_proto.Instance._table.Where(static pack => pack.type == (int)ChargeType.NORMAL).Select(KeyOf).FirstOrDefault();

    /// <summary>Orders our own products by their order number, and those of another store by price.</summary>
    public int CompareChargeData(ChargeCellKey one, ChargeCellKey two) => OrderOf(one).CompareTo(OrderOf(two));

    IEnumerable<recharge_protoItem> OnSale(ChargeType type) => m_data.getChargeIds().Select(getChargeProto).OfType<recharge_protoItem>().Where(pack => pack.type == (int)type);

    static ChargeCellKey KeyOf(recharge_protoItem pack) => new(ChargePlatFromType.NORMAL, pack.chargeid);

    long OrderOf(ChargeCellKey entry) => entry.p_type switch
    {
        ChargePlatFromType.NORMAL => (getChargeProto(entry.p_chargeid)?.order ?? 0) * StepOfOrder,
        ChargePlatFromType.MYCARD => (mycard_recharge_proto.Instance.Find(string.Create(CultureInfo.InvariantCulture, $"{(int)Edition}{entry.p_chargeid}"))?.price ?? 0) + AfterOwnProducts,
        _ => 0,
    };
}
