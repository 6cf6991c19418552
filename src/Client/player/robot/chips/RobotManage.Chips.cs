using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class RobotManage
{
    const int NoColour = -1;

    public int geticbaseVal(ItemVo circuit) =>
        robot_ic_proto.Instance.FindById(circuit.getValueInt32(ITEM_ATTR_PROTO)) is { } row && robot_ic_base_attr_proto.Instance.FindById(row.basekey) is { } worth
            ? worth.baseval + worth.upval * (circuit.getValueInt32(ITEM_ATTR_LEVEL) - 1) : 0;

    public int getcircuitcolorindex(ItemVo circuit) => robot_ic_proto.Instance.FindById(circuit.getValueInt32(ITEM_ATTR_PROTO))?.color ?? NoColour;

    /// <summary>Returns the value of a port's attribute. The robot only gets this value if the port is linked.</summary>
    public static int PortValue(IcPort port, int level) =>
        robot_ic_activation_attr_proto.Instance.FindById(port.arrtkey) is { } row ? row.baseval + row.upval * (level - 1) : 0;

    /// <summary>Removes all chips from the list that do not have the given colour.</summary>
    public List<ItemVo> FiltrateWithcolor(List<ItemVo> m_allcircuit, int m_circuitcolor)
    {
        m_allcircuit.RemoveAll(circuit => getcircuitcolorindex(circuit) is var color && (color == NoColour || color != m_circuitcolor));
        return m_allcircuit;
    }

    /// <summary>Whether two adjacent chips are linked: the ports that face each other must have the same type.</summary>
    public static bool AreLinked(RobotIcs left, RobotIcs right) =>
        left.protoid != 0 && right.protoid != 0 && left.ports is [_, var end, ..] && right.ports is [var start, ..] && end.type == start.type;

    /// <summary>Whether the chip in a slot is linked to the chips on its left and right. The index starts at 0.</summary>
    public static (bool Left, bool Right) LinksOf(List<RobotIcs> slots, int index) =>
        (index > 0 && index < slots.Count && AreLinked(slots[index - 1], slots[index]), index >= 0 && index + 1 < slots.Count && AreLinked(slots[index], slots[index + 1]));
}
