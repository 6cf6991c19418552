namespace Client;

/// <summary>The tabs of the shop's window.</summary>
public enum OPENMALLTYPE { MALL = 0, GIFT = 1, CHARGE = 2, MONTHCARD = 3, SPECIALCARD = 4 }

/// <summary>Manages the shop's window and the shops of all game modes.</summary>
public sealed partial class MallManager : BaseManager<MallManager>
{
    readonly MallPacket m_packet;

    public MallManager()
    {
        m_packet = new MallPacket(this);
        RegisterShop(MallType.Mall, ResourceTypeDefine.GOLD, 0, () => m_data.getAllData().Where(static goods => goods.p_pricetype == ResourceTypeDefine.GOLD));
        RegisterShop(MallType.Friend, ResourceTypeDefine.FRIEND_POINT, 0, () => m_data.getAllData().Where(static goods => goods.p_pricetype == ResourceTypeDefine.FRIEND_POINT));
        AddShopPanel<MallPanel>(OPENMALLTYPE.MALL, "Mall/MallPanel");
        AddShopPanel<ChargePanel>(OPENMALLTYPE.CHARGE, "Mall/ChargePanel");
        AddShopPanel<SpecilCardPanel>(OPENMALLTYPE.SPECIALCARD, "Mall/SpecilCardPanel");
        regist<MallWnd>(WndNameDefine.MALL_WND);
        regist<MallInfoWnd>(WndNameDefine.MALLINFO_WND);
        regist<CommonChargeWnd>(WndNameDefine.COMMON_CHARGE_WND);
    }

    /// <summary>Whether the game is in a closed test, in which nothing is sold.</summary>
    public bool IsCloseTest() => common_data_proto.Instance.Find(CommonValueDefine.COMMON_ISCLOSETEST)?.value[0] == 1;

    /// <summary>Whether the edition follows the Marl edition's rules for accounts and terms.</summary>
    public bool isMarlPlatForm() =>
        PlatformManager.Instance.CurPlatform?.ChannelType is PlatformChannelType.Marl or PlatformChannelType.Test or PlatformChannelType.GooglePlayTest;

    public void showLegal1() => ShowLegal(1);
    public void showLegal2() => ShowLegal(2);

    static void ShowLegal(int notice) =>
        PopWindowManager.Instance.open(WndNameDefine.TERMINFO_WND, [Text($"MARLLEGALTITLE{notice}_STR"), Text($"MARLLEGALINFO{notice}_STR")]);

    // Returns a pack's row for this edition, since each edition has its own.

    public group_purchase_protoItem? getGroupProto(int chargeid) => group_purchase_proto.Instance.Find(ChargeManager.KeyOfProduct(chargeid));
    public time_restrict_gift_protoItem? getTimeProto(int chargeid) => time_restrict_gift_proto.Instance.Find(ChargeManager.KeyOfProduct(chargeid));
    public trigger_gift_protoItem? getTriggerProto(int chargeid) => trigger_gift_proto.Instance.Find(ChargeManager.KeyOfProduct(chargeid));
}
