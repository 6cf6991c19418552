/*
 * Adapts PlainTip to several kinds of content. Each class turns its setData arguments into a title
 * and a text, which the inherited Show lays out, and overrides Close, which a tap calls, to close
 * its own slot in TipsManager. Tips for items and resources share the lookup by prototype id in
 * ItemTip.
 */
using System.Globalization;

namespace Client;

// The kinds of tips that are no more than a title and a text.

public abstract class ItemTip : PlainTip
{
    /// <summary>
    /// Looks in the item table first, then among the resource types. An id without a description in
    /// either gives an empty text.
    /// </summary>
    internal static string Description(int protoid) =>
        Localized(item_proto.Instance.FindById(protoid)?.des ?? res_type_proto.Instance.FindById(protoid)?.des);

    protected void Show(int protoid) => Show(ItemUtil.getItemName(protoid), Description(protoid));

    protected void Show(ItemVo item) => Show(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));
}

public sealed class RobotTips : ItemTip
{
    public void setData(object?[] list) => Show((int)list[0]!);
    protected override void Close() => TipsManager.Instance.DirectCloseRobotTips();
}

public sealed class RobotConTips : ItemTip
{
    public void SetData(ItemVo data, bool showdec) => Show(data);
    protected override void Close() => TipsManager.Instance.DirectCloseRobotConTips();
}

/// <summary>What the player can do with a circuit where it was touched.</summary>
public enum CirCuitBtnType { None = 0, Equip = 1, Remove = 2, Replace = 3, OpenCircuit = 4, ITEM = 5 }

public sealed class CircuitTips : ItemTip
{
    public void setCircuitType(CirCuitBtnType type) { }
    public void setBgClick(bool clickarea) { }

    /// <summary>
    /// Needs at least four entries: the item first and an Action as the fourth, which runs once the
    /// texts and the height are set.
    /// </summary>
    public void setData(object?[] list)
    {
        Show((ItemVo)list[0]!);
        ((Action)list[3]!)();
    }

    protected override void Close() => TipsManager.Instance.DirectCloseCircuitTips();
}

public sealed class GoldTips : ItemTip
{
    public void setData(object?[] list)
    {
        Show(ResourceTypeDefine.GOLD);
        // The caller supplies the background's local position directly, as a boxed Vector3.
        GetTouchArea().LocalPosition = (System.Numerics.Vector3)list[0]!;
    }

    protected override void Close() => TipsManager.Instance.DirectCloseGoldTips();
}

public sealed class SallyInfomationTips : PlainTip
{
    /// <summary>
    /// The empty text makes the plate end just below the title.
    /// </summary>
    public void setData(SallyInfoVo sallyinfo) => Show(Localized(sallyinfo.NameKey), "");
    protected override void Close() => TipsManager.Instance.DirectCloseSallyInfoTips();
}

public sealed class FlexibleEventTips : PlainTip
{
    Action? m_CloseAction;

    public void setData(int eventid, Action? normalaction)
    {
        m_CloseAction = normalaction;
        // An event without a row gives an empty title and text.
        var row = flexible_ins_event_proto.Instance.Find(eventid.ToString(CultureInfo.InvariantCulture));
        Show(Localized(row?.titlestr), Localized(row?.desstr));
    }

    protected override void Close()
    {
        // Closes first, so that the action runs when this tip is no longer open.
        TipsManager.Instance.DirectCloseFlexibleEventTip();
        m_CloseAction?.Invoke();
    }
}
