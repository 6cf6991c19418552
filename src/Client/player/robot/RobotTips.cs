namespace Client;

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

    public void setData(object?[] list)
    {
        Show((ItemVo)list[0]!);
        ((Action)list[3]!)();
    }

    protected override void Close() => TipsManager.Instance.DirectCloseCircuitTips();
}
