/*
 * Turns a row of the snack table into a shop entry whose limit and lock state are read once, at
 * construction, for the Snack Bar's current level.
 */
namespace Client;

public sealed partial class MallVo
{
    public MallVo(snack_protoItem row)
        : this(row.id, row.mallid, row.mallnum, row.pricecount, ResourceTypeDefine.DROP_TYPE_COIN, SnackBarManager.Instance.PurchasesToday, SnackBarManager.Instance.Buy)
    {
        (p_limittype, p_limitcount) = (MallLimitType.LEVEL, SnackBarManager.Instance.getLimitTimes(p_id));
        (p_isLock, p_LockStr) = (SnackBarManager.Instance.GetIsLocked(p_id), Text("SNACK_MALLUNLOCK_STR", SnackBarManager.Instance.getEntracneStr(row.id)));
    }
}
