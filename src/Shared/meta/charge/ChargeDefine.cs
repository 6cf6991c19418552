/*
 * Defines the codes for purchases, such as card states, product types and limits, along with
 * constants for scripts. It has no logic, but ProductRows depends on the names in ChargeType.
 */
namespace Shared;

public static class ChargeDefine
{
    public enum FirstChargeState { NOFIRSTCHARGE = 0, HAVEFIRSTCHARGE = 1, HADGETFIRSTCHARGE = 2 }

    /// <summary>
    /// ProductRows matches the "kind" of a product against these names, including their case, and
    /// stores the number, so MONTH becomes type 1. Enum.Parse throws on an unknown name, so rename
    /// a member together with the entries that use it.
    /// </summary>
    public enum ChargeType { NORMAL = 0, MONTH = 1, SURPER = 2, EVERYDAY = 5, EVERYWEEK = 6, EVERYMONTH = 7, PHY_CARD = 13, LIFELOBG = 16 }

    public enum ChargeCardType { NOCARD = 0, CANGET = 1, HADGET = 2 }

    public enum ChargeRestrictType { NORESTRICT = 0, CANRESTRICT = 1, HADRESTRICT = 2 }

    /// <summary>The store that sells a gold pack. NORMAL is the current edition's own store.</summary>
    public enum ChargePlatFromType { NORMAL = 0, MYCARD = 1, BLUEPAY = 2 }

    public enum ChargeLimitType { FIRSTCHARGE = 1, LIMITTYPE = 2 }

    public enum SLG_Shop_Tag { GEMSTONE = 0, RES = 1, TIMESPEED = 2 }

    // Values that only scripts use
    public const string LimitActivityProtoID = "1";
    public const int ChargeRestrictID = 10002;
    public const string VIP_EXP_CANGET = "cz_shouchongjiangli_biao";
    public const string VIP_EXP_HADGET = "cz_yilingqu_biao";
    public const string RENMINBI = "cz_renminbi_biao";
    public const string MEIYUAN = "cz_meiyuan_biao";
    public const float DELAY_PLAY_EFFECT = 0.5f;
}

public enum MonthCardType { NONE = 0, CANREWARD = 1, HADREWARD = 2 }
